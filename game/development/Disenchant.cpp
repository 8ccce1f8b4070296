#include "game/development/Disenchant.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/common/IconFeatures.h"
#include "game/development/CharacterDeveLop.h"
#include "game/development/HeroReset.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/Currencies.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character_disenchant.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] { On<GCHeroResolveBuf>(&Disenchant::GCDisenchantCard); }};

void Tell(const HeroInfo& released) {
    BuryManager::Send("game_event", "card_resolve",
                      {{"action", "resolve"},
                       {"hero_code", Str(released.templateid())},
                       {"name", IconFeatures::GetNameHero(released.templateid())},
                       {"now_lv", Str(released.level())},
                       {"now_quality", EnumName(HeroQuality_descriptor(), released.quality())}});
}
}

void Disenchant::ChooseDisenchantCard(int64_t uuid) {
    const auto chosen = std::ranges::find(places, uuid),
               place = chosen == places.end() ? std::ranges::find(places, 0) : chosen;
    if (!uuid || place == places.end() || (place != chosen && !Cards().GetShowDic().Find(uuid))) return;
    const bool joins = place != chosen;
    *place = joins ? uuid : 0;
    if (joins)
        DisenchantList.push_back(uuid);
    else
        std::erase(DisenchantList, uuid);
    Cards().StateOf(uuid).Ok = joins;
    EventFactoryClass::Broadcast(OP_CARD_DISENCHANT_CHOOSE);
}

void Disenchant::FreshAutoDisenchantLIst() {
    for (const HeroMap::Hero& hero : Cards().GetShowDic()) {
        const auto place = std::ranges::find(places, 0);
        if (place == places.end()) break;
        CardItemState& state = Cards().StateOf(hero->uuid());
        if (std::exchange(state.Ok, true)) continue;
        DisenchantList.push_back(*place = hero->uuid());
    }
    EventFactoryClass::Broadcast(OP_CARD_DISENCHANT_AUTO);
}

void Disenchant::ForgetWhoIsGone() {
    const auto isGone = [](int64_t uuid) { return uuid && !CharacterManager::GetCharacterByKey(uuid); };
    std::ranges::replace_if(places, isGone, 0);
    std::erase_if(DisenchantList, isGone);
}

std::vector<std::pair<int, int>> Disenchant::RewardData() const {
    std::vector<std::pair<int, int>> reward;
    const auto add = [&](int currency, int amount) {
        const auto known = std::ranges::find(reward, currency, &std::pair<int, int>::first);
        if (known == reward.end())
            reward.emplace_back(currency, amount);
        else
            known->second += amount;
    };
    for (const int64_t uuid : DisenchantList) {
        const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
        if (!hero) continue;
        if (const auto worth = DataBasePlus::GetDicInt<character_disenchantCSVData>().Find(hero->quality()))
            add(static_cast<int>(worth->materialid1), static_cast<int>(worth->material1));
        if (hero->level() < 2) continue;
        add(Currencies::Gold, HeroReset::GetResetCoin(*hero));
        add(Currencies::HeroExperience, HeroReset::GetResetExp(*hero));
    }
    return reward;
}

void Disenchant::SendDisenchantCard() {
    if (DisenchantList.empty()) return;
    m_leaving.clear();
    for (const int64_t uuid : DisenchantList)
        if (const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid)) m_leaving.push_back(hero);
    CGHeroResolveBuf request;
    request.set_timestamp(2);
    request.mutable_uuids()->Add(DisenchantList.begin(), DisenchantList.end());
    NetworkManager::Send(request);
}

void Disenchant::GCDisenchantCard(const GCHeroResolveBuf& answer) {
    for (const HeroMap::Hero& hero : std::exchange(m_leaving, {})) Tell(*hero);
    GetItemWindow::OpenWindow(answer.rewardinfo());
    Cards().ResetCartItemData();
    Cards().FreshData();
    EventFactoryClass::Broadcast(OP_CARD_DISENCHANT_OVER);
}
