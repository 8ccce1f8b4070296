#include "engine/text/TextEffect.h"
#include "engine/object/Guard.h"
#include "engine/text/Text.h"

void TextEffect::RenewLines() const {
    if (const Ref<Text> text = Node().Get<Text>()) text->Change();
}

void TextEffect::ReadTags() const {
    const Ref<Text> text = Node().Get<Text>();
    if (!text) return;
    TextStyle style = text->Style();
    style.rich = true;
    text->SetStyle(style);
}

const std::string& TextEffect::WordsOf(const Text& text) {
    static std::string words; // its memory serves all texts
    const std::string* used = &text.GetText();
    if (!text.Style().rich) return *used;
    for (const auto& component : text.Node().Components())
        if (auto* effect = dynamic_cast<TextEffect*>(component.get()); effect && effect->IsAwake()) {
            if (used != &words) words = *std::exchange(used, &words);
            Guard("OnTags", [&] { effect->OnTags(words); });
        }
    return *used;
}

int TextEffect::CountShown(std::string_view text) {
    static MarkedText marked; // its memory serves all texts
    marked.Read(text, true);
    return static_cast<int>(marked.characters.size());
}
