// paint ART OUTPUT [PAINTER]: paints the drawings of the folder ART into OUTPUT, as far as they changed since it was
// last done. PAINTER is the folder of this program's sources: when they change, everything is painted again.
#include "Figures.h"
#include "Folders.h"
#include <algorithm>
#include <cstdio>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {
fs::file_time_type Newest(const std::vector<fs::path>& files) {
    auto newest = fs::file_time_type::min();
    for (auto& file : files) newest = std::max(newest, fs::last_write_time(file));
    return newest;
}

/// Whether a painted sheet has just these sprites: a drawing that is gone, or came from elsewhere with its old date,
/// is not newer than the sheet.
bool HasSprites(const fs::path& made, const std::vector<Sprite>& sprites) {
    auto painted = ReadJson(made).at("sprites");
    return painted.size() == sprites.size() &&
           std::all_of(sprites.begin(), sprites.end(), [&](auto& sprite) { return painted.contains(sprite.name); });
}

bool IsFresh(const Sheet& sheet, const fs::path& output, fs::file_time_type painter) {
    fs::path made = output / (sheet.name + ".sheet.json");
    if (!fs::exists(made) || !fs::exists(output / (sheet.name + ".png")) || !HasSprites(made, sheet.sprites))
        return false;
    std::vector<fs::path> sources = sheet.notes;
    for (auto& sprite : sheet.sprites) sources.push_back(sprite.drawing.file);
    return std::max(Newest(sources), painter) < fs::last_write_time(made);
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

/// What was painted from drawings that are gone would still be found by name.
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

void PaintAll(const fs::path& art, const fs::path& output, fs::file_time_type painter) {
    std::vector<Sheet> sheets;
    Collect(art, sheets);
    CheckNames(sheets);

    fs::create_directories(output);
    auto start = fs::file_time_type::clock::now(); // drawings that change from here on are newer than their picture
    std::vector<std::future<void>> work;
    for (auto& sheet : sheets) {
        if (!IsFresh(sheet, output, painter))
            work.push_back(std::async(std::launch::async, [&] {
                Paint(sheet, output);
                fs::last_write_time(output / (sheet.name + ".sheet.json"), start);
            }));
        fs::path skeleton = output / (sheet.name + ".skeleton.json");
        if (sheet.skeleton != ReadText(skeleton)) Write(sheet.skeleton, skeleton);
    }
    for (auto& done : work) done.get();
    RemoveOthers(sheets, output);
    if (!work.empty()) printf("painted %zu of %zu sheets\n", work.size(), sheets.size());
}
}

int main(int count, char** words) try {
    if (count < 3) throw std::runtime_error("usage: paint ART OUTPUT [PAINTER]");
    std::vector<fs::path> painter;
    if (count > 3)
        for (auto& entry : fs::directory_iterator(words[3])) painter.push_back(entry.path());
    PaintAll(words[1], words[2], Newest(painter));
} catch (const std::exception& error) {
    fprintf(stderr, "paint: %s\n", error.what());
    return 1;
}
