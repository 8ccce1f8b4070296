#include "engine/scene/Camera.h"
#include "game/battle/BattleScene.h"
#include "game/battle/Battlefield.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
class EffectsTest : public WindowTest {
protected:
    EffectsTest()
        : WindowTest(
              {{"tables/res_skill_effect_partical.csv",
                "Uid,Id,E_name,C_name,Desc,partical_type,start_pos,end_pos,start_scale,end_scale,delay_time,"
                "duration,res_path,ex_attributes_05,ex_attributes_06\n-\n-\n-\n"
                "1,1,puff,,,1,,,,,,,puff,,\n2,2,once,,,2,,,,,,,puff,,\n"},
               {"effects/puff.yaml", "kind: object\nwith: { ParticleSystem: { duration: 1, loop: false } }\n"}}) {}
};

TEST_F(EffectsTest, ParticleEffectsAreUsedAgain) {
    GameEffectManager effects;
    const Ref<GameEffect> first = effects.GetEffect(1);
    EXPECT_EQ(effects.GetEffect(1), first) << "it rests";
    effects.AddWorldEffect(1, {3, 4}, 2);
    EXPECT_EQ(first->Node().Position(), Vec3(3, 4));
    EXPECT_EQ(first->Node().LocalScale(), Vec3(2, 2, 2));
    EXPECT_NE(effects.GetEffect(1), first);
    Wait(1.1f);
    EXPECT_EQ(effects.GetEffect(1), first);

    Scenode& runner = Scenode::Create("runner");
    effects.AddEffect(1, runner);
    Wait(1.1f);
    runner.SetPosition({7, 0});
    Wait(0.1f);
    EXPECT_TRUE(first->Node().IsActive()) << "as long as there is somebody to follow";
    EXPECT_EQ(first->Node().Position(), Vec3(7, 0));
    runner.Destroy();
    Wait(0.1f);
    EXPECT_FALSE(first->Node().IsActive());

    EXPECT_FALSE(effects.GetEffect(2)) << "not of that kind";
    EXPECT_FALSE(effects.GetEffect(3));
}

TEST_F(EffectsTest, AShakenCameraSeesOnlyThePaintedGroundAndComesBack) {
    BattleScene::Enter();
    Engine::Step(0.1f);
    const Scenode& eye = Camera::Main()->Node();
    const Vec3 home = eye.Position();
    Battlefield field;
    for (int blow = 0; blow < 6; ++blow) field.Shake(2); // everybody is hit at once
    float farthest = 0;
    for (int frame = 0; frame < 10; ++frame) {
        Engine::Step(0.01f);
        farthest = std::max(farthest, (eye.Position() - home).Length());
    }
    EXPECT_GT(farthest, 0);
    EXPECT_LT(farthest, 0.2f);
    Wait(0.5f);
    EXPECT_LT((eye.Position() - home).Length(), 1e-4f);
}
}
