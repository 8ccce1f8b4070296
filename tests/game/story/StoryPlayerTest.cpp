#include "game/story/StoryPlayer.h"
#include "client/events/EventFactoryClass.h"
#include "game/story/StoryEvents.h"
#include "game/story/StoryTables.h"
#include "tables/dia_section.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
/// Keeps what is said.
class Listener : public StoryStage {
public:
    void Prepare(const StorySession&) override { ++sessions; }
    void ShowTitle(const std::string& title) override {
        if (!title.empty()) said.push_back(title);
    }
    void MoveBackdrop(int) override {}
    bool PlayRoles(const StorySession& session, int pass) override { return pass == 1 && !session.roles.empty(); }
    float ShowCG(const func_cgCSVData& cg) override { return cg.effect_type == 9 ? 0 : 1.5f; }
    void HideCG() override {}
    void PauseFilm(bool) override {}
    float Speak(const func_dialog_boxCSVData*) override { return 0; }
    void Write(std::string_view line) override { written = line; }
    void ShowChoices(const std::vector<std::string>& options) override {
        if (!written.empty()) said.push_back(std::exchange(written, {}));
        choices = options.size();
    }
    void End() override { ++ends; }
    float Fade(int) override { return 0.5f; }
    void Leave() override { ++leaves; }

    std::vector<std::string> said;
    std::string written;
    size_t choices = 0;
    int sessions = 0, ends = 0, leaves = 0;
};

class StoryPlayerTest : public ClientTest {
protected:
    StoryPlayerTest() {
        EventFactoryClass::AddListener(OP_SESSION_OVER_OK, [this] { ++ended; });
    }
    void Begin(int section) {
        ASSERT_TRUE(PlotManage::Instance().Begin(1, 1, section));
        player.Start();
    }
    void Run(float seconds, int framesPerSecond = 30) {
        for (int frame = 0; frame < seconds * framesPerSecond; ++frame)
            player.Update(1.f / static_cast<float>(framesPerSecond));
    }
    std::vector<int> Sections() {
        std::vector<int> sections;
        for (const auto& row : DataBasePlus::GetDicInt<dia_sectionCSVData>()) sections.push_back(row.Id);
        return sections;
    }

    ContentAssets m_content;
    Listener stage;
    StoryPlayer player{stage};
    int ended = 0;
};

TEST_F(StoryPlayerTest, EveryStoryTellsTheSameLinesHoweverFastTheScreenIs) {
    ASSERT_GE(Sections().size(), 11u);
    for (const int section : Sections())
        for (const size_t choice : {0u, 1u}) {
            std::vector<std::string> first;
            for (const int framesPerSecond : {10, 30, 144}) {
                SCOPED_TRACE(Str("section ", section, ", choice ", choice, ", frames ", framesPerSecond));
                stage.said.clear();
                const int before = ended;
                Begin(section);
                player.SetAutoplay(true);
                for (int second = 0; second < 1200 && PlotManage::IsOpen(); ++second) {
                    Run(1, framesPerSecond);
                    if (stage.choices > 0) player.Choose(std::min(choice, stage.choices - 1));
                }
                ASSERT_EQ(ended, before + 1);
                ASSERT_GT(stage.said.size(), 5u);
                if (first.empty()) first = stage.said;
                EXPECT_EQ(stage.said, first);
            }
        }
}

TEST_F(StoryPlayerTest, SkippedAtAnyMomentAStoryEndsOnceAndLeavesNothingBehind) {
    for (const int section : Sections()) {
        bool isLongEnough = true;
        for (int moment = 0; isLongEnough; ++moment) {
            SCOPED_TRACE(Str("section ", section, ", moment ", moment));
            Begin(section);
            player.SetAutoplay(moment % 2 == 0);
            for (int step = 0; step < moment && PlotManage::IsOpen(); ++step) {
                Run(0.7f, 10);
                if (stage.choices > 0) player.Choose(0);
                player.Tap();
            }
            isLongEnough = PlotManage::IsOpen() && player.State() != PlotState::Over;
            const int before = ended, leaves = stage.leaves;
            player.Skip();
            player.Skip();
            const int sessions = stage.sessions;
            player.Choose(0);
            player.Tap();
            Run(30, 10);
            ASSERT_FALSE(PlotManage::IsOpen());
            if (isLongEnough) {
                ASSERT_EQ(ended, before + 1);
                ASSERT_EQ(stage.leaves, leaves + 1);
            }
            ASSERT_EQ(stage.sessions, sessions) << "it went on behind its end";
            ASSERT_EQ(PlotManage::Instance().SessionIndex(), -1);
        }
    }
}

TEST_F(StoryPlayerTest, ATapCompletesALineAndTheNextOneGoesOn) {
    Begin(1);
    Run(2.1f); // the title
    while (stage.written.empty()) Run(0.1f);
    const size_t begun = stage.written.size();
    const int session = stage.sessions;
    player.Tap();
    ASSERT_FALSE(stage.said.empty());
    EXPECT_GT(stage.said.back().size(), begun);
    EXPECT_EQ(stage.sessions, session);
    Run(5);
    EXPECT_EQ(stage.sessions, session) << "nobody has tapped";
    player.Tap();
    EXPECT_EQ(stage.sessions, session + 1);
}

TEST_F(StoryPlayerTest, APauseHoldsEverythingAndAnotherStoryHasToWait) {
    Begin(1);
    Run(1);
    player.Pause(true);
    const int session = stage.sessions;
    player.SetAutoplay(true);
    Run(60);
    EXPECT_EQ(stage.sessions, session);
    EXPECT_FALSE(PlotManage::Instance().Begin(1, 1, 2));
    EXPECT_EQ(PlotManage::Instance().SubsectionIndex, 1);
    player.Pause(false);
    Run(30);
    EXPECT_GT(stage.sessions, session);
}

TEST(StoryLineTest, EachLetterComesWhenItsTimeIsOver) {
    const StoryLine line("ab。");
    EXPECT_FLOAT_EQ(line.Length(), 0.3f);
    for (const auto& [seconds, written] : std::map<double, std::string>{
             {0, ""}, {0.04, ""}, {0.05, "a"}, {0.1, "ab"}, {0.29, "ab"}, {0.3, "ab。"}, {9, "ab。"}})
        EXPECT_EQ(line.After(seconds), written) << seconds;
}
}
