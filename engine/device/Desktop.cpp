#include "engine/device/Desktop.h"
#include "engine/object/Str.h"
#include <SDL.h>
#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace {
std::function<void(const std::string&)>& Browser() {
    static std::function<void(const std::string&)> open;
    return open;
}

void Open(const std::string& address) {
    if (Browser())
        Browser()(address);
    else if (SDL_OpenURL(address.c_str()) != 0)
        throw std::runtime_error(Str("cannot open ", address, ": ", SDL_GetError()));
}

/// The clipboard that is used when there is no window.
std::string& OwnClipboard() {
    static std::string text;
    return text;
}
}

void Desktop::CopyText(const std::string& text) {
    if (!SDL_WasInit(SDL_INIT_VIDEO))
        OwnClipboard() = text;
    else if (SDL_SetClipboardText(text.c_str()) != 0)
        throw std::runtime_error(Str("cannot copy: ", SDL_GetError()));
}

std::string Desktop::PasteText() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return OwnClipboard();
    char* text = SDL_GetClipboardText();
    std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}

void Desktop::OpenAddress(const std::string& address) {
    const std::string lower = Lower(address);
    const bool printable = std::ranges::all_of(address, [](unsigned char c) { return c > ' ' && c != 0x7F; });
    if (!(lower.starts_with("http://") || lower.starts_with("https://")) || !printable)
        throw std::runtime_error(Str("not a web address: ", address));
    Open(address);
}

void Desktop::OpenFolder(const std::string& path) { Open("file://" + std::filesystem::absolute(path).string()); }

void Desktop::ReplaceBrowser(std::function<void(const std::string&)> open) { Browser() = std::move(open); }
