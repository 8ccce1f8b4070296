#include "game/recruit/DrawCardManager.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/replay/RandomService.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "game/heroes/CharacterManager.h"
#include "game/player/AttributeManager.h"
#include "game/recruit/RecruitEvents.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tables/character.h"
#include "tables/client_draw_possibiliy.h"
#include "tables/draw_card_star.h"
#include "tables/draw_group.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCRecruitPoolListBuf>(&DrawCardManager::Take);
    On<GCOpenRecruitBuf>(&DrawCardManager::Take);
    On<GCRecruitInfoBuf>(&DrawCardManager::Take);
    On<GCDrawFloorRewardBuf>([](const GCDrawFloorRewardBuf& answer) {
        if (answer.rewardstatus() != REWARD_GETED) return;
        if (const RewardInfo* reward = Recruiting().FloorReward()) GetItemWindow::OpenWindow(*reward);
        Recruiting().SendOpenRecruitMsg();
    });
}};

template<class Ask> Ask AskFor(int pool) {
    Ask ask;
    ask.set_timestamp(2);
    ask.set_recruittype(pool);
    return ask;
}
int QualityOf(int hero) {
    const auto row = IconFeatures::GetHeroData(hero);
    return row ? static_cast<int>(row->qualityId) : 0;
}
std::vector<int> KnownOf(std::string_view ids) {
    std::vector<int> heroes;
    for (const std::string_view id : StringPlus::SplitDelimiter('|', ids))
        if (const int hero = ParseNumber<int>(id).value_or(0); IconFeatures::GetHeroData(hero)) heroes.push_back(hero);
    return heroes;
}
}

std::string DrawCardManager::PoolName() const {
    const auto pool = DataBasePlus::GetDicInt<draw_groupCSVData>().Find(m_type);
    return pool ? pool->C_name : "";
}

std::vector<DrawCardManager::PoolColour> DrawCardManager::PoolColours() const {
    const auto pool = DataBasePlus::GetDicInt<client_draw_possibiliyCSVData>().Find(m_type);
    if (!pool) return {};
    const auto show = [](const char* name, int odds, std::string_view heroes) {
        return PoolColour{LanguageManage::Translate(name), Fill(LanguageManage::Translate("概率：{0}"), odds),
                          KnownOf(heroes)};
    };
    return {show("橙卡", pool->ssr_pos, pool->ssr_list), show("蓝卡", pool->r_pos, pool->r_list),
            show("绿卡", pool->n_pos, pool->n_list)};
}

int DrawCardManager::Price(int count) const {
    const auto pool = DataBasePlus::GetDicInt<draw_groupCSVData>().Find(m_type);
    return pool ? static_cast<int>(count == One ? pool->once_token_value : pool->n_token_value) : 0;
}

std::vector<int> DrawCardManager::SortedCards() const {
    std::vector<int> cards = m_drawn;
    std::ranges::stable_sort(cards, std::ranges::greater(), QualityOf);
    return cards;
}

std::optional<int> DrawCardManager::NextStars() {
    if (m_shakes >= m_pattern.size()) return {};
    return m_pattern[m_shakes++];
}

void DrawCardManager::SendOpenRecruitMsg() const { NetworkManager::Send(AskFor<CGOpenRecruitBuf>(m_type)); }

void DrawCardManager::CheckMoney(int count) {
    if (!DataBasePlus::GetDicInt<draw_groupCSVData>().Find(m_type) || Requests::IsDue<CGRecruitBuf>()) return;
    m_count = count;
    const int heroes = static_cast<int>(CharacterManager::GetCharacterList().size());
    const int places = AttributeManager::GetCardBackpackLmitNum(); // 0 where the server names no limit
    const Check check = places > 0 && heroes + count > places                         ? LacksPlaces
                        : Price(count) > AttributeManager::GetDiamond().GetCurrency() ? LacksDiamonds
                                                                                      : CanDraw;
    EventFactoryClass::Broadcast(OP_DRAWCARD_CHECKMONEY_RETURN, static_cast<int>(check));
}

void DrawCardManager::SendRecruitMsg() {
    auto ask = AskFor<CGRecruitBuf>(m_type);
    ask.set_count(m_count);
    ask.set_paytype(1);
    NetworkManager::Send(ask);
}

void DrawCardManager::SendDrawFloorRewardMsg() const { NetworkManager::Send(AskFor<CGDrawFloorRewardBuf>(m_type)); }

void DrawCardManager::Take(const GCRecruitPoolListBuf& list) {
    if (list.recruitpoollist().empty()) return Log::Error("GCRecruitPoolListBuf 数据为null");
    if (!m_firstPool) m_firstPool = list.recruitpoollist(0).recruittype();
    m_type = *m_firstPool;
}

void DrawCardManager::Take(const GCOpenRecruitBuf& pool) {
    m_type = pool.recruittype();
    m_reward = std::make_shared<RewardInfo>(pool.rewardinfo());
    m_curProgress = pool.curprogress();
    m_maxProgress = pool.maxprogress();
    EventFactoryClass::Broadcast(OP_DRAWCARD_FRESH_CARDPOOL);
}

void DrawCardManager::Take(const GCRecruitInfoBuf& drawn) {
    if (!drawn.has_recruitinfo()) return Log::Error("GCRecruitInfoBuf 数据为null");
    if (drawn.recruitinfo().recruittype()) m_type = drawn.recruitinfo().recruittype();
    m_drawn.clear();
    for (const RecruitItemInfo& item : drawn.recruitinfo().recruititemlist()) m_drawn.push_back(item.herotempid());
    const std::string ids = Joined(m_drawn, "|"), names = Joined(m_drawn, "|", IconFeatures::GetNameHero);
    Log::Info("BuryDrawCardID:", ids);
    Log::Info("BuryDrawCardName:", names);
    BuryManager::Send("game_event", "card_get",
                      {{"type", m_drawn.size() == 1 ? "pull" : "ten_pulls"}, {"id", ids}, {"name", names}});

    // The first two patterns are for a single star, the others for ten.
    const int pattern = m_drawn.size() == 1 ? RandomService::GetRandReal(1, 2) : RandomService::GetRandReal(3, 8);
    const auto row = DataBasePlus::GetDicInt<draw_card_starCSVData>().Find(pattern);
    m_pattern = row ? row->card_probability : std::vector<int>{static_cast<int>(m_drawn.size())};
    m_shakes = 0;
    EventFactoryClass::Broadcast(OP_DRAWCARD_RETRUN);
}
