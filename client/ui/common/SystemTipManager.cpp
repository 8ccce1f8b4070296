#include "client/ui/common/SystemTipManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "message/proto/common_message_desc.pb.h"
#include "tables/sys_lang_sheet.h"

namespace {
constexpr int FloatingTip = 1, MessageBox = 2; // tips_type

const sys_lang_sheetCSVData& RowOf(int id) {
    if (const auto* row = DataBasePlus::GetDicData<sys_lang_sheetCSVData>().Find(id)) return *row;
    throw std::runtime_error(Str("there is no system text ", id));
}

/// One argument in its parts. What is read must be there.
class Argument {
public:
    explicit Argument(const std::string& text) : m_text(text), m_parts(StringPlus::SplitDelimiter('|', text)) {}

    std::string_view Kind() const { return m_parts[0]; }
    std::string_view Text(size_t part) const {
        if (part < m_parts.size()) return m_parts[part];
        throw std::runtime_error(Str("the argument \"", m_text, "\" is too short"));
    }
    int Id() const {
        if (const std::optional<int> id = ParseNumber<int>(Text(1))) return *id;
        throw std::runtime_error(Str("the argument \"", m_text, "\" has no id"));
    }

private:
    const std::string& m_text;
    std::vector<std::string_view> m_parts;
};

/// A thing, and how much of it where the text says that.
std::string FillThing(std::string_view text, const std::string& name, const Argument& argument) {
    return text.find("{1}") == text.npos ? Fill(text, name) : Fill(text, name, argument.Text(2));
}

std::string FillOne(std::string_view text, const Argument& argument) {
    if (argument.Kind() == "1") return FillThing(text, IconFeatures::GetNameCurrency(argument.Id()), argument);
    if (argument.Kind() == "2") return FillThing(text, IconFeatures::GetNameArticle(argument.Id()), argument);
    if (argument.Kind() == "4") return Fill(text, argument.Text(1));
    if (argument.Kind() == "5") return Fill(text, RowOf(argument.Id()).content);
    return {};
}

/// No text of the game has more than three places; more arguments leave nothing of it.
std::string FillSeveral(std::string_view text, const google::protobuf::RepeatedPtrField<std::string>& arguments) {
    if (arguments.size() > 3) return {};
    std::vector<std::optional<std::string>> values;
    for (const std::string& each : arguments) {
        const Argument argument(each);
        std::string& value = values.emplace_back("").value();
        if (argument.Kind() == "4") value = argument.Text(1);
        if (argument.Kind() == "5") value = RowOf(argument.Id()).content;
    }
    return FillPlaces(text, values);
}
}

void SystemTipManager::ShowTip(const proto::GCSystemMessageBuf& data) {
    std::string text;
    int type = 0;
    try {
        const sys_lang_sheetCSVData& row = RowOf(data.content());
        type = row.tips_type;
        if (type != FloatingTip && type != MessageBox) return;
        text = data.args().empty()     ? row.content
               : data.args_size() == 1 ? FillOne(row.content, Argument(data.args(0)))
                                       : FillSeveral(row.content, data.args());
    } catch (const std::exception& failure) {
        return Log::Error("system message ", static_cast<int>(data.content()), ": ", failure.what());
    }
    type == FloatingTip ? CommonUtil::ShowTip(text) : CommonUtil::ShowMessageBox(text);
}

void SystemTipManager::ShowFailure(int32_t number, const std::string& words) {
    const auto* row = DataBasePlus::GetDicData<sys_lang_sheetCSVData>().Find(number);
    const bool isWhole = row && row->tips_type != 0 && row->content.find('{') == std::string::npos;
    if (!isWhole && !words.empty()) return CommonUtil::ShowTip(words);
    ShowTip(isWhole ? number : proto::HANDLE_MSG_EXCEPTION_LANG_TYPE);
}

void SystemTipManager::ShowTip(int32_t content) {
    proto::GCSystemMessageBuf message;
    message.set_content(static_cast<proto::LangConstantsType>(content));
    ShowTip(message);
}
