#include "engine/text/Font.h"
#include "engine/assets/Assets.h"
#include "engine/object/Value.h"

void ReadValue(const Value& from, std::shared_ptr<Font>& to) {
    if (from.IsNone()) return to.reset();
    const std::string* name = from.As<std::string>();
    to = !name ? nullptr : Assets::Has<Font>(*name) ? Assets::Load<Font>(*name) : Font::Installed(*name);
    if (!to) from.Fail("the name of a font");
}

std::shared_ptr<Font> Font::Installed(std::string_view) { return nullptr; }
