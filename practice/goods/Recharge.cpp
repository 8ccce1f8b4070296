#include "practice/goods/Recharge.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Feature.h"
#include "tables/charge.h"
#include <chrono>

using namespace proto;

namespace practice {
namespace {
/// What minors may pay, at once and in a month.
struct AgeBand {
    int below;
    int64_t once, aMonth;
};
constexpr AgeBand AgeBands[] = {{8, 0, 0}, {16, 50, 200}, {18, 100, 400}};

constexpr int TooMuchForAMinor = 20004; // in sys_lang_sheet; the protocol has no name for it

bool MayPay(const Recharges& recharges, int64_t price) {
    for (const auto& [below, once, aMonth] : AgeBands)
        if (recharges.age < below) return price <= once && recharges.paidThisMonth + price <= aMonth;
    return true;
}

void Tell(Player& player, const CGRechargeInfoBuf&, Replies& replies) {
    GCRechargeInfoBuf answer;
    answer.set_age(player.Of<Recharges>().age);
    answer.set_count(player.Of<Recharges>().paidThisMonth);
    replies.Add(answer);
}

void Pay(Player& player, const CGRechargeBuf& ask, Replies& replies) {
    for (const chargeCSVData& offer : DataBasePlus::GetDicInt<chargeCSVData>()) {
        if (offer.award_num != ask.count()) continue;
        if (!MayPay(player.Of<Recharges>(), offer.charge_num)) throw Refused(TooMuchForAMinor);
        Credit(player, offer);
        GCRechargeBuf answer;
        answer.set_count(offer.award_num);
        return replies.Add(answer);
    }
    throw Refused(ITEM_NOT_EXIST_LANG_TYPE);
}

void BeginDay(Player& player, const NewDay&, Replies&) {
    using namespace std::chrono;
    const year_month_day today(sys_days(days(player.world.Today())));
    const int month = (today.year() / today.month() - year(1970) / 1).count();
    Recharges& recharges = player.Of<Recharges>();
    if (std::exchange(recharges.month, month) != month) recharges.paidThisMonth = 0;
}

const Feature s_recharge{Tell, Pay, BeginDay};
}

void Credit(Player& player, const chargeCSVData& offer) {
    player.Of<Recharges>().paidThisMonth += offer.charge_num;
    player.Gain(Diamonds, offer.award_num);
}
}
