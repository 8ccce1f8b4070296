#include "game/development/HeroReset.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "engine/object/Log.h"
#include "game/development/CharacterDeveLop.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character_level_up.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] { On<GCHeroBackLevelBuf>(&HeroReset::GcResetCard); }};

int SumOfLevels(const HeroInfo& hero, uint32_t character_level_upCSVData::*cost) {
    uint32_t sum = 0;
    for (const character_level_upCSVData& level : DataBasePlus::GetDicInt<character_level_upCSVData>())
        if (level.Id >= 1 && level.Id < hero.level()) sum += level.*cost;
    return static_cast<int>(sum);
}
}

int HeroReset::GetResetCoin(const HeroInfo& hero) { return SumOfLevels(hero, &character_level_upCSVData::material2); }
int HeroReset::GetResetExp(const HeroInfo& hero) { return SumOfLevels(hero, &character_level_upCSVData::material); }

void HeroReset::ChooseResetCard(int64_t uuid) {
    Cards().StateOf(ChooseResetCardID).Ok = false;
    ChooseResetCardID = uuid == ChooseResetCardID ? 0 : uuid;
    Cards().StateOf(ChooseResetCardID).Ok = true;
    EventFactoryClass::Broadcast(OP_CARD_FRESH_RESET_VIEW);
}

void HeroReset::CGResetCard() const {
    if (!ChooseResetCardID) Log::Error("重置ID为0，请检查数据");
    CGHeroBackLevelBuf request;
    request.set_timestamp(2);
    request.set_uuid(ChooseResetCardID);
    NetworkManager::Send(request);
}

void HeroReset::GcResetCard(const GCHeroBackLevelBuf& answer) {
    if (CharacterManager::GetCharacterByKey(answer.heroinfo().uuid()))
        CharacterManager::Instance().Keep(answer.heroinfo());
    GetItemWindow::OpenWindow(answer.heroinfo(), answer.rewardinfo());
    Cards().ResetCartItemData();
    Cards().FreshData();
    EventFactoryClass::Broadcast(OP_CARD_RESET_OVER);
}
