#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroMap.h"

struct TimerEvent;
namespace proto {
class GCOpenSharedCrystalDlgBuf;
class GCUpdateSharedCrystalInfoBuf;
class SharedCrystalItemInfo;
}

/// A place in the shared crystal.
struct CrystalShareState {
    bool Lock1 = true; // not open yet
    int64_t CardID = 0;
    bool CountDown = false; // nobody may enter, until the server says otherwise
    Ref<TimerEvent> timer;  // none once the time is over
};

/// Lends the level of the player's best heroes to those who stand in it.
class SharedCrystal : public OfLogin<SharedCrystal> {
public:
    std::vector<int64_t> SigntchingCards; // the best, who can't stand in it themselves
    std::vector<CrystalShareState> shareItemState;
    int64_t ChooseShareBagID = 0; // who is to enter
    int ChooseShareIndex = 0;     // where

    int ShareCount() const;
    bool Holds(int64_t uuid) const;
    /// Whether it is the next place to buy.
    bool IsNext(int index) const;
    /// Who may enter.
    HeroMap CrystalBagItems() const;
    /// Chooses a hero or lets go of it. OP_CRYSTAL_CONFIRM_CHOOSE_CARD asks whether a second one of the kind is meant.
    void CheckCrystalBagHero(int64_t uuid);

    /// Its window opens on the answer, with OP_OPEN_CRYSTAL_PAENL.
    static void SendOpenCrystalPanel();
    void SendPutSharedCrystal() const;
    /// Wherever that hero stands by now.
    void SendRemoveSharedCrystal(int64_t uuid) const;
    static void SendBuySharedCrystalItem();
    void SendKillShareCD() const;

    void Take(const proto::GCOpenSharedCrystalDlgBuf& crystal);
    void Take(const proto::GCUpdateSharedCrystalInfoBuf& change);
    void CountPlaces();

private:
    /// False when there is no such place.
    bool FreshShareItemInfo(const proto::SharedCrystalItemInfo& item);

    bool m_isTold = false; // whether the server has sent the places
    int m_open = 0;        // how many of them are open
};
