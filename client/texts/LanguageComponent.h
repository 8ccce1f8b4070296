#pragma once
#include "client/texts/LanguageManager.h"
#include "engine/text/Text.h"

/// Base of what a text takes from the current language: asked for at the start, and again whenever that changes.
class LanguageFollower : public Component {
public:
    Ref<Text> m_text; // none means the text on the same object

protected:
    void OnStart() override;
    virtual void Apply(Text& text) = 0;
};

/// Writes the text of a key.
class LanguageComponent : public LanguageFollower {
public:
    std::string languageKey;

private:
    SETTINGS(LanguageComponent, languageKey, m_text)
    void Apply(Text& text) override;
};

/// Takes the font that the text of a key names.
class LanguageFontComponent : public LanguageFollower {
public:
    std::string languageFontKey = "FontData/Font/Normal";

private:
    SETTINGS(LanguageFontComponent, languageFontKey, m_text)
    void Apply(Text& text) override;
};

/// Takes one font for traditional Chinese and another for all else.
class FontChooserComponent : public LanguageFollower {
public:
    std::shared_ptr<Font> m_Traditional, m_Simplified;

private:
    SETTINGS(FontChooserComponent, m_Traditional, m_Simplified, m_text)
    void Apply(Text& text) override;
};
