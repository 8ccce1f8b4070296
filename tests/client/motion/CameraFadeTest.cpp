#include "client/motion/CameraFade.h"
#include "tests/client/ClientTest.h"

namespace {
class CameraFadeTest : public ClientTest {
protected:
    CallBack<> Mark(char mark) {
        return [this, mark] { calls += mark; };
    }
    void Run(int frames) {
        while (frames-- > 0) Engine::Step(0.125f);
    }
    std::string calls;
};
}

TEST_F(CameraFadeTest, GoesToBlackHoldsAndClears) {
    Clock::SetScale(0); // it runs on real seconds
    CameraFade::FadeInToOut(0.5f, 0.25f, 0.25f, Mark('i'), Mark('o'), 0.125f);
    Run(3);
    EXPECT_EQ(CameraFade::Alpha(), 0.5f);
    Run(2);
    EXPECT_EQ(CameraFade::Alpha(), 1);
    EXPECT_EQ(calls, "");
    Run(1);
    EXPECT_EQ(calls, "i");
    Run(3);
    EXPECT_EQ(CameraFade::Alpha(), 0.5f);
    Run(2);
    EXPECT_EQ(calls, "io");
    EXPECT_EQ(CameraFade::Alpha(), 0);
    EXPECT_TRUE(CameraFade::IsFading());
    Run(1);
    EXPECT_FALSE(CameraFade::IsFading());
}

TEST_F(CameraFadeTest, NextFadeGoesOnFromWhatIsOnTheScreen) {
    CameraFade::FadeOut(0.5f, Mark('o'), true);
    EXPECT_EQ(CameraFade::Alpha(), 1);
    Run(1);
    EXPECT_EQ(CameraFade::Alpha(), 0.75f);
    CameraFade::FadeIn(0.25f, Mark('i'), false, 5);
    EXPECT_EQ(calls, "o");
    Run(1);
    EXPECT_EQ(CameraFade::Alpha(), 1) << "without its delay";
}

TEST_F(CameraFadeTest, CallbacksOfReplacedFadesMayFadeAndFail) {
    CameraFade::FadeIn(1, [this] { CameraFade::FadeIn(0, Mark('a')); });
    CameraFade::FadeOut(0, Mark('b'));
    Run(2);
    EXPECT_EQ(calls, "ab") << "what the callback started comes first";

    CameraFade::FadeInToOut(
        1, 0, 0, [] { throw std::runtime_error("no"); }, Mark('c'), 0, true);
    Run(4);
    EXPECT_THROW(CameraFade::FadeIn(1), std::runtime_error);
    EXPECT_EQ(CameraFade::Alpha(), 0.5f);
    Run(1);
    EXPECT_EQ(calls, "abc");
    EXPECT_EQ(CameraFade::Alpha(), 0) << "the screen clears all the same";
}
