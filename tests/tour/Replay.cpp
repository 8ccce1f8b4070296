#include "client/replay/DevelopControls.h"
#include "client/replay/DevelopReplayManager.h"
#include "client/replay/RandomService.h"
#include "client/replay/ReplayFiles.h"
#include "client/scripts/LuaEntry.h"
#include "engine/device/Folders.h"
#include "engine/device/Launch.h"
#include "engine/object/Clock.h"
#include "engine/panels/Panels.h"
#include "engine/render/Display.h"
#include "practice/campaign/Campaign.h"
#include "tests/engine/panels/PanelScreen.h"
#include "tests/tour/Tour.h"

namespace {
/// What a visit comes to: what the game server keeps, but for times of day, and what the screen shows.
struct Outcome {
    std::map<std::string, std::string> kept; // by file and subject
    Picture screen;

    static Outcome Of(Visitor& i) {
        i.network.world.Save();
        Outcome outcome{.kept = {}, .screen = Display::Shoot()};
        const std::string folder = Folders::Persistent() + "/practice/";
        for (const std::string& file : Files::List(folder)) {
            const Value states = ParseJson(Files::Read(folder + file).value());
            for (const auto& [subject, state] : *states.As<Value::Map>()) {
                if (subject == "Logins" || subject == "Reports") continue; // of the device, to the account server
                std::istringstream lines(WriteJson(state, {.indent = 2}));
                for (std::string line; std::getline(lines, line);)
                    if (line.find("At\":") == line.npos) outcome.kept[file + " " + subject] += line + "\n";
            }
        }
        return outcome;
    }
};

/// Letters may lie elsewhere in their texture, which rounds their edges a little differently.
bool LooksLike(const Picture& one, const Picture& other) {
    return std::ranges::equal(one.pixels, other.pixels, [](int a, int b) { return std::abs(a - b) <= 3; });
}

void Prepare(practice::Player& me) { WinMissions(me, 10101); }

void WinABattle(Visitor& i) {
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(4);
    i.Press("WarWindow/Button_skip");
    i.See("War_winWindow/return_btn");
    i.Wait(2);
}

/// Developers' builds record, for the length of a test.
struct ForDevelopers {
    ForDevelopers() { Launch::SetOption("mode", "Developing"); }
    ~ForDevelopers() { Launch::SetOption("mode", std::nullopt); }
};
}

TOUR(ABattleIsPlayedTwice) {
    const ForDevelopers mode;
    i.Restart();
    DevelopControls::SetProfile(false);
    i.Enter(Prepare);
    WinABattle(i);
    const Outcome first = Outcome::Of(i);
    const double length = Clock::Time();
    const std::string name = ReplayFiles::GetRelpayFileNames().at(0);
    const std::string events = Files::Read(ReplayFiles::GetReplayEventFilePath(name)).value(),
                      randoms = Files::Read(ReplayFiles::GetReplayRandomFilePath(name)).value();

    Visitor again; // on a new device, and to a server where nothing has happened yet
    Files::Write(ReplayFiles::GetReplayEventFilePath(name), events);
    Files::Write(ReplayFiles::GetReplayRandomFilePath(name), randoms);
    DevelopReplayManager::SetQuickLunch(false);
    again.Restart();
    DevelopControls::SetProfile(false);
    again.Prepare(Prepare);
    again.Wait(1);
    again.Shoot("develop_menu");
    again.Touch(PanelScreen::Find("复盘模式").value());
    again.Step();
    again.Step();
    EXPECT_EQ(Clock::Time(), 0) << "the game waits for the menu";
    EXPECT_FALSE(LuaEntry::Exists()) << "an update may bring other scripts";
    again.Shoot("develop_replays");
    again.Touch(PanelScreen::Find(name).value());
    for (int patience = 1000; Clock::Time() < length && patience > 0; --patience) again.Step();
    EXPECT_EQ(DevelopReplayManager::InputsLeft(), 0u);
    EXPECT_EQ(RandomService::GetRandomListCount(), 0u);
    const Outcome second = Outcome::Of(again);
    EXPECT_EQ(first.kept, second.kept);
    EXPECT_TRUE(practice::HasWon(again.Me(), 10102));
    EXPECT_TRUE(LooksLike(first.screen, second.screen));

    const std::string shot = DevelopControls::GetScreenshotFileName();
    DevelopControls::SaveScreenShot(shot);
    EXPECT_TRUE(shot.ends_with(".jpg"));
    EXPECT_EQ(Picture::Decode(Files::Read(shot).value()).width, second.screen.width);
    DevelopControls::SetProfile(true);
    Panels::SetOpen("Replay Control Panel", true);
    again.Wait(1);
    Files::Write("build/tour/replayed.png", Display::Shoot().ToPng()); // no `Shoot`: it counts frames
}
