#pragma once
#include "client/app/Singleton.h"
#include "client/events/EventCode.h"

enum class LanguageType { CN = 0, TW = 1 };

inline constexpr EventCode<> OP_LANGUAGE_CHANGE{9};

/// The game's texts by number, from the tables languageCN and languageTW. It starts with traditional Chinese and knows
/// nothing of `LanguageManager`, which has texts by key and a language of its own.
///
///     Fill(LanguageManage::GetLang(20253), price, count)
class LanguageManage : public Singleton<LanguageManage> {
public:
    static std::string GetLang(int id) { return Instance().GetLanguage(id); }
    static std::string GetLang(std::string_view key) { return Instance().GetLanguage(key); }
    /// What the code itself says in simplified Chinese, in the player's language. What languageCN lacks stays as it is.
    ///
    ///     Fill(LanguageManage::Translate("第{0}关"), mission)
    static std::string Translate(std::string_view text);

    LanguageType LangType() const { return m_langType; }
    /// Tells everybody with OP_LANGUAGE_CHANGE.
    void SetLangType(LanguageType type);

    /// Empty when there is no such text.
    std::string GetLanguage(int id) const;
    /// What spells no number is returned as it is.
    std::string GetLanguage(std::string_view key) const;
    /// "#20252" is the text of that number; any other text stands for itself.
    std::string GetUIText(std::string_view text) const;
    /// Puts `GetUIText` in the place of every text below the object.
    void ChangeLanguage(Scenode& object) const;
    /// The highest number that has this text, or 0.
    int GetLanguageId(std::string_view text) const;

private:
    void OnInit() override { ChooseFont(); }
    /// The same characters have other shapes, and commas another place, where the other script is read.
    void ChooseFont() const;

    LanguageType m_langType = LanguageType::TW;
};

/// The same for callers that have a component of the object.
struct LanguageManageExpand {
    static void ChangeLanguage(const Component& component) {
        LanguageManage::Instance().ChangeLanguage(component.Node());
    }
};
