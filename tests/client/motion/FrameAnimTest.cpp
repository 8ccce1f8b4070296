#include "client/motion/FrameAnim.h"
#include "client/events/GlobalEvent.h"
#include "client/motion/RenderManager.h"
#include "tests/client/ClientTest.h"

using FrameAnimTest = ClientTest;

TEST_F(FrameAnimTest, RestsAfterEachRound) {
    Scenode& node = Scenode::Create("eye");
    node.Add<UIRect>();
    Image& image = node.Add<Image>();
    FrameAnim::Sprites sprites(3);
    for (auto& sprite : sprites) sprite = std::make_shared<Sprite>();

    FrameAnim anim;
    anim.Init(image, sprites, 2);
    std::string shown;
    for (int step = 1; step <= 15; ++step) {
        image.SetPicture(nullptr);
        Engine::Step(0.125f);
        anim.Run();
        const auto found = std::ranges::find(sprites, image.Picture());
        shown += found == sprites.end() ? '.' : static_cast<char>('0' + (found - sprites.begin()));
    }
    EXPECT_EQ(shown, "..0..1..20.1..2");
    sprites.resize(1);
    for (int step = 0; step < 10; ++step) {
        Engine::Step(0.125f);
        anim.Run(sprites); // fewer than it has shown
    }
    EXPECT_EQ(image.Picture(), sprites[0]);

    anim.Init(image, {}, 0, 0);
    Engine::Step(0.125f);
    anim.Run();
    EXPECT_EQ(image.Tint().a, 0);
}

TEST_F(FrameAnimTest, LevelOfDetailStaysInItsBounds) {
    int told = 0;
    GlobalEvent::AddEvent(RenderEventEnum::UpdateLOD, [&] { ++told; });
    for (const auto& [wanted, level] : {std::pair{7, 3}, {-2, 0}, {0, 0}}) {
        RenderManager::SetLOD(wanted);
        EXPECT_EQ(RenderManager::LOD(), level);
    }
    EXPECT_EQ(told, 3);
}
