#include "client/texts/LanguageComponent.h"
#include "engine/object/Log.h"
#include "engine/object/Scenode.h"

COMPONENT(LanguageComponent)
COMPONENT(LanguageFontComponent)
COMPONENT(FontChooserComponent)

namespace {
void SetFont(Text& text, std::shared_ptr<Font> font) {
    TextStyle style = text.Style();
    style.font = std::move(font);
    text.SetStyle(style);
}
}

void LanguageFollower::OnStart() {
    if (!m_text) m_text = Node().Get<Text>();
    const auto apply = [this] {
        if (m_text) Apply(*m_text);
    };
    apply();
    LanguageManager::OnChangeLanguage.AddFor(this, [apply](DeviceLanguage) { apply(); });
}

void LanguageComponent::Apply(Text& text) {
    if (languageKey.empty()) return;
    try {
        text.SetText(ReplaceAll(LanguageManager::GetContentByKey(languageKey), "\\n", "\n"));
    } catch (const std::exception& failure) {
        Log::Error("设置语言出错！m_text：", text.GetText(), "\n", failure.what());
    }
}

void LanguageFontComponent::Apply(Text& text) {
    try {
        SetFont(text, ReadAs<std::shared_ptr<Font>>(LanguageManager::GetContentByKey(languageFontKey)));
    } catch (const std::exception&) {
        // The text keeps the font that it has.
    }
}

void FontChooserComponent::Apply(Text& text) {
    const bool isTraditional = LanguageManager::CurrentLanguage() == DeviceLanguage::ChineseTraditional;
    SetFont(text, isTraditional ? m_Traditional : m_Simplified);
}
