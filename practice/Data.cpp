#include "practice/Data.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"

std::string practice::DataText(const std::string& file) {
    return Files::ReadExisting(Folders::Package() + "/practice/data/" + file);
}

const Value& practice::DataFile(const std::string& name) {
    static std::map<std::string, Value> files;
    const auto [found, isNew] = files.try_emplace(name);
    if (isNew) found->second = ParseJson(DataText(name + ".json"));
    return found->second;
}
