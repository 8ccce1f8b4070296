#include "bench/Figure.h"
#include "client/assets/ResourceManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/ui/UIManager.h"
#include "engine/device/Heap.h"
#include "engine/object/Engine.h"
#include "engine/ui/ScrollView.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tests/client/ContentAssets.h"

// How long a player with two thousand heroes waits for the screens that list them.

namespace {
constexpr int Heroes = 2000;

void Gain() {
    proto::GCHeroListBuf list;
    for (int i = 0; i < Heroes; ++i) {
        proto::HeroInfo& hero = *list.add_heroinfolist();
        hero.set_uuid(i + 1);
        hero.set_templateid(i % 16 * 100 + 104);
        hero.set_level(i * 7919 % 100);
    }
    CharacterManager::Instance().InitData(list);
}

void Measure(const std::string& window, const std::string& list) {
    const auto open = [&] { UIManager::OpenUIWindow(window); };
    open();
    Report(window + ", closing and opening again",
           Milliseconds(
               [&] {
                   UIManager::CloseUIWindow(window, false);
                   open();
               },
               51),
           10, "ms");
    Report(window + ", sorting anew", Milliseconds([] { EventFactoryClass::Broadcast(OP_RECIEW_CARD_DATA); }, 51), 8,
           "ms");
    const auto view = UIManager::GetUI(window)->Node().Find("root/safe_nilc/" + list)->Get<ScrollView>();
    float part = 0;
    Report(window + ", a frame of scrolling",
           Milliseconds(
               [&] {
                   part += 0.003f; // a row at least
                   view->SetPosition({part, 1 - part});
                   Engine::Step(1 / 60.0f);
               },
               301),
           2, "ms");
    UIManager::CloseUIWindow(window, false);
}
}

int main() {
    UseLargePages();
    const ContentAssets assets;
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    Gain();
    Measure("CardListWindow", "horizontal_list_Panel/horizontal_scrv");
    Measure("CardBagWindow", "card_bag_scrv");
    Engine::Reset();
    return s_figuresOver > 0;
}
