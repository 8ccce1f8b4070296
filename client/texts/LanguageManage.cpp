#include "client/texts/LanguageManage.h"
#include "client/events/EventFactoryClass.h"
#include "client/tables/DataBasePlus.h"
#include "engine/text/Text.h"
#include "tables/languageCN.h"
#include "tables/languageTW.h"

namespace {
constexpr char TextStart = '#';

template<class Row> std::string TextOf(int id) {
    const TableById<Row> table = DataBasePlus::GetDicInt<Row>();
    const Row* row = table.Find(id);
    return row ? ReplaceAll(row->text, "#n", "\n") : "";
}
template<class Row> int IdOf(std::string_view text) {
    int id = 0;
    for (const Row& row : DataBasePlus::GetDicInt<Row>())
        if (row.text == text) id = row.Id;
    return id;
}
}

std::string LanguageManage::Translate(std::string_view text) {
    const int id =
        Instance().m_langType == LanguageType::CN ? 0 : IdOf<languageCNCSVData>(ReplaceAll(text, "\n", "#n"));
    return id ? GetLang(id) : std::string(text);
}

void LanguageManage::SetLangType(LanguageType type) {
    m_langType = type;
    ChooseFont();
    EventFactoryClass::Broadcast(OP_LANGUAGE_CHANGE);
}

void LanguageManage::ChooseFont() const {
    Font::SetDefault(Font::Installed(m_langType == LanguageType::TW ? "Noto Sans CJK TC" : "Noto Sans CJK SC"));
}

std::string LanguageManage::GetLanguage(int id) const {
    return m_langType == LanguageType::TW ? TextOf<languageTWCSVData>(id) : TextOf<languageCNCSVData>(id);
}

std::string LanguageManage::GetLanguage(std::string_view key) const {
    const std::optional<int> id = ParseNumber<int>(key);
    return id ? GetLanguage(*id) : std::string(key);
}

std::string LanguageManage::GetUIText(std::string_view text) const {
    if (!text.starts_with(TextStart)) return std::string(text);
    const std::optional<int> id = ParseNumber<int>(text.substr(1, text.find(TextStart, 1) - 1));
    return id ? GetLanguage(*id) : std::string(text); // kept as it is, because players write such texts too
}

void LanguageManage::ChangeLanguage(Scenode& object) const {
    for (const Ref<Text>& text : object.GetInChildren<Text>(true)) text->SetText(GetUIText(text->GetText()));
}

int LanguageManage::GetLanguageId(std::string_view text) const {
    return m_langType == LanguageType::TW ? IdOf<languageTWCSVData>(text) : IdOf<languageCNCSVData>(text);
}
