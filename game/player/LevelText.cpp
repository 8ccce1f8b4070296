#include "game/player/LevelText.h"
#include "client/texts/LanguageManage.h"
#include "client/values/Fill.h"

std::string LevelText(int level) { return Fill(LanguageManage::GetLang(20241), level); }
