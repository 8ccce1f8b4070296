#pragma once
#include "client/messaging/Login.h"
#include <functional>
#include <set>

struct guide_stepCSVData;
namespace proto {
class GCGuideStepBuf;
class GCGuideStepInitBuf;
}

/// Leads the player by the hand. What happens in the game (a trigger) starts a guide of the table "guide_condition", or
/// leads on in the running one; its steps stand in "guide_step", and GuideUIWindow shows them. The server keeps which
/// guides are over.
class GuideManager : public OfLogin<GuideManager> {
public:
    /// Triggers, and what a guide can ask for beside its own.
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
    /// A feature answers for the trigger that is its own: whether that holds for a number of the tables.
    static void AddCheck(int trigger, std::function<bool(int value)> check);
    /// What goes with the report that a guide has ended, from the feature that it was about.
    static void AddReport(int guide, std::function<std::string()> param);

    /// Off, nothing is explained to anybody.
    static inline bool EnableGuide = true;

    /// The player has done something. Windows say by their names which one it was.
    void CheckMainTiggerState(int trigger, std::string_view window = {});
    /// The player stands on the main screen. Who has no name yet is asked for it first.
    void Enter();
    /// Goes on where the player was.
    void CheckMainGudieState();

    bool IsGuiding() const { return m_step != 0; }
    /// At such a step levels, recruits and missions wait: the server does what is due when the guide ends. Once it has
    /// confirmed that, the player acts for himself again.
    bool IsKeyStep() const;
    /// While it speaks, heroes can't be dragged.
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
    void GoOnBy(int trigger, std::string_view window);
    void Begin(int guide, bool again);
    void GoOn();
    void End();
    void ShowStep() const;
    void WakeIn(float seconds);
    void Sleep();
    void Report();
    bool Holds(int trigger, std::string_view value, std::string_view window) const;
    bool HasAll(int guide) const;
    /// The most urgent of those that are not over; 0 for none.
    template<class Fits> int Choose(Fits fits) const;

    std::set<int> m_over;
    int m_guide = 0, m_step = 0;
    bool m_hasEntered = false, m_isListed = false; // the server has told which are over
    bool m_isAwake = false, m_isAgain = false, m_isNameless = false, m_isReported = false;
};
