#include "Figures.h"
#include "Folders.h"
#include <complex>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <stdexcept>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;
using Point = std::complex<double>;

namespace {
constexpr double FigureScale = 1.25; // pixels for one unit of the canvas; a figure 650 units high is still sharp

/// The sprites of a figure are called PREFIXpart and, for its expressions, PREFIXface_expression.
std::string PartPrefix(const std::string& figure) { return figure + "_part_"; }

Point PointOf(const Json& pair) { return {pair[0], pair[1]}; }

/// A turn and a shift of the plane.
struct Motion {
    Point turn = 1, shift = 0;
    Motion operator*(const Motion& inner) const { return {turn * inner.turn, turn * inner.shift + shift}; }
    static Motion About(Point pivot, double degrees) {
        Point turn = std::polar(1.0, degrees * std::numbers::pi / 180);
        return {turn, pivot - turn * pivot};
    }
};

/// The joints that all figures share, as rig.json gives them: on the canvas, with y pointing down.
class Rig {
public:
    explicit Rig(const fs::path& folder)
        : m_rig(ReadJson(folder / "rig.json")),
          m_clips(ReadJson(folder / "clips.json")["clips"]),
          m_stances(ReadJson(folder / "stances.json")) {
        for (auto& part : m_rig["parts"]) m_parts[part["id"]] = &part;
        for (auto& [name, clip] : m_clips.items())
            for (auto& [bone, timelines] : clip.at("bones").items())
                if (bone != "root" && !m_parts.contains(bone))
                    throw std::runtime_error("the clip " + name + " moves " + bone + ", which is not in rig.json");
    }

    const Json& Parts() const { return m_rig["parts"]; }

    /// A picture of the whole figure in its own stance, cut out as `frame` says.
    Drawing Portrait(const fs::path& file, const Json& frame) const {
        Json stance = m_stances.value(file.stem().string(), Json::object());
        std::string style = "#backdrop{display:inline}";
        for (auto& [name, part] : m_parts) {
            auto [turn, shift] = Place(name, stance);
            char text[200];
            snprintf(text, sizeof text, "#%s{transform:matrix(%f,%f,%f,%f,%f,%f)}", name.c_str(), turn.real(),
                     turn.imag(), -turn.imag(), turn.real(), shift.real(), shift.imag());
            style += text;
        }
        for (std::string part : frame.value("without", Json::array())) style += "#" + part + "{display:none}";
        auto& crop = frame["crop"];
        return {file, style, {crop[0], crop[1], crop[2], crop[3]}, double(frame["width"]) / double(crop[2])};
    }
    const Json& Frame(const char* name) const { return m_rig.at(name); }

    /// The skeleton of a figure that has these parts, by the names of their sprites. Every sprite is as large as the
    /// canvas, so its middle is the canvas' middle.
    Json Skeleton(const std::string& figure, const std::vector<Sprite>& sprites) const {
        Json bones = {{{"name", "root"}}}, slots, skin;
        for (auto& part : Parts()) AddBone(part, bones);
        for (auto& sprite : sprites) {
            std::string part = sprite.name.substr(PartPrefix(figure).size()), picture = part;
            if (part.starts_with("face_")) picture = part.substr(5), part = "face";
            if (part == picture) slots.push_back({{"name", part}, {"bone", part}, {"picture", part}});
            Point middle = PointOf(m_rig["canvas"]) / 2.0;
            skin[part][picture] = {{"sprite", sprite.name},
                                   {"at", Away(PointOf(m_parts.at(part)->at("pivot")), middle)}};
        }
        return {{"bones", bones}, {"slots", slots}, {"skins", {{"default", skin}}}, {"clips", m_clips}};
    }

private:
    Motion Place(const std::string& name, const Json& stance) const {
        const Json& part = *m_parts.at(name);
        Motion parent = part["parent"].is_null() ? Motion{} : Place(part["parent"], stance);
        return parent * Motion::About(PointOf(part["pivot"]), -stance.value(name, 0.0));
    }

    /// From one point of the canvas to another, with y pointing up.
    static Json Away(Point from, Point to) { return {to.real() - from.real(), from.imag() - to.imag()}; }

    /// Parents stand before their children.
    void AddBone(const Json& part, Json& bones) const {
        for (auto& bone : bones)
            if (bone["name"] == part["id"]) return;
        bool free = part["parent"].is_null();
        if (!free) AddBone(*m_parts.at(part["parent"]), bones);
        Point parent = PointOf(free ? m_rig["ground"] : m_parts.at(part["parent"])->at("pivot"));
        bones.push_back({{"name", part["id"]},
                         {"parent", free ? Json("root") : part["parent"]},
                         {"at", Away(parent, PointOf(part["pivot"]))}});
    }

    Json m_rig, m_clips, m_stances;
    std::map<std::string, const Json*> m_parts;
};
}

std::vector<Sheet> FiguresOf(const fs::path& folder) {
    const Rig rig(folder);
    std::vector<fs::path> notes = {folder, folder / "rig.json"};
    Sheet portraits{folder.filename(), 1, {}, notes};
    portraits.notes.push_back(folder / "stances.json");

    std::vector<Sheet> sheets;
    for (auto& file : DrawingsIn(folder)) {
        std::string name = file.stem(), text = ReadText(file);
        portraits.sprites.push_back({name + "_card", rig.Portrait(file, rig.Frame("card"))});
        portraits.sprites.push_back({name + "_head", rig.Portrait(file, rig.Frame("head"))});

        Sheet figure{name, FigureScale, {}, notes};
        for (auto& part : rig.Parts())
            if (std::string id = part["id"]; text.find("<g id=\"" + id + "\"") != text.npos)
                figure.sprites.push_back({PartPrefix(name) + id, {file, OnlyGroup(id)}});
        for (auto& face : DrawingsIn(folder / "faces"))
            if (std::string stem = face.stem(); stem.starts_with(name + "_"))
                figure.sprites.push_back({PartPrefix(name) + "face" + stem.substr(name.size()), {face}});
        figure.skeleton = rig.Skeleton(name, figure.sprites).dump() + "\n";
        sheets.push_back(std::move(figure));
    }
    sheets.push_back(std::move(portraits));
    return sheets;
}
