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
    LanguageType m_langType = LanguageType::TW;
};

/// The same for callers that have a component of the object.
struct LanguageManageExpand {
    static void ChangeLanguage(const Component& component) {
        LanguageManage::Instance().ChangeLanguage(component.Node());
    }
};
