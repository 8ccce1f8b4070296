#include "bench/Baseline.h"
#include "client/app/ApplicationManager.h"
#include "client/scripts/LuaEntry.h"
#include "client/ui/UIManager.h"
#include "engine/device/Heap.h"
#include "engine/device/Preferences.h"
#include "engine/object/Engine.h"
#include "engine/object/Log.h"
#include "engine/render/Window.h"
#include "game/accounts/PrivacyWindow.h"
#include "game/main/InterfaceJump.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Guide.h"
#include "tests/engine/Scratch.h"
#include "tests/tour/PracticeNetwork.h"
#include <SDL_hints.h>
#include <map>
#include <thread>

// The longest frame while a screen opens for the first time: its template is built, its pictures are decoded. It counts
// what the game's thread computes, not what it leaves to other threads and to the graphics card.

namespace {
constexpr float FrameTime = 1 / 60.0f;

/// The milliseconds that this thread has computed. Other programs on the machine don't count.
double Computed() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// Starts the game and plays it in real time, because pictures are decoded meanwhile.
class Player {
public:
    Player() {
        Preferences::SetInt(PrivacyWindow::Agreed, 1);
        Preferences::SetText("PLAYER_NAME", "1");
        practice::Player& me = m_network.world.Enter("guest 1");
        practice::LetTimePass(me);
        me.Of<practice::Profile>().isNamed = true;
        practice::EndGuides(me);
        for (int won = 10101; won <= 10110; ++won) me.Of<practice::Campaign>().won[won] = 1;
        m_network.Connect();
        ApplicationManager::Start();
        WaitFor("MainLoginWindow");
    }
    ~Player() { Engine::Reset(); }
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    /// Has a function of the scripts open a window, and returns the milliseconds of the longest frame.
    double Open(const std::string& window, const std::string& function) {
        const double start = Computed();
        LuaEntry::CallLuaFuntion(function, window);
        m_longest = Computed() - start;
        WaitFor(window);
        return m_longest;
    }
    void Leave(const std::string& window) {
        InterfaceJump::Leave(window);
        Wait(0.3f);
    }

private:
    void WaitFor(const std::string& window) {
        for (int frames = 0; !UIManager::GetUI(window); ++frames) {
            if (frames > 600) throw std::runtime_error(window + " doesn't open");
            Step();
        }
        Wait(0.5f); // for all that it shows
    }
    void Wait(float seconds) {
        for (float passed = 0; passed < seconds; passed += FrameTime) Step();
    }
    void Step() {
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(16);
        m_network.Step(FrameTime);
        const double start = Computed();
        Engine::Step(FrameTime);
        m_longest = std::max(m_longest, Computed() - start);
        Baseline::Wait();
        std::this_thread::sleep_until(end);
    }

    Scratch m_folder;
    PracticeNetwork m_network{m_folder / "practice"};
    double m_longest = 0;
};
}

int main() {
    UseLargePages();
    Log::SetPrinting(false);
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Window::Open("opening", 1280, 720);
    std::map<std::string, double> frames; // the least of several starts: what only one of them met is chance
    for (int start = 0; start < 4; ++start) {
        Player player;
        const auto measure = [&](const std::string& window, const std::string& function) {
            const double longest = player.Open(window, function);
            const auto known = frames.emplace(window, longest).first;
            known->second = std::min(known->second, longest);
        };
        measure("Main01Window", "OnGameStart");
        for (const char* window : {"BagWindow", "CardListWindow", "TaskWindow", "MailWindow", "FriendWindow",
                                   "ChatWindow", "CardDevelopWindow", "WorldMap2Window"}) {
            measure(window, "g_open_window");
            player.Leave(window);
        }
    }
    Window::Close();
    for (const auto& [window, longest] : frames) Report("longest frame while " + window + " opens", longest, 33, "ms");
    return s_figuresOver > 0;
}
