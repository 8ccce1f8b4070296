#pragma once
#include "client/messaging/Login.h"
#include <functional>
#include <set>

struct guide_stepCSVData;
namespace proto {
class GCGuideStepBuf;
class GCGuideStepInitBuf;
}

/// Runs the tutorial. What happens in the game (a trigger) starts a guide of the table "guide_condition", or leads to
/// the next step of the running one. The steps are in "guide_step", and GuideUIWindow shows them. The server keeps
/// which guides are over.
class GuideManager : public OfLogin<GuideManager> {
public:
    /// What can start a guide or lead on in it, and what can be a condition for that.
    enum Trigger {
        WindowOpened = 1,
        WindowClosed = 2,
        MissionReached = 3,
        CurrencyOwned = 4,
        GuideOver = 5,
        HeroPlaced = 6,
        HeroMoved = 7,
        HeroOwned = 8,
        HeroOwnedToo = 9,
        HeroCanRise = 12,
        EndReported = 14,
        CardChosen = 15,
        ScreenChanged = 16,
        LevelReached = 18
    };
    /// Each feature adds the check for its own trigger: whether it holds for a number of the tables.
    static void AddCheck(int trigger, std::function<bool(int value)> check);
    /// Each feature adds what the server needs to know when a guide about it has ended.
    static void AddReport(int guide, std::function<std::string()> param);

    /// False turns the tutorial off.
    static inline bool EnableGuide = true;

    /// To be called when a trigger has happened; for a window's, with its name.
    void CheckMainTiggerState(int trigger, std::string_view window = {});
    /// The player has come to the main screen.
    void Enter();
    /// Begins, or goes on where the player was, once he is in, has a name, and the server has told what he knows.
    void CheckMainGudieState();

    bool IsGuiding() const { return m_step != 0; }
    /// At a key step, features don't ask the server for a level, recruits or a mission: the server does it by itself
    /// when it hears that the guide has ended. False once the server has confirmed that.
    bool IsKeyStep() const;
    /// Whether the present step keeps the player from dragging heroes.
    bool IsCantUseInput() const;
    /// The hero to whom the running guide of that number leads, so that lists begin with it; 0 for any other.
    int HeroOf(int guide) const;
    const guide_stepCSVData* Step() const;
    /// The player has pressed what a key step points at.
    void SendKeyStep();

    void Take(const proto::GCGuideStepInitBuf& guides);
    void Take(const proto::GCGuideStepBuf& answer);
    /// The link is back: what was reported may have been lost.
    void Return();

private:
    /// Asks the server for the guide that starts with what has happened.
    void StartBy(int trigger, std::string_view window);
    /// Goes on in the running guide, if what has happened is what it waits for.
    bool GoOnBy(int trigger, std::string_view window);
    void Begin(int guide, bool again);
    void GoOn();
    void End();
    void ShowStep() const;
    void Report();
    bool Holds(int trigger, std::string_view value, std::string_view window) const;
    bool HasAll(int guide) const;
    /// The most urgent of those that are not over; 0 for none.
    template<class Fits> int Choose(Fits fits) const;

    std::set<int> m_over;
    int m_guide = 0, m_step = 0;
    bool m_hasEntered = false, m_isActive = false, m_isRepeat = false, m_isReported = false;
};
