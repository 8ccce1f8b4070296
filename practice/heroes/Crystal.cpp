#include "practice/heroes/Crystal.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/company/Questions.h"

using namespace proto;

namespace practice {
namespace {
struct CrystalRules {
    int heroesThatSetTheLevel, hoursOfRest;
    int placeForCrystals, placeForDiamonds; // whichever the player has
    int restForDiamonds;
};
DESCRIBE(CrystalRules, heroesThatSetTheLevel, hoursOfRest, placeForCrystals, placeForDiamonds, restForDiamonds)
const CrystalRules& Rules() { return Data<CrystalRules>("people", "crystal"); }

std::vector<CrystalPlace>& Places(Player& player) {
    auto& places = player.Of<Crystal>().places;
    places.resize(static_cast<size_t>(player.Of<Profile>().crystalPlacesOpen));
    return places;
}
CrystalPlace& FindPlace(Player& player, int index) {
    auto& places = Places(player);
    if (index < 0 || index >= static_cast<int>(places.size())) throw Refused(CrystalPlaceIsTaken);
    return places[static_cast<size_t>(index)];
}

SharedCrystalItemInfo Show(Player& player, int index) {
    const CrystalPlace& place = FindPlace(player, index);
    SharedCrystalItemInfo info;
    info.set_herouuid(place.hero);
    info.set_cdtime(std::max<int64_t>(0, place.restsUntil - player.world.Now()));
    info.set_index(index);
    return info;
}
void TellOf(Player& player, int index, Replies& replies) {
    GCUpdateSharedCrystalInfoBuf update;
    *update.mutable_sharedcrystaliteminfo() = Show(player, index);
    replies.Add(update);
}

/// The heroes with the highest levels of their own. They can't stand in the crystal themselves.
std::vector<Hero*> Best(Player& player) {
    std::vector<Hero*> heroes;
    for (Hero& hero : player.Of<Heroes>().all)
        if (!std::ranges::count(Places(player), hero.uuid, &CrystalPlace::hero)) heroes.push_back(&hero);
    std::ranges::stable_sort(heroes, std::greater(), &Hero::level);
    heroes.resize(std::min(heroes.size(), static_cast<size_t>(Rules().heroesThatSetTheLevel)));
    return heroes;
}

/// Gives each hero in the crystal the shared level, and sends those that changed.
void Share(Player& player, Replies& replies) {
    const std::vector<Hero*> best = Best(player);
    const int level = best.empty() ? 0 : best.back()->level;
    for (Hero& hero : player.Of<Heroes>().all) {
        const bool stands = std::ranges::count(Places(player), hero.uuid, &CrystalPlace::hero) > 0;
        const int shared = stands && level > hero.level ? level : 0;
        if (std::exchange(hero.sharedLevel, shared) == shared) continue;
        GCPropertyChangedStringBuf news;
        news.set_roletype(HERO);
        news.set_roleuuid(hero.uuid);
        *news.mutable_properties() = practice::Show(hero).properties();
        replies.Add(news);
    }
}

void Open(Player& player, const CGOpenSharedCrystalDlgBuf&, Replies& replies) {
    GCOpenSharedCrystalDlgBuf answer;
    for (const Hero* hero : Best(player)) answer.add_sharedcrystalherouuidlist(hero->uuid);
    for (int i = 0; i < static_cast<int>(Places(player).size()); ++i)
        *answer.add_sharedcrystaliteminfolist() = Show(player, i);
    replies.Add(answer);
}

void Put(Player& player, const CGPutSharedCrystalBuf& ask, Replies& replies) {
    CrystalPlace& place = FindPlace(player, ask.index());
    const Hero& hero = FindHero(player, ask.herouuid());
    if (place.hero || place.restsUntil > player.world.Now() ||
        std::ranges::count(Places(player), hero.uuid, &CrystalPlace::hero))
        throw Refused(CrystalPlaceIsTaken);
    if (std::ranges::count(Best(player), hero.uuid, &Hero::uuid)) throw Refused(CrystalNeedsHero);
    place = {.hero = hero.uuid};
    Share(player, replies);
    TellOf(player, ask.index(), replies);
}

void Empty(Player& player, int index, Replies& replies) {
    FindPlace(player, index) = {.restsUntil = player.world.Now() + Rules().hoursOfRest * int64_t{3'600'000}};
    Share(player, replies);
    TellOf(player, index, replies);
}
void Take(Player& player, const CGRemoveSharedCrystalBuf& ask, Replies& replies) {
    if (!FindPlace(player, ask.index()).hero) throw Refused(HeroIsGone);
    Empty(player, ask.index(), replies);
}

/// Asks whether to pay, unless the player can't.
void Question(Player& player, OptionDlgType type, Currency currency, int price, int place, Replies& replies) {
    player.NeedToHave(currency, price);
    Crystal& crystal = player.Of<Crystal>();
    crystal.question = Str("crystal ", int{type});
    crystal.questionPlace = place;
    AskPlayer(OP_CARD_CRYSTAL_HINT, type, price, crystal.question, replies);
}

void AskForPlace(Player& player, const CGBuySharedCrystalItemBuf&, Replies& replies) {
    const Profile& profile = player.Of<Profile>();
    if (profile.crystalPlacesOpen >= profile.crystalPlaces) throw Refused(CrystalIsOpen);
    if (player.Has(MoonCrystal) >= Rules().placeForCrystals)
        Question(player, OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_DEFAULT, MoonCrystal, Rules().placeForCrystals, 0, replies);
    else
        Question(player, OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_BOND, Diamonds, Rules().placeForDiamonds, 0, replies);
}

void AskToEndRest(Player& player, const CGKillCdSharedCrystalBuf& ask, Replies& replies) {
    if (FindPlace(player, ask.index()).restsUntil <= player.world.Now()) return TellOf(player, ask.index(), replies);
    Question(player, OPTION_DLG_TYPE_KILL_CD_SHARED_CRYSTAL, Diamonds, Rules().restForDiamonds, ask.index(), replies);
}

void Decide(Player& player, const OptionSelected& choice, Replies& replies) {
    Crystal& crystal = player.Of<Crystal>();
    if (crystal.question.empty() || choice.tag != crystal.question) return;
    crystal.question.clear();
    if (!choice.isYes) return;
    if (choice.tag == Str("crystal ", int{OPTION_DLG_TYPE_KILL_CD_SHARED_CRYSTAL})) {
        player.Pay(Diamonds, Rules().restForDiamonds);
        FindPlace(player, crystal.questionPlace).restsUntil = 0;
        return TellOf(player, crystal.questionPlace, replies);
    }
    if (choice.tag == Str("crystal ", int{OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_BOND}))
        player.Pay(Diamonds, Rules().placeForDiamonds);
    else
        player.Pay(MoonCrystal, Rules().placeForCrystals);
    TellOf(player, player.Of<Profile>().crystalPlacesOpen++, replies);
}

void AfterLevel(Player& player, const HeroRaised&, Replies& replies) { Share(player, replies); }

const Feature s_crystal{Open, Put, Take, AskForPlace, AskToEndRest, Decide, AfterLevel};
}

void LeaveCrystal(Player& player, int64_t hero, Replies& replies) {
    const auto& places = Places(player);
    for (size_t i = 0; i < places.size(); ++i)
        if (places[i].hero == hero) Empty(player, static_cast<int>(i), replies);
}
}
