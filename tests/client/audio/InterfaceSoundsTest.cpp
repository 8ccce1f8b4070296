#include "client/audio/AudioPlayManager.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "tests/client/ui/CanvasTest.h"
#include "tests/engine/sound/Tone.h"

namespace {
class InterfaceSoundsTest : public CanvasTest {
protected:
    InterfaceSoundsTest()
        : CanvasTest({{"sound/knock.wav", ToneFile(0.1f)}, {"sound/lid.wav", ToneFile(0.1f)}, {"windows/hall.yaml", R"(
fill: true
children:
  - { name: door, kind: button, with: { AudioButtonClickComponent: { audioName: knock } }, sprite: "", at: [-300, 0], size: [80, 80] }
  - { name: lamp, kind: toggle, with: { AudioButtonClickComponent: { audioName: lid } }, sprite: "", size: [80, 80] }
  - { name: prize, active: false, with: { AudioAppearComponent: { audioName: knock } } }
)"}}) {
        AudioPlayManager::OnSFXStopCallBack.Add(
            [this](const std::string& name, const std::string&) { m_heard += name + ' '; });
    }
    std::string HeardAfterTap(Vec2 at) {
        m_heard.clear();
        Tap(at);
        for (int i = 0; i < 5; ++i) Engine::Step(0.1f);
        return m_heard;
    }
    std::string m_heard;
};
}

TEST_F(InterfaceSoundsTest, AControlSoundsWhoeverListensAndEvenWhenItGoes) {
    Scenode& hall = ResourceManager::Load<Template>("hall")->Create(m_canvas->Node());
    Button& door = *hall.Find("door")->Get<Button>();
    door.AddListenerOne([&door] { door.Node().SetActive(false); });
    EXPECT_EQ(HeardAfterTap({-300, 0}), "knock ");
    EXPECT_EQ(HeardAfterTap({0, 0}), "lid ");
    EXPECT_EQ(HeardAfterTap({0, 0}), "lid ");
    hall.Find("lamp")->Get<Control>()->SetInteractable(false);
    EXPECT_EQ(HeardAfterTap({0, 0}), "");
}

TEST_F(InterfaceSoundsTest, WhatAppearsSoundsOnceItIsSeen) {
    Scenode& prize = *ResourceManager::Load<Template>("hall")->Create(m_canvas->Node()).Find("prize");
    const auto heard = [this] { return HeardAfterTap({500, 500}); };
    EXPECT_EQ(heard(), "");
    prize.SetActive(true);
    prize.SetActive(false);
    EXPECT_EQ(heard(), "");
    prize.SetActive(true);
    EXPECT_EQ(heard(), "knock ");
    EXPECT_EQ(heard(), "");
}
