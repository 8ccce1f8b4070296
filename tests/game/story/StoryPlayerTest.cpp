#include "game/story/StoryPlayer.h"
#include "client/events/EventFactoryClass.h"
#include "client/texts/LanguageManage.h"
#include "game/story/BulletScreenWindow.h"
#include "game/story/StoryEvents.h"
#include "game/story/StoryMenu.h"
#include "game/story/StoryTables.h"
#include "tables/dia_section.h"
#include "tests/client/ui/WindowTest.h"

namespace {
/// Keeps what is said, and holds each wait against its length.
class Listener : public StoryStage {
public:
    void Prepare(const StorySession& session) override {
        Arrive();
        ++sessions;
        m_box = session.box;
    }
    void ShowTitle(const std::string& title) override {
        Arrive();
        if (title.empty()) return;
        said.push_back(title);
        Wait(2);
    }
    void MoveBackdrop(int effect) override {
        Arrive();
        if (effect == 1 || effect == 6) Wait(2);
    }
    bool PlayRoles(const StorySession& session, int pass) override {
        Arrive();
        const bool isLong = pass == 1 && !session.roles.empty();
        if (isLong) Wait(0.9f);
        return isLong;
    }
    float ShowCG(const func_cgCSVData& cg) override { return Arrive(), Wait(cg.effect_type == 9 ? 0 : 1.5f); }
    void HideCG() override { Arrive(); }
    void PauseFilm(bool isPaused) override { isHeld = isPaused; }
    float Speak(const func_dialog_boxCSVData* box) override {
        Arrive();
        m_spoken = now;
        m_pause = isAutoplay ? 1.5f : 0.5f;
        return box && box->dubbing != 0 ? Voice : 0;
    }
    void Write(const std::string& line, size_t end) override { written = line.substr(0, end); }
    void ShowChoices(const std::vector<std::string>& options) override {
        choices = options.size();
        if (!written.empty()) {
            const std::string line = LanguageManage::GetLang(m_box->conversation_content);
            if (line.find('#') == line.npos) EXPECT_EQ(written, line);
            const float voice = m_box->dubbing != 0 ? Voice : 0;
            if (isAutoplay) m_due = m_spoken + std::max(StoryLine(written).Length() + m_pause, voice);
            said.push_back(std::exchange(written, {}));
        }
        Arrive();
    }
    void End() override {
        m_due = -1; // it may come at any time
        ++ends;
    }
    float Fade(int) override { return Arrive(), Wait(0.5f); }
    void Leave() override {
        Arrive();
        ++leaves;
    }

    std::vector<std::string> said;
    std::string written;
    size_t choices = 0;
    int steps = 0, sessions = 0, ends = 0, leaves = 0;
    double now = 0, frame = 0;
    bool isAutoplay = false, isHeld = false;

private:
    static constexpr float Voice = 6;
    static constexpr double Rounding = 1e-3;
    float Wait(float seconds) {
        m_due = now + seconds;
        return seconds;
    }
    void Arrive() {
        ++steps;
        if (m_due < 0) return;
        EXPECT_GE(now, m_due - Rounding) << "a wait was cut short";
        EXPECT_LT(now - frame, m_due + Rounding) << "a frame too late";
        m_due = -1;
    }
    const func_dialog_boxCSVData* m_box = nullptr;
    double m_due = -1, m_spoken = 0;
    float m_pause = 0;
};

class StoryPlayerTest : public WindowTest {
protected:
    StoryPlayerTest() {
        EventFactoryClass::AddListener(OP_SESSION_OVER_OK, [this] { ++ended; });
    }
    void Begin(int section, bool isAutoplay = false) {
        ASSERT_TRUE(PlotManage::Instance().Begin(1, 1, section));
        stage.written.clear();
        stage.isAutoplay = false;
        player.Start();
        player.SetAutoplay(stage.isAutoplay = isAutoplay);
    }
    void Step(int framesPerSecond) {
        const float frame = 1.f / static_cast<float>(framesPerSecond);
        if (!stage.isHeld) stage.now += stage.frame = frame;
        player.Update(frame);
    }
    void Run(float seconds, int framesPerSecond = 30) {
        for (int frame = 0; frame < seconds * framesPerSecond; ++frame) Step(framesPerSecond);
    }
    std::vector<int> Sections() {
        std::vector<int> sections;
        for (const auto& row : DataBasePlus::GetDicInt<dia_sectionCSVData>()) sections.push_back(row.Id);
        return sections;
    }
    struct Choice {
        size_t taken, among;
    };
    /// Plays a section to its end. Beyond the choices that are given, it takes the first one and notes that.
    void Play(int section, int framesPerSecond, std::vector<Choice>& choices) {
        constexpr int Longest = 20 * 60;
        stage.said.clear();
        Begin(section, true);
        size_t met = 0;
        for (int frame = 0; frame < Longest * framesPerSecond && PlotManage::IsOpen(); ++frame) {
            Step(framesPerSecond);
            if (stage.choices == 0) continue;
            if (met == choices.size()) choices.push_back({0, stage.choices});
            player.Choose(choices[met++].taken);
        }
        ASSERT_FALSE(PlotManage::IsOpen());
        ASSERT_EQ(met, choices.size());
    }

