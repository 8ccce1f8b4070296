#include "engine/text/TextEffect.h"
#include "engine/object/Guard.h"
#include "engine/text/Text.h"

const std::string& TextEffect::WordsOf(const Text& text) {
    if (!text.Style().rich || text.GetText().find('<') == std::string::npos) return text.GetText();
    static std::string words; // its memory serves all texts
    words = text.GetText();
    for (const auto& component : text.Node().Components())
        if (auto* effect = dynamic_cast<TextEffect*>(component.get()); effect && effect->IsAwake())
            Guard("OnTags", [&] { effect->OnTags(words); });
    return words;
}

int TextEffect::CountShown(std::string_view text) {
    static MarkedText marked; // its memory serves all texts
    marked.Read(text, true);
    return static_cast<int>(marked.characters.size());
}
