#include "client/texts/UITextStyleManager.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/values/JsonUtils.h"
#include "engine/assets/AssetService.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/text/Text.h"

namespace {
constexpr std::string_view FilePathDir = "/content/texts/", FileName = "UITextStyleConfig";

struct State {
    UITextStyleManager::Styles styles = UITextStyleManager::LoadData();
};
}

const UITextStyleManager::Styles& UITextStyleManager::styleDataDic() { return AssetService<State>().styles; }

UITextStyleManager::Styles UITextStyleManager::LoadData() {
    const std::string text = OrNone([] { return ResourceManager::LoadText(FileName); });
    ResourceManager::DestoryAssetsCounter(FileName);
    return text.empty() ? Styles() : JsonUtils::FromJson<Styles>(text).value_or(Styles());
}

void UITextStyleManager::SaveData(const Styles& styleDataDic) {
    Value::Map styles;
    for (const auto& [name, variants] : styleDataDic) {
        Value::Map languages;
        for (const auto& [language, data] : variants) languages.emplace_back(EnumName(language), ToValue(data));
        styles.emplace_back(name, std::move(languages));
    }
    Files::Write(Str(Folders::Package(), FilePathDir, FileName, ".json"), WriteJson(styles, {.indent = 2}));
}

bool UITextStyleManager::ContainsData(std::string_view name, DeviceLanguage language) {
    const auto style = styleDataDic().find(name);
    return style != styleDataDic().end() && style->second.contains(language);
}

const TextStyleData* UITextStyleManager::GetTextStyleData(std::string_view name, DeviceLanguage language) {
    const auto style = styleDataDic().find(name);
    if (style == styleDataDic().end()) {
        Log::Error("no TextStyleData name：", name);
        return nullptr;
    }
    const auto data = style->second.find(language);
    if (data != style->second.end()) return &data->second;
    Log::Error("no TextStyleData language：", EnumName(language));
    return nullptr;
}

void UITextStyleManager::SetText(Text& text, std::string_view name, DeviceLanguage language) {
    if (ContainsData(name, language)) SetText(text, *GetTextStyleData(name, language));
}

void UITextStyleManager::SetText(Text& text, const TextStyleData& data) {
    TextStyle style = text.Style();
    try {
        Read(Value(data.fontName), style.font);
    } catch (const std::exception&) {
        Log::Error("dont find font :", data.fontName);
        style.font = text.Style().font;
    }
    style.size = static_cast<float>(data.fontSize);
    style.fontStyle = data.fontStyle;
    style.fit = data.bestFit;
    style.minSize = static_cast<float>(data.minSize);
    style.maxSize = static_cast<float>(data.maxSize);
    style.align = data.alignment;
    style.rich = data.richText;
    style.wrap = data.horizontalOverflow == HorizontalWrapMode::Wrap;
    style.truncate = data.verticalOverflow == VerticalWrapMode::Truncate;
    style.lineSpacing = data.lineSpacing;
    text.SetStyle(style);
}

TextStyleData UITextStyleManager::GetTextStyleDataFromText(const Text& text) {
    const TextStyle& style = text.Style();
    return {.fontName = style.UsedFont().Name(),
            .fontSize = static_cast<int>(style.size),
            .fontStyle = style.fontStyle,
            .bestFit = style.fit,
            .minSize = static_cast<int>(style.minSize),
            .maxSize = static_cast<int>(style.maxSize),
            .alignment = style.align,
            .richText = style.rich,
            .horizontalOverflow = style.wrap ? HorizontalWrapMode::Wrap : HorizontalWrapMode::Overflow,
            .verticalOverflow = style.truncate ? VerticalWrapMode::Truncate : VerticalWrapMode::Overflow,
            .lineSpacing = style.lineSpacing};
}
