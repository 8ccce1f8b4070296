#pragma once
#include "client/messaging/Login.h"
#include <memory>
#include <optional>
#include <vector>

namespace proto {
class GCOpenRecruitBuf;
class GCRecruitInfoBuf;
class GCRecruitPoolListBuf;
class RewardInfo;
}

/// Recruiting as the server last told it: the pool, the reward after many draws, and the heroes of the last draw.
class DrawCardManager : public OfLogin<DrawCardManager> {
public:
    static constexpr int One = 1, Ten = 10;

    /// One colour of heroes in a pool, and how often it comes.
    struct PoolColour {
        std::string name, probability;
        std::vector<int> heroes; // rows of the table character
    };
    std::vector<PoolColour> PoolColours() const;
    std::string PoolName() const;

    int Price(int count) const; // in diamonds
    int CurProgress() const { return std::min(m_curProgress, m_maxProgress); }
    int MaxProgress() const { return m_maxProgress; }
    bool IsChestFull() const { return m_maxProgress > 0 && m_curProgress >= m_maxProgress; }
    int Count() const { return m_count; }

    /// In draw order. `SortedCards` begins with the best.
    const std::vector<int>& ShowCardList() const { return m_drawn; }
    std::vector<int> SortedCards() const;
    /// How many of the drawn heroes' stars the next shake lights; none when all are lit.
    std::optional<int> NextStars();

    /// Asks for the pool's state.
    void SendOpenRecruitMsg() const;
    enum Check { CanDraw, LacksDiamonds, LacksPlaces };
    /// Says with OP_DRAWCARD_CHECKMONEY_RETURN whether so many can be drawn. Does nothing while the heroes of an
    /// earlier draw are still to come.
    void CheckMoney(int count);
    void SendRecruitMsg();
    void SendDrawFloorRewardMsg() const;

    void Take(const proto::GCRecruitPoolListBuf& list);
    void Take(const proto::GCOpenRecruitBuf& pool);
    void Take(const proto::GCRecruitInfoBuf& drawn);
    /// What the chest holds; null until a pool has come.
    const proto::RewardInfo* FloorReward() const { return m_reward.get(); }

private:
    std::optional<int> m_firstPool; // of the login's first list; later lists choose it again
    std::vector<int> m_drawn;
    std::vector<int> m_pattern; // stars for each shake
    size_t m_shakes = 0;
    int m_type = 0, m_curProgress = 0, m_maxProgress = 0, m_count = One;
    std::shared_ptr<const proto::RewardInfo> m_reward;
};
inline DrawCardManager& Recruiting() { return DrawCardManager::Instance(); }
