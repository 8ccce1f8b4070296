#include "bench/Baseline.h"
#include "client/assets/ResourceManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/NetDataManage.h"
#include "client/ui/UIManager.h"
#include "engine/device/Heap.h"
#include "engine/object/Engine.h"
#include "engine/render/Window.h"
#include "engine/render/null/NullRenderer.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleEvents.h"
#include "game/battle/BattleScene.h"
#include "game/battle/WarWindow.h"
#include "game/devtools/FightScript.h"
#include "message/proto/mission_message_desc.pb.h"
#include <SDL_hints.h>
#include <malloc.h>
#include <numeric>

// A battle of six against six, with skills, numbers and lasting effects, compared with a baseline: the same quads,
// drawn from one prepared buffer. Then 200 battles in a row, after which the heap must be no larger than after the
// first ones.

namespace {
constexpr float FrameTime = 1 / 60.0f;
constexpr int FramesARound = 20;

const FightScript Fight{{704, 203, 1004, 104, 503, 1204},
                        {9001, 9003, 9005, 9002, 9006, 9007},
                        {"H3 1401 E0 -20 E1 -22 E2 -18 E3 -26 E4 -24 E5 -23 E0 b1 E1 b2 E2 b3 E3 b4 E4 b5 E5 b6",
                         "E1 90340 H0 -19 H1 -17 H2 -20 H0 b1 H1 b7 H2 b8", "H0 7401 E0 -26 E1 -24 E2 -31!",
                         "H4 5401 H0 18 H1 20 H2 16 H3 10 H4 10 H5 10", "E4 90620 H2 -12 E4 t6:-10",
                         "H1 2401 E0 -15 E0 -17 E0 -33!", "H5 12401 E1 -40 E1 -40 E1 -40!", "H2 10401 E0 -42! E1 -30"}};

void Start(const FightScript& script) {
    BattleScene::Enter();
    Engine::Step(FrameTime);
    ResourceManager::loadScenode("battle_shore")->Create(Scenode::FindActive("BattleMapRoot"));
    WarWindow::OpenWindow();
    NetDataManage::Add(script.Fight());
    EventFactoryClass::Broadcast(OP_BATTLE_DATA_COMPLETE);
}
bool IsFighting() { return static_cast<bool>(UIManager::GetUI<WarWindow>()); }

double PlayFrame() {
    return Milliseconds(
        [] {
            Engine::Step(FrameTime);
            Baseline::Wait();
        },
        1);
}

void MeasureFrames() {
    Window::Open("battle", 1280, 720);
    Start(Fight);
    // The figures' first frame is the formation's. It comes once their pictures are decoded.
    for (const int64_t shown = Display::FramesShown(); shown == Display::FramesShown();) Engine::Step(FrameTime);
    std::vector<double> frames, ours, least;
    while (IsFighting()) {
        double sum = 0;
        for (int i = 0; i < FramesARound && IsFighting(); ++i) sum += frames.emplace_back(PlayFrame());
        if (!IsFighting()) break;
        const Baseline baseline;
        ours.push_back(sum / FramesARound);
        least.push_back(Milliseconds(
                            [&] {
                                for (int i = 0; i < FramesARound; ++i) {
                                    baseline.Draw();
                                    Baseline::Wait();
                                }
                            },
                            1) /
                        FramesARound);
    }
    const double all = std::reduce(ours.begin(), ours.end()), baseline = std::reduce(least.begin(), least.end());
    std::ranges::sort(frames);
    std::fprintf(stderr, "a battle: %.2f ms a frame, the baseline %.2f ms\n", all / ours.size(),
                 baseline / least.size());
    Report("a frame of a battle, by the baseline", all / baseline, 1.3, "times");
    Report("99 of 100 frames of a battle", frames[frames.size() * 99 / 100], 16, "ms");
    Engine::Reset();
    Window::Close();
}

void MeasureMemory() {
    Display::Use(std::make_unique<NullRenderer>());
    Camera::SetScreenSize({1280, 720});
    const FightScript quick{Fight.heroes, Fight.enemies, {Fight.turns[0], Fight.turns[1], Fight.turns[5]}};
    size_t before = 0;
    for (int battle = 1; battle <= 200; ++battle) {
        Start(quick);
        while (IsFighting()) Engine::Step(0.1f);
        UIManager::CloseAllUI();
        Engine::Step(0.1f);
        if (battle == 20) before = mallinfo2().uordblks;
    }
    const double grown = static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
    Report("the heap, from the 20th battle to the 200th", grown / 1024, 64, "KB");
    Engine::Reset();
}
}

int main() {
    UseLargePages();
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    MeasureMemory();
    MeasureFrames();
    return s_figuresOver > 0;
}
