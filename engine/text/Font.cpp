/*
 * Decides which font a name stands for. Font files and sprite fonts are registered as assets,
 * installed families are searched once by Installed, and Default falls back from the chosen font
 * to a fixed family and then to an empty font. ReadValue joins these ways for names in data.
 */
#include "engine/text/Font.h"
#include "engine/assets/Assets.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "engine/object/Value.h"
#include "engine/text/FaceFont.h"
#include "engine/text/SpriteFont.h"

namespace {
constexpr std::string_view DefaultFamily = "Noto Sans CJK SC";

struct Chosen {
    std::shared_ptr<Font> font;
};

// Its initializer registers the loader while the program's globals are set up; the value itself
// carries nothing.
const bool s_known = [] {
    Assets::AddKind<Font>({".ttf", ".otf", ".ttc", ".font.json"},
                          [](const std::string& bytes, const std::string& path) -> std::shared_ptr<Font> {
                              if (path.ends_with(".json")) return SpriteFont::Parse(bytes);
                              return FaceFont::Read(bytes);
                          });
    return true;
}();
}

const std::shared_ptr<Font>& Font::Default() {
    std::shared_ptr<Font>& font = Service<Chosen>().font;
    if (!font) font = Installed(DefaultFamily);
    // The empty font is stored as the default, so the error is logged once and callers never get
    // null.
    if (!font) {
        Log::Error("the font \"", DefaultFamily, "\" is not installed, so texts stay invisible");
        font = std::make_shared<SpriteFont>();
    }
    return font;
}

void Font::SetDefault(std::shared_ptr<Font> font) { Service<Chosen>().font = std::move(font); }

std::shared_ptr<Font> Font::Installed(std::string_view family) {
    // What is installed doesn't change while the game runs, and is slow to find.
    static auto& found = *new std::map<std::string, std::shared_ptr<Font>, std::less<>>;
    // A family that was not found is kept as null, so it isn't searched for again either.
    const auto known = found.find(family);
    if (known != found.end()) return known->second;
    return found.emplace(family, FaceFont::FindInstalled(family)).first->second;
}

// An asset wins over an installed family of the same name. No value gives null, while a value that
// leads to no font is a failure.
void ReadValue(const Value& from, std::shared_ptr<Font>& to) {
    to = nullptr;
    if (from.IsNone()) return;
    if (const std::string* name = from.As<std::string>())
        to = Assets::Has<Font>(*name) ? Assets::Load<Font>(*name) : Font::Installed(*name);
    if (!to) from.Fail("the name of a font");
}
