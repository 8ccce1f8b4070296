#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/time/DelayManager.h"
#include "game/MainGameManager.h"
#include "game/bag/BagManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/player/AttributeManager.h"
#include "game/player/Currencies.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"

// Shows the player what came of orders whose answer was lost with the link: the difference between what he had then and
// what the server tells after the return, whatever he had ordered.

using namespace proto;

namespace {
/// What the player has, except for what changes by itself, such as stamina.
struct Possessions {
    std::map<int64_t, int> heroes = {}; // their rows by their uuids
    std::map<int, int> things = {}, currencies = {};

    Possessions() {
        for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList())
            heroes[hero->uuid()] = hero->templateid();
        for (const BagEntry& thing : BagManager::Instance().Entries()) things[thing.id] = thing.count;
        currencies = {{Currencies::Gold, AttributeManager::GetGoldCoin().amount},
                      {Currencies::Diamonds, AttributeManager::GetDiamond().amount},
                      {Currencies::HeroExperience, AttributeManager::experience().amount},
                      {Currencies::StarDust, AttributeManager::GetHeroResolveCurrency().amount},
                      {Currencies::MoonCrystal, AttributeManager::GetHeroSharedCrystalCurrency().amount}};
    }
};

struct Loss : OfLogin<Loss> {
    std::optional<Possessions> before;
};

void ShowGains();
/// Once the server has told everything, and the player has time for it.
void ShowGainsSoon() {
    constexpr const char* Tag = "gains";
    DelayManager::Cancel(Tag);
    if (Loss::Instance().before) DelayManager::Call(Tag, UnscaledSeconds(1), ShowGains);
}

void ShowGains() {
    if (!NetworkManager::IsConnect()) return; // lost again: the next return shows it
    if (!MainGameManager::HasTimeForNews()) return ShowGainsSoon();
    const std::optional<Possessions> before = std::exchange(Loss::Instance().before, std::nullopt);
    if (!before) return; // somebody else has logged in
    const Possessions now;
    RewardInfo gains;
    for (const auto& [uuid, row] : now.heroes)
        if (!before->heroes.contains(uuid)) gains.add_herorewardlist(row);
    const auto compare = [](const std::map<int, int>& had, const std::map<int, int>& has, auto add) {
        for (const auto& [id, count] : has) {
            const auto known = had.find(id);
            const int64_t more = int64_t{count} - (known == had.end() ? 0 : known->second);
            if (more > 0) add(id, static_cast<int>(more));
        }
    };
    compare(before->things, now.things, [&](int id, int count) {
        SimpleItemInfo& thing = *gains.add_itemrewardlist();
        thing.set_templateid(id);
        thing.set_count(count);
    });
    compare(before->currencies, now.currencies, [&](int id, int amount) {
        CurrencyInfo& currency = *gains.add_currencyrewardlist();
        currency.set_currency(id);
        currency.set_amount(amount);
    });
    GetItemWindow::OpenWindow(gains);
}

const ServerMessages s_messages{[] {
    Requests::Lost().Add([] {
        if (!Loss::Instance().before) Loss::Instance().before.emplace();
    });
    for (const int told :
         {MessageId<GCHeroListBuf>(), MessageId<GCBagUpdateBuf>(), MessageId<GCPropertyChangedStringBuf>()})
        NetEventCenter::AddListener(told, [] { ShowGainsSoon(); });
}};
}
