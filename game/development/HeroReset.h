#pragma once
#include "client/messaging/Login.h"
#include <cstdint>

namespace proto {
class GCHeroBackLevelBuf;
class HeroInfo;
}

/// Takes a hero back to the first level, and gives back what the levels have cost.
class HeroReset : public OfLogin<HeroReset> {
public:
    int64_t ChooseResetCardID = 0;

    /// Chooses a hero in place of the one before, or lets go of it.
    void ChooseResetCard(int64_t uuid);
    static int GetResetCoin(const proto::HeroInfo& hero);
    static int GetResetExp(const proto::HeroInfo& hero);
    void CGResetCard() const;
    void GcResetCard(const proto::GCHeroBackLevelBuf& answer);
};
