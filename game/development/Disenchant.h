#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroMap.h"
#include <array>
#include <cstdint>
#include <vector>

namespace proto {
class GCHeroResolveBuf;
}

/// Gives low cards up for currencies, twelve at most at a time.
class Disenchant : public OfLogin<Disenchant> {
public:
    static constexpr size_t DisenchantCount = 12;

    std::vector<int64_t> DisenchantList; // as they were chosen
    /// The same cards by their places; 0 where there is none.
    std::array<int64_t, DisenchantCount> places{};

    /// Takes a card into the first free place, or out again.
    void ChooseDisenchantCard(int64_t uuid);
    /// Fills the free places.
    void FreshAutoDisenchantLIst();
    /// What the chosen cards bring: currencies with their amounts.
    std::vector<std::pair<int, int>> RewardData() const;
    void ForgetWhoIsGone();
    void Forget() {
        DisenchantList.clear();
        places = {};
    }

    void SendDisenchantCard();
    void GCDisenchantCard(const proto::GCHeroResolveBuf& answer);

private:
    /// Whom the server was asked to release. It may remove them before it answers.
    std::vector<HeroMap::Hero> m_leaving;
};
