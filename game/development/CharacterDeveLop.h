#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroMap.h"

enum class CardDevelopTab {
    OP_CARDDEVELOP_TAB_UPGRADE,
    OP_CARDDEVELOP_TAB_CRYSTAL,
    OP_CARDDEVELOP_TAB_RESET,
    OP_CARDDEVELOP_TAB_DISENCHANT
};

/// How a card of the development screen looks.
struct CardItemState {
    bool Lock1 = false;    // no material for the chosen main card
    bool Ok = false;       // chosen, for whatever the tab is there for
    bool RedPoint = false; // it can rise
};

/// The cards that the development screen shows: which ones, in which order, and how. `QualityUp`, `HeroReset`,
/// `Disenchant` and `SharedCrystal` hold what its tabs do with them.
class CharacterDeveLop : public OfLogin<CharacterDeveLop> {
public:
    CardDevelopTab ShowUIType = CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE;
    int ShowCampType = 0; // 0 for all

    /// Gathers the cards anew, and says so with OP_CARD_CHANGE_CAMP.
    void FreshData();
    const HeroMap& GetShowDic() const { return m_showDic; }
    /// Of a card that the tab doesn't show, a state that is forgotten.
    CardItemState& StateOf(int64_t uuid);
    /// Forgets every choice.
    void ResetCartItemData();
    /// Whether a shown card of that template can rise now.
    bool IsCanUpgrade(int templateID);
    /// When all camps were last looked through.
    bool CanAnybodyRise() const { return m_canAnybodyRise; }

private:
    HeroMap m_showDic;
    std::unordered_map<int64_t, CardItemState> m_ItemStates;
    CardItemState m_nobody;
    bool m_canAnybodyRise = false;
};
inline CharacterDeveLop& Cards() { return CharacterDeveLop::Instance(); }
