#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/Feature.h"
#include "tables/user.h"

using namespace proto;

namespace practice {
namespace {
struct StaminaRules {
    int secondsForOne, bought;
    std::vector<int> price; // of the first today, the second …
};
DESCRIBE(StaminaRules, secondsForOne, bought, price)
const StaminaRules& Rules() { return Data<StaminaRules>("people", "stamina"); }

struct StaminaState {
    int64_t since = 0; // when the last point came back; 0 while nothing is missing
    int boughtToday = 0;
};
DESCRIBE(StaminaState, since, boughtToday)

const userCSVData& Limits(Player& player) {
    return DataBasePlus::GetDicInt<userCSVData>().At(player.Of<Profile>().level);
}

void Recover(Player& player, const TimePassed&, Replies&) {
    int64_t &held = player.Of<Profile>().currency[Stamina], &since = player.Of<StaminaState>().since;
    const int64_t now = player.world.Now(), forOne = Rules().secondsForOne * 1000;
    const int64_t missing = Limits(player).recoverpowermax - held;
    if (missing > 0 && since == 0) since = now;
    const int64_t back = std::clamp<int64_t>((now - since) / forOne, 0, std::max<int64_t>(missing, 0));
    held += back;
    since = back == missing || missing <= 0 ? 0 : since + back * forOne;
}

void TellTimes(Player& player, const CGPowerTipsBuf&, Replies& replies) {
    const int64_t missing = Limits(player).recoverpowermax - player.Has(Stamina), forOne = Rules().secondsForOne * 1000;
    GCPowerTipsBuf answer;
    if (missing > 0) {
        const int64_t next = player.Of<StaminaState>().since + forOne - player.world.Now();
        answer.set_nextrecovertime(next);
        answer.set_finishrecovertime(next + (missing - 1) * forOne);
    }
    replies.Add(answer);
}

GCOpenBuyPowerDlgBuf Offer(Player& player) {
    const std::vector<int>& prices = Rules().price;
    const auto bought = static_cast<size_t>(player.Of<StaminaState>().boughtToday);
    GCOpenBuyPowerDlgBuf offer;
    offer.mutable_cost()->set_currency(Diamonds);
    offer.mutable_cost()->set_amount(prices[std::min(bought, prices.size() - 1)]);
    offer.set_leftcount(static_cast<int>(prices.size() - bought));
    offer.set_buypower(Rules().bought);
    return offer;
}
void OpenOffer(Player& player, const CGOpenBuyPowerDlgBuf&, Replies& replies) { replies.Add(Offer(player)); }

void Buy(Player& player, const CGBuyPowerBuf&, Replies& replies) {
    const GCOpenBuyPowerDlgBuf offer = Offer(player);
    if (offer.leftcount() < 1) throw Refused(BUY_POWER_FAIL_NOT_ENOUGH_TIMES_LANG_TYPE);
    if (player.Has(Stamina) + offer.buypower() > Limits(player).syspowermax)
        throw Refused(BUY_POWER_FAIL_REACH_MAX_LANG_TYPE);
    if (player.Has(Diamonds) < offer.cost().amount()) {
        GCCostFailDlgBuf tooPoor;
        *tooPoor.mutable_cost() = offer.cost();
        throw Refused(tooPoor);
    }
    player.Pay(Diamonds, offer.cost().amount());
    player.Gain(Stamina, offer.buypower());
    ++player.Of<StaminaState>().boughtToday;
    GCBuyPowerBuf answer;
    answer.set_power(offer.buypower());
    replies.Add(answer);
}

void BeginDay(Player& player, const NewDay&, Replies&) { player.Of<StaminaState>().boughtToday = 0; }

const Feature s_stamina{Recover, TellTimes, OpenOffer, Buy, BeginDay};
}
}
