#include "client/time/DelayManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/UIPromptCenterWindow.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
class PopupsTest : public WindowTest {
protected:
    /// The text of the newest prompt, and its buttons; empty when none is open.
    static std::string Prompt() {
        const auto prompt = UIManager::GetUI<UIPromptPopWindow>();
        if (!prompt) return "";
        std::string shown = prompt->Get<Text>("prompt_txt").GetText() + ':';
        for (const char* button : {"cancel_btn", "confirm_btn", "confirm_one_btn"})
            if (prompt->GetScenode(button).IsActive()) shown += Str(' ', button);
        return shown;
    }
    static void Click(std::string_view button) { UIManager::GetUI<UIPromptPopWindow>()->Get<Button>(button).Click(); }
};
}

TEST_F(PopupsTest, APromptClosesBeforeItAnswers) {
    struct Case {
        PromptPopType type;
        const char *shown, *click, *said;
    };
    for (const Case& c : {Case{PromptPopType::two, "go?: cancel_btn confirm_btn", "confirm_btn", "yes"},
                          Case{PromptPopType::two, "go?: cancel_btn confirm_btn", "cancel_btn", "no"},
                          Case{PromptPopType::one, "go?: confirm_one_btn", "confirm_one_btn", ""},
                          Case{PromptPopType::nil, "go?:", nullptr, ""}}) {
        std::string said;
        const auto say = [&said](const char* words) { return [&said, words] { said = Prompt() + words; }; };
        UIPromptPopWindow::Ask("go?", say("yes"), say("no"), c.type);
        Engine::Step(0.01f);
        EXPECT_EQ(Prompt(), c.shown);
        if (c.click) Click(c.click);
        EXPECT_EQ(said, c.said);
        EXPECT_EQ(Prompt().empty(), c.click != nullptr);
        UIManager::CloseAllUI();
    }
}

TEST_F(PopupsTest, AnAnswerMayAskTheNextQuestion) {
    std::string said = "nothing";
    UIPromptPopWindow::Ask("first", [&said, words = std::string(100, 'x')] {
        UIPromptPopWindow::Ask("second");
        said = words;
    });
    Click("confirm_btn");
    Engine::Step(0.01f);
    EXPECT_EQ(said, std::string(100, 'x'));
    EXPECT_EQ(Prompt(), "second: cancel_btn confirm_btn");
    Click("confirm_btn");
    EXPECT_EQ(Prompt(), "");
}

TEST_F(PopupsTest, ATipStaysRisesAndFades) {
    const auto tip = UIManager::OpenGameUI<UIPromptCenterWindow>();
    const auto state = [&tip] {
        return std::pair(tip->GetScenode("prompt_panel").LocalPosition().y > 0, tip->Get<Text>("prompt_txt").Tint().a);
    };
    tip->setTipsString("one");
    Wait(2.5f);
    EXPECT_EQ(state(), std::pair(true, 1.0f));
    tip->setTipsString("two");
    EXPECT_EQ(state(), std::pair(false, 1.0f)) << "it begins anew";
    Wait(1.9f);
    EXPECT_FALSE(state().first);
    Wait(1.2f);
    EXPECT_NEAR(state().second, 0.55f, 0.01f);
    EXPECT_EQ(UIManager::GetUI<UIPromptCenterWindow>(), tip);
    Wait(0.6f);
    EXPECT_EQ(UIManager::GetUI<UIPromptCenterWindow>(), nullptr);
}

TEST_F(PopupsTest, ATipLiesOverAPromptThatCameAfterTheLastTip) {
    CommonUtil::ShowTip("one");
    UIPromptPopWindow::Ask("go?");
    CommonUtil::ShowTip("two");
    const Scenode &tip = UIManager::GetUI<UIPromptCenterWindow>()->Node(),
                  &prompt = UIManager::GetUI<UIPromptPopWindow>()->Node();
    EXPECT_EQ(tip.Parent(), prompt.Parent());
    EXPECT_GT(tip.SiblingIndex(), prompt.SiblingIndex());
}

TEST_F(PopupsTest, AreFilledWhenTheyAreFirstSeen) {
    for (const std::string words : {"first?", "second?"}) {
        DelayManager::Call(0.005f, [&] { UIPromptPopWindow::Ask(words); }); // in the midst of a frame
        Engine::Step(0.01f);
        EXPECT_EQ(Prompt(), words + ": cancel_btn confirm_btn");
        UIManager::CloseAllUI();
    }
}
