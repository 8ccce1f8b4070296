// paint ART OUTPUT [PAINTER]: paints the drawings of the folder ART into OUTPUT, as far as they changed since it was
// last done. PAINTER is the folder of this program's sources: when they change, everything is painted again.
#include "Figures.h"
#include "Folders.h"
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {
/// What a sheet is painted from, as a short text: drawings, styles, places, and the painter itself.
class Recipe {
public:
    explicit Recipe(const std::vector<fs::path>& painter) {
        for (auto& file : painter) AddFile(file);
    }
    std::string Of(const Sheet& sheet) const {
        Recipe all = *this;
        all.Add(sheet.name + ' ' + std::to_string(sheet.scale));
        for (auto& file : sheet.notes) all.AddFile(file);
        for (auto& [name, drawing, border] : sheet.sprites) {
            all.Add(name + drawing.style + std::to_string(drawing.zoom));
            for (int place : {drawing.window.x, drawing.window.y, drawing.window.width, drawing.window.height})
                all.Add(std::to_string(place));
            for (int margin : border) all.Add(std::to_string(margin));
            all.AddFile(drawing.file);
        }
        char text[33];
        snprintf(text, sizeof text, "%016lx%016lx", all.m_sums[0], all.m_sums[1]);
        return text;
    }

private:
    void AddFile(const fs::path& file) {
        if (fs::is_regular_file(file)) Add(file.filename().string()), Add(ReadText(file));
    }
    void Add(const std::string& text) {
        for (unsigned char c : text + '\n')
            m_sums[0] = (m_sums[0] ^ c) * 0x100000001b3, m_sums[1] = (m_sums[1] + c) * 0x9e3779b97f4a7c15;
    }
    unsigned long m_sums[2] = {0xcbf29ce484222325, 1};
};

/// Where all checkouts of one user keep what they have painted, as the compiler's cache does for objects.
fs::path CacheFolder() {
    const char* cache = getenv("XDG_CACHE_HOME");
    const char* home = getenv("HOME");
    return (cache ? fs::path(cache) : fs::path(home ? home : "/tmp") / ".cache") / "painted_art";
}

constexpr const char* Endings[] = {".png", ".sheet.json"};

void CopyBoth(const fs::path& from, const fs::path& to) {
    for (const char* ending : Endings) {
        fs::path target = to.string() + ending, unfinished = target.string() + ".part" + std::to_string(getpid());
        fs::copy_file(from.string() + ending, unfinished, fs::copy_options::overwrite_existing);
        fs::rename(unfinished, target);
    }
}

bool HasBoth(const fs::path& place) {
    return std::all_of(std::begin(Endings), std::end(Endings),
                       [&](const char* ending) { return fs::exists(place.string() + ending); });
}

void PaintOnce(const Sheet& sheet, const std::string& recipe, const fs::path& output) {
    fs::path kept = CacheFolder() / recipe, made = output / sheet.name;
    if (HasBoth(kept)) return CopyBoth(kept, made);
    Paint(sheet, output);
    fs::create_directories(kept.parent_path());
    CopyBoth(made, kept);
}

void CheckNames(const std::vector<Sheet>& sheets) {
    std::map<std::string, fs::path> known;
    std::set<std::string> files;
    for (auto& sheet : sheets) {
        if (!files.insert(sheet.name).second)
            throw std::runtime_error("two sheets are called " + sheet.name + ": one would paint over the other");
        for (auto& sprite : sheet.sprites)
            if (auto [first, isNew] = known.emplace(sprite.name, sprite.drawing.file); !isNew)
                throw std::runtime_error("two sprites are called " + sprite.name + ": from " + first->second.string() +
                                         " and from " + sprite.drawing.file.string());
    }
}

/// Deletes what was painted from drawings that are gone: the game would still find it by name.
void RemoveOthers(const std::vector<Sheet>& sheets, const fs::path& output) {
    constexpr std::string_view Ending = ".sheet.json";
    std::set<std::string> old;
    for (auto& entry : fs::directory_iterator(output))
        if (std::string file = entry.path().filename(); file.ends_with(Ending))
            old.insert(file.substr(0, file.size() - Ending.size()));
    for (auto& sheet : sheets) old.erase(sheet.name);
    for (auto& name : old)
        for (const char* ending : {".png", ".skeleton.json", ".sheet.json"}) fs::remove(output / (name + ending));
}

/// Where the rig lies on which a folder's drawings stand; empty when they are no figures.
fs::path RigOf(const fs::path& folder) {
    fs::path settings = folder / "sheet.json";
    if (fs::exists(folder / "rig.json")) return folder;
    std::string other = fs::exists(settings) ? ReadJson(settings).value("rig", "") : "";
    return other.empty() ? fs::path() : folder.parent_path() / other;
}

/// The sheets of a folder and of all below it.
void Collect(const fs::path& folder, std::vector<Sheet>& sheets) {
    fs::path rig = RigOf(folder);
    for (auto& sheet : rig.empty() ? SheetsOf(folder) : FiguresOf(folder, rig)) sheets.push_back(std::move(sheet));
    if (!rig.empty()) return;
    std::set<fs::path> inside;
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.is_directory()) inside.insert(entry.path());
    for (auto& next : inside) Collect(next, sheets);
}

void PaintAll(const fs::path& art, const fs::path& output, const std::vector<fs::path>& painter) {
    std::vector<Sheet> sheets;
    Collect(art, sheets);
    CheckNames(sheets);

    fs::create_directories(output);
    fs::path list = output / ".recipes.json"; // what the pictures in the folder were painted from
    nlohmann::json old = fs::exists(list) ? nlohmann::json(ReadJson(list)) : nlohmann::json::object();
    nlohmann::json recipes = nlohmann::json::object();
    Recipe recipe(painter);
    std::vector<std::future<void>> work;
    for (auto& sheet : sheets) {
        std::string wanted = recipes[sheet.name] = recipe.Of(sheet);
        if (old.value(sheet.name, "") != wanted || !HasBoth(output / sheet.name))
            work.push_back(std::async(std::launch::async, [&, wanted] { PaintOnce(sheet, wanted, output); }));
        fs::path skeleton = output / (sheet.name + ".skeleton.json");
        if (sheet.skeleton != ReadText(skeleton)) Write(sheet.skeleton, skeleton);
    }
    for (auto& done : work) done.get();
    RemoveOthers(sheets, output);
    Write(recipes.dump(1), list);
    if (!work.empty()) printf("painted %zu of %zu sheets\n", work.size(), sheets.size());
}
}

int main(int count, char** words) try {
    if (count < 3) throw std::runtime_error("usage: paint ART OUTPUT [PAINTER]");
    std::vector<fs::path> painter;
    if (count > 3)
        for (auto& entry : fs::directory_iterator(words[3]))
            if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h") painter.push_back(entry.path());
    std::sort(painter.begin(), painter.end());
    PaintAll(words[1], words[2], painter);
} catch (const std::exception& error) {
    fprintf(stderr, "paint: %s\n", error.what());
    return 1;
}
