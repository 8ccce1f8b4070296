#include "Folders.h"
#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {
/// Whether a name is meant: "tab*" stands for all that begin with "tab".
bool Fits(const std::string& pattern, const std::string& name) {
    return pattern.ends_with('*') ? name.starts_with(pattern.substr(0, pattern.size() - 1)) : name == pattern;
}

/// The settings for sprites by name; each must find one.
void SetBorders(const Json& borders, const fs::path& notes, std::vector<Sprite>& sprites) {
    for (auto& [pattern, border] : borders.items()) {
        bool found = false;
        for (Sprite& sprite : sprites)
            if (Fits(pattern, sprite.name)) sprite.border = border, found = true;
        if (!found) throw std::runtime_error(notes.string() + " has borders for " + pattern + ", which is not drawn");
    }
}
}

std::string ReadText(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator(stream), {}};
}

Json ReadJson(const fs::path& file) try { return Json::parse(ReadText(file)); } catch (const Json::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
}

std::vector<fs::path> DrawingsIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".svg") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

std::vector<Sheet> SheetsOf(const fs::path& folder) {
    auto files = DrawingsIn(folder);
    if (files.empty()) return {};
    fs::path notes = folder / "sheet.json";
    Json settings = fs::exists(notes) ? ReadJson(notes) : Json::object();
    std::vector<fs::path> depends = {folder};
    if (fs::exists(notes)) depends.push_back(notes);

    std::vector<Sheet> sheets;
    if (settings.contains("layers")) {
        for (auto& file : files)
            for (auto& [layer, scale] : settings["layers"].items()) {
                std::string name = file.stem().string() + "_" + layer;
                sheets.push_back({name, scale, {{name, {file, OnlyGroup(layer)}}}, depends});
            }
        return sheets;
    }

    Sheet common{folder.filename(), settings.value("scale", 1.0), {}, depends};
    for (auto& file : files) common.sprites.push_back({file.stem(), {file}});
    SetBorders(settings.value("borders", Json::object()), notes, common.sprites);
    for (std::string pattern : settings.value("alone", Json::array())) {
        auto alone = std::stable_partition(common.sprites.begin(), common.sprites.end(),
                                           [&](auto& sprite) { return !Fits(pattern, sprite.name); });
        if (alone == common.sprites.end())
            throw std::runtime_error(notes.string() + " sets " + pattern + " alone, which is not drawn");
        for (auto sprite = alone; sprite != common.sprites.end(); ++sprite)
            sheets.push_back({sprite->name, common.scale, {*sprite}, depends});
        common.sprites.erase(alone, common.sprites.end());
    }
    if (!common.sprites.empty()) sheets.push_back(std::move(common));
    return sheets;
}
