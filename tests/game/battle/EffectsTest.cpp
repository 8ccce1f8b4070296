#include "client/time/Timer.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Image.h"
#include "game/arena/CameraTool.h"
#include "game/arena/CardPulse.h"
#include "game/arena/LayerView.h"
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

TEST_F(EffectsTest, AShakenCameraComesBack) {
    BattleScene::Enter();
    Engine::Step(0.1f);
    const Scenode& eye = Camera::Main()->Node();
    const Vec3 home = eye.Position();
    Battlefield field;
    field.Shake(2);
    field.Shake(1);
    Wait(0.1f, 0.02f);
    EXPECT_NE(eye.Position(), home);
    Wait(0.5f);
    EXPECT_LT((eye.Position() - home).Length(), 1e-4f);
}

TEST_F(EffectsTest, WhatIsShakenByATimerEndsWhereItStood) {
    Timer::Init();
    const auto frames = [](int count) {
        while (count-- > 0) {
            Engine::Step(0.01f);
            ApplicationManager::s_OnApplicationUpdate();
        }
    };
    Scenode& node = Scenode::Create("shaken");
    const Vec3 home{5, 6, 7};
    node.SetPosition(home);
    CameraTool::shake(node, 2, 0.1f);
    frames(10);
    EXPECT_NE(node.Position(), home);
    EXPECT_LE((node.Position() - home).Length(), 2);
    CameraTool::shake(node, 2, 0.1f); // in the middle of it
    frames(30);
    EXPECT_EQ(node.Position(), home);
}

TEST_F(EffectsTest, ACardPulsesForASecond) {
    Scenode& card = Scenode::Create("card");
    Image& image = card.Add<Image>();
    image.SetKind(Image::Type::Filled);
    image.SetFillAmount(0.5f);
    CardPulse& pulse = card.Add<CardPulse>();
    pulse.CardsdAmoutChange();
    Wait(0.5f);
    EXPECT_NEAR(image.FillAmount(), 0.95f, 1e-3f);
    pulse.CardsdAmoutChange(); // which it is busy with
    Wait(1);
    EXPECT_NEAR(image.FillAmount(), 0.4f, 1e-3f);
}

TEST_F(EffectsTest, ThingsLieInTheirLayer) {
    LayerView layers;
    Scenode& thing = Scenode::Create("thing");
    EXPECT_FALSE(layers.ChangeObjLayer(LayerType::OP_TOP, thing));
    layers.Init(Scenode::Create("field"));
    EXPECT_TRUE(layers.ChangeObjLayer(LayerType::OP_WAR_FRONT_ROLE, thing));
    EXPECT_EQ(thing.Parent()->Name(), "FrontRole");
    EXPECT_FALSE(layers.ChangeObjLayer(LayerType{7}, thing));
}
}
