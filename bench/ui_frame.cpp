#include "bench/Baseline.h"
#include "engine/device/Heap.h"
#include "engine/object/Engine.h"
#include "engine/render/Window.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include <SDL_hints.h>

// A bag of many cells that scrolls while a text changes, compared with a baseline: the visible quads, drawn from one
// prepared buffer.

namespace {
constexpr int FramesARound = 40, Rounds = 10;

constexpr std::string_view Bag = R"(
fill: true
list:
  size: [1200, 1000]
  with: { Mask: , ScrollView: { content: content } }
  content: { anchors: [0, 1, 1, 1], pivot: [0.5, 1], size: [0, 100], with: { GridLayout: { cell: [150, 170], columns: 8 }, SizeFitter: { width: false } } }
)";
constexpr std::string_view Cell = R"(
size: [150, 170]
frame_img: { sprite: item_frame_3, size: [140, 160] }
icon_img: { sprite: icon_coin, size: [100, 100] }
badge_img: { sprite: badge_dot, size: [24, 24], at: [55, 65] }
count_txt: { text: "0", at: [30, -60], size: [70, 30] }
name_txt: { text: "coin", at: [0, 62], size: [100, 30] }
)";

class ScrollingBag {
public:
    explicit ScrollingBag(int cells) {
        Scenode& bag = Template::Parse(Bag, "bag.yaml")->Create(Canvas::Create("UI").Node());
        Scenode& content = bag.Get("list/content");
        m_content = UIRect::Of(content);
        const std::shared_ptr<Template> cell = Template::Parse(Cell, "cell.yaml");
        buildTime = Milliseconds(
            [&] {
                for (int i = 0; i < cells; ++i) {
                    Scenode& made = cell->Create(content);
                    made.Get("count_txt").Get<Text>()->SetText(Str(i));
                }
                Layout::RunNow(bag);
            },
            1);
        m_text = content.Child(cells > 20 ? 20 : 0).Get("count_txt").Get<Text>();
    }

    void Step() {
        const float end = m_content->Size().y - 1000;
        const Vec2 place = m_content->AnchoredPosition();
        if (place.y + m_way < 0 || place.y + m_way > end) m_way = -m_way;
        m_content->SetAnchoredPosition({place.x, place.y + m_way});
        m_text->SetText(Str(++m_frame));
        Engine::Step(1 / 60.0f);
    }

    double buildTime = 0;

private:
    Ref<UIRect> m_content;
    Ref<Text> m_text;
    float m_way = 7;
    int m_frame = 0;
};

double Median(std::vector<double> times) {
    std::ranges::sort(times);
    return (times[(times.size() - 1) / 2] + times[times.size() / 2]) / 2;
}

template<class Draw> double FrameTime(Draw&& draw) {
    return Milliseconds(
               [&] {
                   for (int i = 0; i < FramesARound; ++i) {
                       draw();
                       Baseline::Wait();
                   }
               },
               1) /
           FramesARound;
}
}

int main() {
    UseLargePages();
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Window::Open("ui_frame", 1280, 720);
    for (const int cells : {400, 4000, 40000}) {
        ScrollingBag bag(cells);
        if (cells == 4000) Report("building 4,000 cells", bag.buildTime, 60, "ms");
        bag.Step();
        const Baseline baseline;
        std::vector<double> ours, least;
        for (int i = 0; i < Rounds; ++i) {
            least.push_back(FrameTime([&] { baseline.Draw(); }));
            ours.push_back(FrameTime([&] { bag.Step(); }));
        }
        std::fprintf(stderr, "%d cells: %.2f ms a frame, the baseline %.2f ms\n", cells, Median(ours), Median(least));
        Report(Str("a frame of ", cells, " cells, by the baseline"), Median(ours) / Median(least), 1.25, "times");
        Engine::Reset();
    }
    Window::Close();
    return s_figuresOver > 0;
}
