#include "game/login/LoadingWindow.h"
#include "engine/text/Text.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
class LoadingWindowTest : public WindowTest {
protected:
    static std::string Shown() {
        Engine::Step(0.01f);
        const auto window = UIManager::GetUI<LoadingWindow>();
        return window ? window->Get<Text>("loading_txt").GetText() : "closed";
    }
    static LoadingWindow::Progress Source(std::vector<float> steps) {
        return [steps, next = 0u]() mutable -> std::optional<float> {
            return next < steps.size() ? std::optional(steps[next++]) : std::nullopt;
        };
    }
};
}

TEST_F(LoadingWindowTest, TellsHowFarItIsAndOpensTheTargetAtTheEnd) {
    LoadingWindow::OpenWindow("MainLoginWindow", Source({0.5f, 1.3f}));
    EXPECT_EQ(Shown(), "正在載入 50%");
    EXPECT_EQ(Shown(), "正在載入 100%");
    EXPECT_FALSE(UIManager::GetUI("MainLoginWindow"));
    Engine::Step(0.11f);
    EXPECT_TRUE(UIManager::GetUI("MainLoginWindow"));
    EXPECT_EQ(Shown(), "closed");
}

TEST_F(LoadingWindowTest, StaysWhileMoreIsToComeAndTakesAnotherTarget) {
    LoadingWindow::OpenWindow("MainLoginWindow", Source({0.3f}));
    for (int i = 0; i < 100; ++i) EXPECT_EQ(Shown(), "正在載入 30%");
    LoadingWindow::OpenWindow("ServerSelectWindow", Source({0.1f, 1}));
    EXPECT_EQ(Shown(), "正在載入 10%");
    Shown();
    Engine::Step(0.11f);
    EXPECT_TRUE(UIManager::GetUI("ServerSelectWindow"));
    EXPECT_FALSE(UIManager::GetUI("MainLoginWindow"));
}

TEST_F(LoadingWindowTest, OnceClosedItOpensNothingMore) {
    for (const std::vector<float>& steps : {std::vector<float>{1}, {0.3f, 1}}) {
        LoadingWindow::OpenWindow("MainLoginWindow", Source(steps));
        EXPECT_NE(Shown(), "closed");
        LoadingWindow::CloseWindow();
        for (int i = 0; i < 50; ++i) EXPECT_EQ(Shown(), "closed");
        EXPECT_FALSE(UIManager::GetUI("MainLoginWindow"));
    }
}

TEST_F(LoadingWindowTest, WithNothingToWaitForOrNowhereToGoItStillEnds) {
    const Quiet quiet;
    LoadingWindow::OpenWindow("NoWindow", nullptr);
    EXPECT_EQ(Shown(), "正在載入 100%");
    Engine::Step(0.11f);
    EXPECT_EQ(Shown(), "closed");
    ASSERT_EQ(quiet.Lines().size(), 2u);
    EXPECT_EQ(quiet.Lines()[0], "加载事件空的");
}
