#include "practice/Player.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/goods/Gift.h"
#include "tables/user.h"

using namespace proto;

namespace practice {
namespace {
struct Beginning : Gift {
    int heroPlaces;
    std::array<int, 2> crystalPlaces;
};
DESCRIBE_MORE(Beginning, Gift, heroPlaces, crystalPlaces)

void Begin(Player& player, const NewPlayer&, Replies& replies) {
    const auto& beginning = Data<Beginning>("people", "newPlayer");
    Profile& profile = player.Of<Profile>();
    profile.heroPlaces = beginning.heroPlaces;
    std::tie(profile.crystalPlaces, profile.crystalPlacesOpen) =
        std::tie(beginning.crystalPlaces[0], beginning.crystalPlaces[1]);
    Give(player, beginning, replies);
}

void ShowProperties(Player& player, GCPropertyChangedStringBuf& all) {
    all.set_roleuuid(player.uuid);
    for (const auto& [key, value] : player.Properties()) (*all.mutable_properties())[key] = value;
}

const Feature s_player{Begin, ShowProperties};
}

void Player::NeedToHave(int currency, int64_t amount) {
    if (Has(currency) < amount) throw Refused(COMMON_NOT_ENOUGH_LANG_TYPE, {Str("1|", currency)});
}
void Player::Pay(int currency, int64_t amount) {
    NeedToHave(currency, amount);
    Of<Profile>().currency[currency] -= amount;
}

void Player::Gain(int currency, int64_t amount) {
    constexpr int64_t Most = 2'000'000'000; // clients count in 32 bits
    int64_t& held = Of<Profile>().currency[currency];
    held = std::min(held + amount, Most);
}

std::map<int, std::string> Player::Properties() {
    const Profile& profile = Of<Profile>();
    const userCSVData* level = DataBasePlus::GetDicInt<userCSVData>().Find(profile.level);
    return {
        {NAME_ROLE_PROPERTY, profile.name},
        {LEVEL_ROLE_PROPERTY, Str(profile.level)},
        {EXP_ROLE_PROPERTY, Str(profile.experience)},
        {GOLD_ROLE_PROPERTY, Str(Has(Gold))},
        {ALL_BOND_ROLE_PROPERTY, Str(Has(Diamonds))},
        {POWER_ROLE_PROPERTY, Str(Has(Stamina))},
        {RECOVER_POWER_MAX_ROLE_PROPERTY, Str(level ? level->recoverpowermax : 0)},
        {HERO_EXP_CURRENCY_ROLE_PROPERTY, Str(Has(HeroExperience))},
        {HERO_RESOLVE_CURRENCY_ROLE_PROPERTY, Str(Has(StarDust))},
        {HERO_SHARED_CRYSTAL_CURRENCY_ROLE_PROPERTY, Str(Has(MoonCrystal))},
        {HERO_NUM_ROLE_PROPERTY, Str(profile.heroPlaces)},
        {SHARED_CRYSTAL_MAX_ROLE_PROPERTY, Str(profile.crystalPlaces)},
        {SHARED_CRYSTAL_NUM_ROLE_PROPERTY, Str(profile.crystalPlacesOpen)},
        {HEAD_ROLE_PROPERTY, Str(profile.head)},
        {HEAD_FRAME_ROLE_PROPERTY, Str(profile.headFrame)},
    };
}
}
