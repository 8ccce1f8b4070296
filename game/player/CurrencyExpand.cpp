#include "game/player/CurrencyExpand.h"
#include "client/texts/LanguageManage.h"
#include "engine/object/Str.h"

std::string CurrencyExpand::GetCurrencyStr(int32_t num) {
    if (num < 0) return "";
    if (num < 10'000) return Str(num);
    return num < 1'000'000 ? Str(num / 1000, "千") : Str(num / 1'000'000, LanguageManage::Translate("兆"));
}

std::string CurrencyExpand::GetCurrencyString(int32_t num) {
    if (num < 10'000) return Str(num);
    return num < 100'000'000 ? Str(num / 10'000, LanguageManage::Translate("万"))
                             : Str(num / 100'000'000, LanguageManage::Translate("亿"));
}