    Listener stage;
    StoryPlayer player{stage};
    int ended = 0;
};

TEST_F(StoryPlayerTest, EveryWayThroughEveryStoryTellsTheSameLinesHoweverFastTheScreenIs) {
    ASSERT_GE(Sections().size(), 11u);
    int ways = 0;
    for (const int section : Sections()) {
        std::vector<Choice> choices;
        do {
            std::vector<std::string> first;
            for (const int framesPerSecond : {10, 30, 144}) {
                SCOPED_TRACE(Str("section ", section, ", way ", ways, ", frames ", framesPerSecond));
                const int before = ended;
                Play(section, framesPerSecond, choices);
                if (HasFatalFailure()) return;
                ASSERT_EQ(ended, before + 1);
                ASSERT_GT(stage.said.size(), 5u);
                if (first.empty()) first = stage.said;
                EXPECT_EQ(stage.said, first);
            }
            ++ways;
            // The next way: another turn at the last choice that has one left.
            while (!choices.empty() && ++choices.back().taken == choices.back().among) choices.pop_back();
        } while (!choices.empty());
    }
    EXPECT_GT(ways, 30);
}

TEST_F(StoryPlayerTest, SkippedAtAnyStepAStoryEndsOnceAndLeavesNothingBehind) {
    for (const int section : Sections())
        for (const bool isAutoplay : {true, false})
            for (int step = 0;;) {
                SCOPED_TRACE(Str("section ", section, isAutoplay ? ", by itself" : "", ", step ", step));
                stage.steps = 0;
                Begin(section, isAutoplay);
                while (stage.steps <= step && PlotManage::IsOpen()) {
                    Run(0.3f, 10);
                    if (stage.choices > 0) player.Choose(0);
                    player.Tap();
                }
                if (!PlotManage::IsOpen()) break;
                step = stage.steps; // several may come at once
                const int before = ended, ends = stage.ends, leaves = stage.leaves;
                const bool isEnding = player.State() == PlotState::Over;
                BulletScreenWindow::OpenWindow();
                player.Skip();
                player.Skip();
                const int sessions = stage.sessions;
                player.Choose(0);
                player.Tap();
                Run(5, 10);
                ASSERT_FALSE(PlotManage::IsOpen());
                ASSERT_EQ(ended, before + 1);
                ASSERT_EQ(stage.ends, ends + (isEnding ? 0 : 1));
                ASSERT_EQ(stage.leaves, leaves + 1);
                ASSERT_EQ(stage.sessions, sessions) << "it went on behind its end";
                ASSERT_EQ(PlotManage::Instance().SessionIndex(), -1);
                Engine::Step(1);
                ASSERT_FALSE(UIManager::GetUI<BulletScreenWindow>()) << "remarks fly on behind their story";
            }
}

TEST_F(StoryPlayerTest, WhatATableGetsWrongStopsNobody) {
    const auto begin = [this](const char* sessions, bool isAutoplay = false) {
        MemorySource::Files files{{"stories/dia_session1.csv", sessions}};
        for (const char* kind : {"bg", "cg", "dialog_box", "role"}) files[Str("stories/func_", kind, "1.csv")] = "";
        const ContentAssets broken(std::move(files));
        Begin(1, isAutoplay);
    };
    // Two silent sessions that lead to each other: each gets a frame.
    begin("1,1,,,,1,2,1,0,,\n2,2,,,,2,1,1,0,,\n", true);
    Run(1);
    EXPECT_TRUE(PlotManage::IsOpen());
    EXPECT_LE(stage.sessions, 32);
    player.Skip();
    Run(3);
    EXPECT_EQ(ended, 1);
    // A row that ends too early: there is nothing to tell.
    begin("1,1,,,,1\n");
    player.Tap();
    Run(3);
    EXPECT_EQ(ended, 2);
    // A choice that leads nowhere goes on in order, one below 0 ends the story, and the next one starts where it
    // should.
    for (const size_t choice : {1u, 0u}) {
        begin("1,1,,,,1,2,1,0,on&out,-3\n2,2,,,,2,0,1,0,,\n");
        ASSERT_EQ(stage.choices, 2u);
        player.Choose(choice);
        Run(0.1f);
        EXPECT_EQ(PlotManage::Instance().SessionIndex(), choice == 1 ? 2 : -1);
        player.Skip();
        Run(3);
    }
    EXPECT_EQ(ended, 4);
}

TEST_F(StoryPlayerTest, TheMenuTellsItsChoicesInOrderAndLeavesAStoryAlone) {
    Begin(1);
    Run(1);
    const int session = stage.sessions;
    std::vector<int> told;
    for (const EventCode<> code : {OP_SESSION_START, OP_PLOT_ID_CHANGE, OP_CHAPTER_ID_CHANGE,
                                   OP_DUBSECTION_INDEX_CHANGE, OP_SESSION_INDEX_CHANGE, OP_SESSION_OVER})
        EventFactoryClass::AddListener(code, [&told, code] { told.push_back(code.number); });
    StoryMenu& menu = StoryMenu::Instance();
    menu.OpenPlot(1, 1, 404);
    EXPECT_EQ(std::exchange(told, {}), std::vector<int>());
    menu.OpenPlot(1, 1, 2);
    EXPECT_EQ(std::exchange(told, {}), (std::vector{3006, 3001, 3006, 3002, 3006, 3003, 3004}));
    menu.SessionIndexNext();
    EXPECT_EQ(std::exchange(told, {}), std::vector{3004});
    EXPECT_EQ(menu.SessionIndex(), 2);
    menu.SetSessionIndex(-1);
    menu.SessionIndexNext();
    EXPECT_EQ(std::exchange(told, {}), (std::vector{3006, 3004, 3000}));
    menu.SetChapterID(1);
    menu.SessionIndexNext(); // no section is chosen any more
    EXPECT_EQ(std::exchange(told, {}), (std::vector{3006, 3002}));
    EXPECT_TRUE(PlotManage::IsOpen());
    EXPECT_EQ(stage.sessions, session);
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
