#include "client/texts/LanguageComponent.h"
#include "client/texts/UITextStyleManager.h"

namespace {
/// Gives a text the look that a shared style has for the current language.
class UITextStyleComponent : public LanguageFollower {
    SETTINGS(UITextStyleComponent, m_styleName, m_text)
    void Apply(Text& text) override {
        UITextStyleManager::SetText(text, m_styleName, LanguageManager::CurrentLanguage());
    }

    std::string m_styleName;
};
COMPONENT(UITextStyleComponent)
}
