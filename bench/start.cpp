#include "bench/Figure.h"
#include "engine/assets/Assets.h"
#include "engine/device/Heap.h"
#include "engine/object/Engine.h"
#include "engine/render/Display.h"
#include "engine/render/Window.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include <SDL_hints.h>
#include <malloc.h>

// From the start of a program to its first drawn frame, with everything that belongs to it: libraries, window, content,
// pictures. And what a window costs in which nothing happens.

namespace {
constexpr std::string_view Screen = R"(
fill: true
back_img: { sprite: main_far, size: [2040, 911] }
middle_img: { sprite: main_middle, size: [2040, 1113] }
near_img: { sprite: main_near, size: [2040, 1160] }
panel_img: { sprite: panel, size: [900, 600] }
)";

void ShowFirstFrame() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Window::Open("start", 1280, 720);
    Template::Parse(Screen, "start.yaml")->Create(Canvas::Create("UI").Node());
    Engine::Step(0.01f);
    Display::Shoot(); // so that it has really been drawn
}
}

int main(int count, char** arguments) {
    UseLargePages();
    if (count > 1) { // the program that is being started
        ShowFirstFrame();
        std::puts("shown");
        std::fflush(stdout);
        std::_Exit(0);
    }
    Report("from the start to the first frame", Milliseconds([&] {
               FILE* program = popen(Str(arguments[0], " once").c_str(), "r");
               char line[8]{};
               if (!program || !std::fgets(line, sizeof line, program)) throw std::runtime_error("it did not start");
               pclose(program);
           }),
           300, "ms");

    ShowFirstFrame();
    for (int i = 0; i < 3; ++i) Engine::Step(0.01f); // whatever settles after the first frame
    const int64_t shown = Display::FramesShown();
    Report("an idle frame", Milliseconds([] { Engine::Step(0.01f); }, 1001), 0.05, "ms");
    Report("frames drawn while idle", static_cast<double>(Display::FramesShown() - shown), 0, "frames");

    const size_t before = mallinfo2().uordblks;
    Template::Parse("{ use: picture, sprite: story_sea }", "picture.yaml")->Create(Canvas::Create("UI").Node());
    Engine::Step(0.01f);
    Display::Shoot();
    const auto taken = static_cast<double>(mallinfo2().uordblks - before);
    Report("memory of a picture, by its pixels",
           taken / static_cast<double>(Assets::Load<Texture>("story_sea")->MemorySize()), 1.5, "times");
    Engine::Reset();
    Window::Close();
    return s_figuresOver > 0;
}
