#include "bench/Figure.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ScenodeManager.h"
#include "client/data/DataManager.h"
#include "client/events/GlobalEvent.h"
#include "client/events/MemoryEvent.h"
#include "client/ui/Screen.h"
#include "engine/device/Heap.h"
#include "engine/object/Engine.h"
#include "tests/client/ContentAssets.h"

// How long a player waits when a window opens: a bag full of goods, with pictures that are in memory already.

class BenchWindow : public ScreenWindow<BenchWindow, class BenchCtrl> {};

namespace {
std::string TemplateOf(int number) {
    std::string yaml =
        Str("window: { class: BenchWindow }\nbg:\nroot:\n  title_txt: { use: panel_title, text: ", number,
            " }\n  close_btn: { use: close_button }\n");
    for (int i = 0; i < 60; ++i)
        yaml += Str("  item_", i, "_btn: { use: item_cell, sprite: item_frame_4, icon_img: { sprite: icon_coin }, ",
                    "num_txt: { text: \"", i, "\" } }\n");
    return yaml;
}

struct Root : UIBaseRoot {
    Ref<Text> title_txt;
    Ref<Button> close_btn, item_0_btn, item_59_btn;
};
DESCRIBE(Root, title_txt, close_btn, item_0_btn, item_59_btn)
struct Model : UIBaseModel {};
struct View : UIBaseView<UIBaseBG, Root, BenchCtrl, Model> {};
}

class BenchCtrl : public ScreenCtrl<Model, View> {};
SCREEN(BenchWindow)

int main() {
    UseLargePages();
    constexpr int Count = 7;
    MemorySource::Files templates;
    for (int i = 0; i <= Count; ++i) templates[Str("windows/Bag", i, ".yaml")] = TemplateOf(i);
    const ContentAssets assets(templates);
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    UIManager::OpenUIWindow("Bag0"); // its pictures stay in memory

    int number = 0;
    const double first = Milliseconds([&] { UIManager::OpenUIWindow(Str("Bag", ++number)); }, Count);
    Report("opening a window for the first time", first, 10, "ms");
    UIManager::CloseAllUI();
    const double again = Milliseconds(
        [] {
            UIManager::OpenUIWindow("Bag0");
            UIManager::CloseUIWindow("Bag0");
        },
        51);
    Report("opening and closing it again", again, 1, "ms");

    const auto openShop = [] { UIManager::OpenUIWindow("ShopWindow"); };
    openShop();
    const double shopFirst = Milliseconds(openShop, Count, [] {
        UIManager::DestroyUI(UIManager::GetUI("ShopWindow"));
        ScenodeManager::CleanPool();
        DataManager::CleanCache();
        GlobalEvent::DispatchEvent(MemoryEvent::FreeHeapMemory);
    });
    Report("opening a list of ten thousand", shopFirst, 10, "ms");
    const double shopAgain = Milliseconds(
        [&] {
            UIManager::CloseUIWindow("ShopWindow", false);
            openShop();
        },
        51);
    Report("closing and opening that again", shopAgain, 1, "ms");
    Engine::Reset();
    return s_figuresOver > 0;
}
