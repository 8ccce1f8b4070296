#include "practice/heroes/Recruit.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/goods/Gift.h"
#include "practice/heroes/Heroes.h"
#include "tables/draw_group.h"

using namespace proto;

namespace practice {
namespace {
struct Floor { // what many draws bring
    int every;
    Gift reward;
};
DESCRIBE(Floor, every, reward)
struct Pool {
    std::map<std::string, int> chances; // of a hundred, by colour
    std::map<std::string, std::vector<int>> heroes;
    Floor floor;
};
DESCRIBE(Pool, chances, heroes, floor)

struct Draws {
    std::map<int, int> sinceReward; // by pool
};
DESCRIBE(Draws, sinceReward)

const std::map<int, Pool>& Pools() { return Data<std::map<int, Pool>>("people", "recruit"); }
const Pool& FindPool(int id) {
    const auto pool = Pools().find(id);
    if (pool == Pools().end()) throw Refused(CAN_NOT_HIRE_HERO_LANG_TYPE);
    return pool->second;
}

int Draw(World& world, const Pool& pool) {
    int dice = world.Roll(100);
    for (const auto& [colour, chance] : pool.chances) {
        if (dice < chance) return world.Pick(pool.heroes.at(colour));
        dice -= chance;
    }
    return world.Pick(pool.heroes.begin()->second);
}

void ListPools(Player&, GCRecruitPoolListBuf& list) {
    for (const auto& [id, pool] : Pools()) list.add_recruitpoollist()->set_recruittype(id);
}

void Open(Player& player, const CGOpenRecruitBuf& ask, Replies& replies) {
    const int id = ask.recruittype() ? ask.recruittype() : Pools().begin()->first;
    const Pool& pool = FindPool(id);
    GCOpenRecruitBuf answer;
    answer.set_recruittype(id);
    *answer.mutable_rewardinfo() = Show(pool.floor.reward);
    answer.set_curprogress(std::min(player.Of<Draws>().sinceReward[id], pool.floor.every));
    answer.set_maxprogress(pool.floor.every);
    replies.Add(answer);
}

void Buy(Player& player, const CGRecruitBuf& ask, Replies& replies) {
    const auto* price = DataBasePlus::GetDicInt<draw_groupCSVData>().Find(ask.recruittype());
    if (!price || (ask.count() != 1 && ask.count() != 10)) throw Refused(CAN_NOT_HIRE_HERO_LANG_TYPE);
    player.Pay(Diamonds, ask.count() == 1 ? price->once_token_value : price->n_token_value);
    Recruit(player, ask.recruittype(), ask.count(), replies);
}

void TakeFloorReward(Player& player, const CGDrawFloorRewardBuf& ask, Replies& replies) {
    const Pool& pool = FindPool(ask.recruittype());
    int& draws = player.Of<Draws>().sinceReward[ask.recruittype()];
    if (draws < pool.floor.every) throw Refused(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
    draws -= pool.floor.every;
    Give(player, pool.floor.reward, replies);
    GCDrawFloorRewardBuf answer;
    answer.set_rewardstatus(REWARD_GETED);
    replies.Add(answer);
}

const Feature s_recruit{ListPools, Open, Buy, TakeFloorReward};
}

void RecruitThese(Player& player, int pool, const std::vector<int>& heroes, Replies& replies) {
    GCRecruitInfoBuf answer;
    answer.mutable_recruitinfo()->set_recruittype(pool);
    for (const int hero : heroes) {
        AddHero(player, hero, HERO_HIRE, replies);
        answer.mutable_recruitinfo()->add_recruititemlist()->set_herotempid(hero);
    }
    replies.Add(answer);
    player.Of<Draws>().sinceReward[pool] += static_cast<int>(heroes.size());
    Announce(player, Recruited{static_cast<int>(heroes.size())}, replies);
}

void Recruit(Player& player, int pool, int count, Replies& replies) {
    std::vector<int> heroes;
    for (int i = 0; i < count; ++i) heroes.push_back(Draw(player.world, FindPool(pool)));
    RecruitThese(player, pool, heroes, replies);
}
}
