#pragma once
#include "client/data/DataTable.h"
#include "client/events/Callbacks.h"

/// The languages that `Device` tells apart; any other is `Unknown`. The numbers stand in configurations.
enum class DeviceLanguage {
    Chinese = 6,
    English = 10,
    French = 14,
    German = 15,
    Italian = 21,
    Japanese = 22,
    Korean = 23,
    Portuguese = 28,
    Russian = 30,
    Spanish = 34,
    Thai = 36,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42
};
DESCRIBE_ENUM(DeviceLanguage, Chinese, English, French, German, Italian, Japanese, Korean, Portuguese, Russian, Spanish,
              Thai, ChineseSimplified, ChineseTraditional, Unknown)

/// Which languages there are: the text "LanguageConfig".
struct LanguageSettingConfig {
    DeviceLanguage defaultLanguage = DeviceLanguage::Unknown;
    std::vector<DeviceLanguage> gameExistLanguages;
    bool useSystemLanguage = true; // when it is among them
};
DESCRIBE(LanguageSettingConfig, defaultLanguage, gameExistLanguages, useSystemLanguage)

/// The framework's texts by key: "ui/login/title" is the row "title" of the table LangData_ChineseSimplified_ui_login.
/// Most of the game's texts have numbers instead: see `LanguageManage`, whose language is another setting.
class LanguageManager {
public:
    /// What goes into the places {0}, {1} … of a text; a none leaves its place as it is.
    using Params = std::vector<std::optional<std::string>>;

    static void Init();
    static bool IsInit();

    static DeviceLanguage CurrentLanguage();
    static bool CurrentLanguageIsChinese();
    /// Only a language that the game has. Tells `OnChangeLanguage` when it is another than before.
    static void SetLanguage(DeviceLanguage language);
    static Signal<DeviceLanguage> OnChangeLanguage;

    /// Empty, after a log line, when there is no such text.
    static std::string GetContentByKey(std::string_view fullKeyName, const Params& params = {});
    /// In a module's name "_" stands for "/".
    static std::string GetContent(std::string moduleName, std::string_view contentID, const Params& params = {});
    static bool ContainsFullKeyName(std::string_view fullKeyName);

    /// A module's texts in a language, or null.
    static std::shared_ptr<const DataTable> LoadDataTable(DeviceLanguage language, std::string moduleName);
    /// Gives back all memory; the next question reads anew.
    static void Release();
};
