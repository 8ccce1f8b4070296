#include "practice/Data.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"

const Value& practice::DataFile(const std::string& name) {
    static std::map<std::string, Value> files;
    const auto [found, isNew] = files.try_emplace(name);
    if (isNew) {
        const std::string path = Folders::Package() + "/practice/data/" + name + ".json";
        const std::optional<std::string> text = Files::Read(path);
        if (!text) throw std::runtime_error(path + " is missing");
        found->second = ParseJson(*text);
    }
    return found->second;
}
