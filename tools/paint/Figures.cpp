#include "Figures.h"
#include "Folders.h"
#include "Svg.h"
#include <algorithm>
#include <complex>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <stdexcept>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;
using Point = std::complex<double>;

namespace {
constexpr double FigureScale = 1.25;  // pixels for one unit of the canvas; a figure 650 units high is still sharp
constexpr double StandingScale = 1.6; // units of the screen for one of the canvas: some 900 high
constexpr double Soles = 10;          // how far shoes reach below the ground's line

Point PointOf(const Json& pair) { return {pair[0], pair[1]}; }

/// From one point of the canvas to another, with y pointing up.
Json Away(Point from, Point to) { return {to.real() - from.real(), from.imag() - to.imag()}; }

/// A turn and a shift of the plane.
struct Motion {
    Point turn = 1, shift = 0;
    Motion operator*(const Motion& inner) const { return {turn * inner.turn, turn * inner.shift + shift}; }
    static Motion About(Point pivot, double degrees) {
        Point turn = std::polar(1.0, degrees * std::numbers::pi / 180);
        return {turn, pivot - turn * pivot};
    }
};

/// A figure on the joints of rig.json, as far as its drawing doesn't name its own: on the canvas, with y pointing down.
class Figure {
public:
    Figure(fs::path drawing, const Json& rig) : m_file(std::move(drawing)), m_rig(rig) {
        const std::string text = ReadText(m_file);
        m_svg = TagOf(text, "<svg");
        m_canvas = Numbers(m_svg, "viewBox", {0, 0, rig["canvas"][0], rig["canvas"][1]});
        for (auto& part : rig["parts"]) {
            std::string tag = TagOf(text, "<g id=\"" + std::string(part["id"]) + "\"");
            auto joint = Numbers(tag, "data-joint", part["pivot"]);
            m_parts[part["id"]] = {
                part["parent"], {joint[0], joint[1]}, Numbers(tag, "data-stance", {0})[0], !tag.empty()};
        }
    }

    std::string Name() const { return m_file.stem(); }

    /// A picture of the whole figure in its own stance, cut out as rig.json or the drawing says.
    Sprite Portrait(const std::string& kind) const {
        const Json& frame = m_rig.at(kind);
        std::string style = "#backdrop{display:inline}" + StanceStyle();
        for (std::string part : frame.value("without", Json::array())) style += "#" + part + "{display:none}";
        auto crop = Numbers(m_svg, "data-" + kind, frame["crop"]);
        return {Name() + "_" + kind,
                {m_file, style, Window(crop[0], crop[1], crop[2], crop[3]), double(frame["width"]) / crop[2]}};
    }

    /// The whole figure in its own stance, for the stage of a story: it stands on the middle of the lower edge.
    Sheet Standing(const std::vector<fs::path>& notes) const {
        Point ground = PointOf(m_rig["ground"]);
        double left = ground.real() - m_canvas[0], right = m_canvas[0] + m_canvas[2] - ground.real();
        double half = std::max(left, right);
        Box window = Window(ground.real() - half, m_canvas[1], 2 * half, ground.imag() + Soles - m_canvas[1]);
        std::string name = Name() + "_stand";
        return {name, 1, {{name, {m_file, StanceStyle(), window, StandingScale}}}, notes};
    }

    /// The parts, laid on bones. Each is drawn as large as the canvas, so its middle is the canvas' middle.
    Sheet Moving(const Json& clips, const std::vector<fs::path>& notes) const {
        Sheet sheet{Name(), FigureScale, {}, notes};
        Json bones = {{{"name", "root"}}}, slots, skin;
        auto add = [&](const std::string& part, const std::string& picture, const Drawing& drawing) {
            std::string sprite = Name() + "_part_" + part + (part == picture ? "" : "_" + picture);
            sheet.sprites.push_back({sprite, drawing});
            Point middle{m_canvas[0] + m_canvas[2] / 2, m_canvas[1] + m_canvas[3] / 2};
            skin[part][picture] = {{"sprite", sprite}, {"at", Away(m_parts.at(part).joint, middle)}};
        };
        for (auto& entry : m_rig["parts"]) {
            std::string part = entry["id"];
            AddBone(part, bones);
            if (!m_parts.at(part).drawn) continue;
            slots.push_back({{"name", part}, {"bone", part}, {"picture", part}});
            add(part, part, {m_file, OnlyGroup(part)});
        }
        for (auto& face : DrawingsIn(m_file.parent_path() / "faces"))
            if (std::string stem = face.stem(); stem.starts_with(Name() + "_"))
                add("face", stem.substr(Name().size() + 1), {face});
        sheet.skeleton = Json{{"bones", bones},
                              {"slots", slots},
                              {"skins", {{"default", skin}}},
                              {"clips", ClipsFor(skin["face"], clips)}}
                             .dump() +
                         "\n";
        return sheet;
    }

private:
    struct Part {
        Json parent; // none for those that stand on the ground themselves
        Point joint;
        double stance; // degrees, counter-clockwise
        bool drawn;
    };

