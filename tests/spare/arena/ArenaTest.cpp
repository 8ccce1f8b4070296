#include "client/time/Timer.h"
#include "engine/ui/Image.h"
#include "spare/arena/CameraTool.h"
#include "spare/arena/CardPulse.h"
#include "spare/arena/LayerView.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
using ArenaTest = WindowTest;

TEST_F(ArenaTest, WhatIsShakenByATimerEndsWhereItStood) {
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

TEST_F(ArenaTest, ACardPulsesForASecond) {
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

TEST_F(ArenaTest, ThingsLieInTheirLayer) {
    LayerView layers;
    Scenode& thing = Scenode::Create("thing");
    EXPECT_FALSE(layers.ChangeObjLayer(LayerType::OP_TOP, thing));
    layers.Init(Scenode::Create("field"));
    EXPECT_TRUE(layers.ChangeObjLayer(LayerType::OP_WAR_FRONT_ROLE, thing));
    EXPECT_EQ(thing.Parent()->Name(), "FrontRole");
    EXPECT_FALSE(layers.ChangeObjLayer(LayerType{7}, thing));
}
}
