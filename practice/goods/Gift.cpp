#include "practice/goods/Gift.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Heroes.h"
#include "tables/user.h"

using namespace proto;

namespace practice {
namespace {
constexpr int PlayerExperience = 1;

void Learn(Player& player, int64_t experience, Replies& replies) {
    const auto levels = DataBasePlus::GetDicInt<userCSVData>();
    Profile& profile = player.Of<Profile>();
    GCLevelUpBuf news;
    news.set_oldlv(profile.level);
    news.set_oldexp(profile.experience);
    news.set_oldpower(static_cast<int>(player.Has(Stamina)));

    profile.experience += experience;
    while (const userCSVData* next = levels.Find(profile.level + 1)) {
        const int needed = levels.At(profile.level).expvalue;
        if (profile.experience < needed) break;
        profile.experience -= needed;
        ++profile.level;
        player.Gain(Stamina, next->addpower);
        Announce(player, LevelReached{profile.level}, replies);
    }
    if (!levels.Find(profile.level + 1)) profile.experience = 0; // there is nothing left to learn
    if (profile.level == news.oldlv()) return;
    news.set_curlv(profile.level);
    news.set_curexp(profile.experience);
    news.set_curpower(static_cast<int>(player.Has(Stamina)));
    replies.Add(news);
}
}

Gift& Gift::operator+=(const Gift& more) {
    for (const auto& [id, amount] : more.currency) currency[id] += amount;
    for (const auto& [id, count] : more.item) item[id] += count;
    for (const auto& [type, value] : more.experience) experience[type] += value;
    hero.insert(hero.end(), more.hero.begin(), more.hero.end());
    return *this;
}

const Gift& Reward(int number) {
    static const Gift none;
    const auto& all = Data<std::map<int, Gift>>("rewards");
    const auto found = all.find(number);
    return found == all.end() ? none : found->second;
}

RewardInfo Show(const Gift& gift) {
    RewardInfo info;
    for (const auto& [currency, amount] : gift.currency) {
        CurrencyInfo& part = *info.add_currencyrewardlist();
        part.set_currency(currency);
        part.set_amount(amount);
    }
    for (const auto& [item, count] : gift.item) {
        SimpleItemInfo& part = *info.add_itemrewardlist();
        part.set_templateid(item);
        part.set_count(count);
    }
    for (const auto& [type, value] : gift.experience) {
        ExpInfo& part = *info.add_exprewardlist();
        part.set_type(type);
        part.set_value(value);
    }
    for (const int hero : gift.hero) info.add_herorewardlist(hero);
    return info;
}

RewardInfo Give(Player& player, const Gift& gift, Replies& replies) {
    for (const auto& [currency, amount] : gift.currency) player.Gain(currency, amount);
    for (const auto& [item, count] : gift.item) AddItem(player, item, count, replies);
    for (const int hero : gift.hero) AddHero(player, hero, SYS_DROP, replies);
    for (const auto& [type, value] : gift.experience)
        if (type == PlayerExperience) Learn(player, value, replies);
    return Show(gift);
}
}