    /// The clips without those that show a face which this figure lacks.
    static Json ClipsFor(const Json& faces, Json clips) {
        for (auto clip = clips.begin(); clip != clips.end();) {
            const Json shown = clip->value(Json::json_pointer("/slots/face/picture"), Json::array());
            const bool canShow =
                std::all_of(shown.begin(), shown.end(), [&](auto& key) { return faces.contains(key[1]); });
            clip = canShow ? std::next(clip) : clips.erase(clip);
        }
        return clips;
    }

    /// A part of the canvas, counted from its corner.
    Box Window(double left, double top, double width, double height) const {
        return {int(left - m_canvas[0]), int(top - m_canvas[1]), int(width), int(height)};
    }

    std::string StanceStyle() const {
        std::string style;
        for (auto& [name, part] : m_parts) {
            auto [turn, shift] = Stance(name);
            char text[200];
            snprintf(text, sizeof text, "#%s{transform:matrix(%f,%f,%f,%f,%f,%f)}", name.c_str(), turn.real(),
                     turn.imag(), -turn.imag(), turn.real(), shift.real(), shift.imag());
            style += text;
        }
        return style;
    }

    Motion Stance(const std::string& name) const {
        const Part& part = m_parts.at(name);
        return (part.parent.is_null() ? Motion{} : Stance(part.parent)) * Motion::About(part.joint, -part.stance);
    }

    /// Parents stand before their children.
    void AddBone(const std::string& name, Json& bones) const {
        for (auto& bone : bones)
            if (bone["name"] == name) return;
        const Part& part = m_parts.at(name);
        bool free = part.parent.is_null();
        if (!free) AddBone(part.parent, bones);
        Point above = free ? PointOf(m_rig["ground"]) : m_parts.at(part.parent).joint;
        bones.push_back(
            {{"name", name}, {"parent", free ? Json("root") : part.parent}, {"at", Away(above, part.joint)}});
    }

    fs::path m_file;
    const Json& m_rig;
    std::string m_svg;            // its tag
    std::vector<double> m_canvas; // left, top, width, height
    std::map<std::string, Part> m_parts;
};

void CheckBones(const Json& clips, const Json& rig) {
    for (auto& [name, clip] : clips.items())
        for (auto& [bone, timelines] : clip.at("bones").items())
            if (bone != "root" &&
                std::none_of(rig["parts"].begin(), rig["parts"].end(), [&](auto& part) { return part["id"] == bone; }))
                throw std::runtime_error("the clip " + name + " moves " + bone + ", which is not in rig.json");
}
}

std::vector<Sheet> FiguresOf(const fs::path& folder, const fs::path& rigFolder) {
    const Json rig = ReadJson(rigFolder / "rig.json"), clips = ReadJson(rigFolder / "clips.json")["clips"];
    CheckBones(clips, rig);
    const std::vector<fs::path> notes = {folder, rigFolder / "rig.json"};

    std::vector<Sheet> sheets;
    Sheet portraits{folder.filename(), 1, {}, notes};
    for (auto& file : DrawingsIn(folder)) {
        Figure figure(file, rig);
        for (const char* kind : {"card", "head"}) portraits.sprites.push_back(figure.Portrait(kind));
        sheets.push_back(figure.Standing(notes));
        sheets.push_back(figure.Moving(clips, notes));
    }
    sheets.push_back(std::move(portraits));
    return sheets;
}
