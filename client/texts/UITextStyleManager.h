#pragma once
#include "client/texts/LanguageManager.h"
#include "engine/text/TextStyle.h"
#include <map>

class Text;

enum class HorizontalWrapMode { Wrap, Overflow };
enum class VerticalWrapMode { Truncate, Overflow };
DESCRIBE_ENUM(HorizontalWrapMode, Wrap, Overflow)
DESCRIBE_ENUM(VerticalWrapMode, Truncate, Overflow)

/// How a text looks, as the text "UITextStyleConfig" has it.
struct TextStyleData {
    std::string fontName; // of an asset or of an installed family
    int fontSize = 0;
    FontStyle fontStyle{};
    bool bestFit = false;
    int minSize = 0, maxSize = 0;
    Align alignment{};
    bool alignByGeometry = false; // kept for the files' sake
    bool richText = false;
    HorizontalWrapMode horizontalOverflow{};
    VerticalWrapMode verticalOverflow{};
    float lineSpacing = 0;
};
DESCRIBE(TextStyleData, fontName, fontSize, fontStyle, bestFit, minSize, maxSize, alignment, alignByGeometry, richText,
         horizontalOverflow, verticalOverflow, lineSpacing)

/// Styles that texts share, by name, with a variant for each language.
class UITextStyleManager {
public:
    using Styles = std::map<std::string, std::map<DeviceLanguage, TextStyleData>, std::less<>>;

    /// The present ones, which are read when somebody first asks.
    static const Styles& styleDataDic();
    static Styles LoadData();
    /// For tools: writes the text that `LoadData` reads into the content of the game's sources.
    static void SaveData(const Styles& styleDataDic);

    static bool ContainsData(std::string_view name, DeviceLanguage language);
    /// Null, and a line in the log, when there is none.
    static const TextStyleData* GetTextStyleData(std::string_view name, DeviceLanguage language);
    /// Does nothing when there is no such style.
    static void SetText(Text& text, std::string_view name, DeviceLanguage language);
    /// With an unknown font the text keeps its own and takes the rest.
    static void SetText(Text& text, const TextStyleData& data);
    static TextStyleData GetTextStyleDataFromText(const Text& text);
};
