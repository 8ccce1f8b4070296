#include "engine/device/Folders.h"
#include "engine/device/Device.h"
#include "engine/device/Launch.h"
#include "engine/object/Str.h"
#include <SDL_error.h>
#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <filesystem>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {
std::string TakeText(char* text) {
    std::string copy = text ? text : "";
    SDL_free(text);
    while (copy.size() > 1 && copy.back() == '/') copy.pop_back();
    return copy;
}

/// The nearest folder above the program that has content; the build's own folder has some too, but only what it
/// painted.
std::string FindPackage() {
    const fs::path program = TakeText(SDL_GetBasePath());
    std::error_code error;
    for (fs::path folder = program; folder.has_relative_path(); folder = folder.parent_path())
        if (folder.filename() != "build" && fs::is_directory(folder / "content", error)) return folder.string();
    return program.string();
}
}

std::string Folders::Package() {
    if (const std::optional<std::string> given = Launch::Option("package")) return *given;
    static const std::string found = FindPackage();
    return found;
}

std::string Folders::Persistent() {
    if (const std::optional<std::string> given = Launch::Option("persistent")) return *given;
    static const std::string found = TakeText(SDL_GetPrefPath("", Device::Facts().productName.c_str()));
    if (found.empty()) throw std::runtime_error(Str("no folder for what the game keeps: ", SDL_GetError()));
    return found;
}

std::string Folders::Temporary() {
    if (const std::optional<std::string> given = Launch::Option("temporary")) return *given;
    std::error_code error;
    return (fs::temp_directory_path(error) / Device::Facts().productName).string();
}
