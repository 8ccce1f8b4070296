#pragma once
#include "engine/object/Math.h"
#include "tests/engine/Scratch.h"
#include "tests/tour/PracticeNetwork.h"
#include <gtest/gtest.h>
#include <mutex>
#include <source_location>

// The tour plays the game as a finger would, from its cold start, against the practice server in the same process.
// Steps read like instructions to a player and stand in a file for each feature:
//
//     TOUR(AGuestTakesAnotherName) {
//         i.Press("MainLoginWindow/start_btn");
//         i.CantPress("Main01Window/MailEntry_btn_15", "covered by NameWindow");
//         i.Type("NameWindow/name_inputf", "青灯行者");
//         i.Press("NameWindow/confirm_btn");
//         i.See("Main01Window/player_name_txt", "青灯行者");
//         i.Shoot("main");                               // build/tour/main.png
//     }
//
// `i.Enter()` is the short way to the main screen. Whoever needs more than a new player has says so first:
//
//     TOUR(TheTowerOpensItsFirstFloor) {
//         i.Enter([](practice::Player& me) { WinMissions(me, 10108); });
//         i.Press("main02Window/TowerEntry_btn_13");
//
// A control is named by its window and its own name, at whatever depth. More names on the way tell twins apart, and so
// does a number, counted from 0 among those that show: "BagWindow/item_nilc[2]/use_btn".
//
// Each step waits until it can be done. After ten seconds of game time it gives up and says what stood in its way, and
// a picture of that lies in build/tour/. An error in the log that nobody expected fails the tour as well.
//
// `./tour` runs all of them, `./tour NAME…` those whose names begin so. `./tour --wander MINUTES [SEED]` needs no
// steps.
#define TOUR(name) TEST_F(Tour, name)

/// Somebody who plays, with the whole game and its server.
class Visitor {
    const Scratch m_folder;

public:
    using Here = std::source_location;

    /// Starts the game.
    Visitor();
    ~Visitor();
    Visitor(const Visitor&) = delete;
    Visitor& operator=(const Visitor&) = delete;

    /// Makes this device known as that of a guest who already has a name and needs no more guiding.
    void Prepare(const std::function<void(practice::Player&)>& prepare = {}, int guest = 1);
    /// From the login screen to the main screen, as that guest.
    void Enter(const std::function<void(practice::Player&)>& prepare = {}, Here here = Here::current());
    /// A new player's last step to the main screen: takes the name that the server offers.
    void TakeOfferedName(Here here = Here::current());
    /// From the main screen to the formation of the next mission.
    void GoToFormation();
    /// Sends the first three heroes of the formation's list to their places.
    void PlaceThreeHeroes();

    void Press(std::string_view control, Here here = Here::current());
    /// Lets go only after so many seconds.
    void Hold(std::string_view control, float seconds, Here here = Here::current());
    /// It can't be pressed now, for a reason with these words in it: "covered by NameWindow", "hidden".
    void CantPress(std::string_view control, std::string_view reason, Here here = Here::current());
    /// Replaces what stands in an input.
    void Type(std::string_view input, std::string_view text, Here here = Here::current());
    /// Takes hold in its middle, moves so far, in parts of the screen's height, and lets go.
    void Drag(std::string_view control, Vec2 way, Here here = Here::current());

    /// A window or a control shows, with that text when one is given.
    void See(std::string_view control, std::optional<std::string_view> text = {}, Here here = Here::current());
    void CantSee(std::string_view control, Here here = Here::current());
    /// The text that it shows now.
    std::string Read(std::string_view control, Here here = Here::current());
    /// Keeps a picture of the screen, once what enters has arrived. News of something else must leave it as it is.
    void Shoot(const std::string& name);

    /// Opens a window that no press can reach, by the name that scripts use.
    void Open(const std::string& window);
    void Wait(float seconds);
    /// Lets a frame pass, and paints it. Of those that pass with other steps only the last of a `Wait` is painted.
    void Step();
    /// A finger goes down on a pixel, moves so far and lifts.
    void Touch(Vec2 from, Vec2 way = {});
    /// Ends the game and starts it again.
    void Restart();
    /// The same guest comes in on another device, which makes the token of this one worthless: it is back at the login
    /// screen.
    void EnterElsewhere(Here here = Here::current());
    /// The next lines of the log with these words are no failures.
    void Expect(std::string words) { m_expected.push_back(std::move(words)); }

    // The other side. The player is there once the login is over.
    practice::Player& Me();
    PracticeNetwork network{m_folder / "practice"};

    /// What has stood in the log since the last call and nobody expected. What the game says in the frame in which a
    /// garbled message reaches it is explained by that.
    std::vector<std::string> TakeErrors();

private:
    void PassUnseen();
    /// Lets frames pass until nothing stands in the way any more.
    void Until(const std::function<std::string()>& obstacle, const std::string& wish, Here here);
    [[noreturn]] void Fail(const std::string& why, Here here);

    std::vector<std::string> m_expected, m_errors;
    std::mutex m_logLock;
    int m_subscription;
};

/// As if this player had won the missions of a chapter, up to this one.
void WinMissions(practice::Player& me, int mission);
/// As if this player had been through these guides, and no others.
void EndOnlyGuides(practice::Player& me, std::initializer_list<int> guides);

class Tour : public testing::Test {
protected:
    void TearDown() override;
    Visitor i;
};
