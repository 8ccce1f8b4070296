#include "game/guide/GuideManager.h"
#include "client/ui/UIManager.h"
#include "engine/device/Files.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "tables/guide_step.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
class GuideManagerTest : public WindowTest {
protected:
    GuideManagerTest()
        : WindowTest({{"tables/guide_condition.csv", Conditions()},
                      {"tables/guide_step.csv", Steps()},
                      {"windows/main02Window.yaml", "{ window: { class: UIWindowBase } }"}}) {}

    static std::string Conditions() {
        std::string table = Head("guide_condition");
        for (const char* row : {
                 "1,,,,11,99,11,0,1,903,0,0,", // never urgent enough
                 "2,,,,11,5,11,0,1,903,1,0,",  // asks for more, and doesn't say for what
                 "3,,,,11,5,11,0,1,903,1,5,x", // nor does this one
                 "4,,,,11,5,11,0,1,904,0,0,",  // at another window
                 "5,,,,51,7,52,0,1,903,0,0,", "6,,,,11,7,11,0,1,903,0,0,",
                 "7,,,,77,9,77,0,2,903,0,0,", // has no first step
             })
            table += Str("1,", row, ",0,,0,,0,,0,\n");
        return table;
    }
    static std::string Steps() {
        std::string table = Head("guide_step");
        for (const auto& [id, next, isKey, trigger, value] :
             {std::tuple(11, 0, 0, 16, 0), std::tuple(51, 52, 1, 14, 0), std::tuple(52, 53, 0, 16, 0),
              std::tuple(53, 54, 0, 5, 5), std::tuple(54, 99, 0, 16, 0)})
            table += Str("1,", id, ",,,,0,0,", next, ",", isKey, ",,,,,,0,,0,,0,0,,,,0,,0,,,,", trigger, ",", value,
                         ",0,0,0\n");
        return table;
    }
    /// The first four lines of the game's own table.
    static std::string Head(std::string_view table) {
        const std::string all = *Files::Read(Str("content/tables/", table, ".csv"));
        size_t end = 0;
        for (int line = 0; line < 4; ++line) end = all.find('\n', end) + 1;
        return all.substr(0, end);
    }

    static void List(std::initializer_list<std::pair<int, GuideState>> states, bool isNameless = false) {
        GCGuideStepInitBuf guides;
        guides.set_noname(isNameless);
        for (const auto& [guide, state] : states) {
            guides.add_info()->set_guideid(guide);
            guides.mutable_info()->rbegin()->set_state(state);
        }
        Say(guides);
    }
    static void Enter(std::initializer_list<std::pair<int, GuideState>> states = {}) {
        Login::Begin();
        List(states);
        GuideManager::Instance().Enter();
    }
    static void Answer(int guide, GuideState state) {
        GCGuideStepBuf answer;
        answer.mutable_info()->set_guideid(guide);
        answer.mutable_info()->set_state(state);
        Say(answer);
    }
    /// What the server has heard of: "5+ 6-" for a beginning and an end.
    std::string Reports() {
        std::string reports;
        for (const auto& report : server.Heard<CGGuideStepBuf>())
            reports +=
                Str(reports.empty() ? "" : " ", report.info().guideid(), report.info().state() == START ? "+" : "-");
        return reports;
    }
    static bool IsShown() { return UIManager::GetUI("GuideUIWindow") != nullptr; }

    GuideManager& guides = GuideManager::Instance();
    GameServer server;
};
}

TEST_F(GuideManagerTest, TheFirstOfTheMostUrgentBeginsOnceTheServerAgrees) {
    guides.CheckMainTiggerState(GuideManager::WindowOpened, "main02Window");
    EXPECT_EQ(Reports(), "") << "nobody has come in yet";
    Enter({{91, END}, {92, END}, {93, END}, {94, END}, {95, END}, {96, END}, {97, END}}); // a newer server's
    guides.CheckMainTiggerState(GuideManager::WindowOpened, "BagWindow");
    EXPECT_EQ(Reports(), "");
    guides.CheckMainTiggerState(GuideManager::WindowOpened, "main02Window");
    EXPECT_EQ(Reports(), "5+");
    EXPECT_FALSE(guides.IsGuiding());
    for (const int nobody : {7, 1234}) Answer(nobody, START);
    EXPECT_FALSE(guides.IsGuiding() || IsShown()) << "neither a guide nor its first step may be missing";
    Answer(5, START);
    EXPECT_EQ(guides.Step()->Id, 51);
    EXPECT_TRUE(IsShown());
}

TEST_F(GuideManagerTest, AWindowThatIsTakenAwayTeachesNothing) {
    Enter();
    for (const auto& [leaves, reports] : {std::pair(false, "5+"), std::pair(true, "7+")}) {
        UIManager::OpenUIWindow("main02Window");
        UIManager::CloseUIWindow("main02Window", leaves);
        EXPECT_EQ(Reports(), reports);
    }
}

TEST_F(GuideManagerTest, AKeyStepHoldsThePlayerBackOnlyUntilTheServerHasHeardOfIt) {
    Enter({{5, START}});
    EXPECT_EQ(guides.Step()->Id, 52) << "after a login it goes on where the table says";
    Answer(5, START);
    EXPECT_TRUE(guides.IsKeyStep());
    guides.SendKeyStep();
    EXPECT_EQ(Reports(), "5-");
    ComeBack();
    EXPECT_EQ(Reports(), "5-") << "the link broke before an answer came";
    Answer(5, END);
    EXPECT_FALSE(guides.IsKeyStep());
    EXPECT_EQ(guides.Step()->Id, 52);
    ComeBack();
    EXPECT_EQ(Reports(), "");
    guides.CheckMainTiggerState(GuideManager::WindowOpened, "main02Window");
    EXPECT_EQ(Reports(), "6+") << "the player has gone another way than it leads";
    guides.CheckMainTiggerState(GuideManager::ScreenChanged);
    EXPECT_EQ(guides.Step()->Id, 54) << "what has been done already is no lesson";
    guides.CheckMainTiggerState(GuideManager::ScreenChanged);
    EXPECT_FALSE(guides.IsGuiding() || IsShown()) << "a guide that lacks its next step has ended";
}

TEST_F(GuideManagerTest, NobodyIsTaughtBeforeTheServerHasToldWhatHeKnows) {
    Login::Begin();
    guides.Enter();
    UIManager::OpenUIWindow("main02Window");
    Engine::Step(5);
    Say(GCChangeNameBuf());
    EXPECT_EQ(Reports(), "");
    List({{5, END}, {6, START}});
    Engine::Step(0.2f);
    EXPECT_EQ(guides.Step()->Id, 11);
}

TEST_F(GuideManagerTest, WhoHasNoNameIsAskedForItFirst) {
    for (const bool isAnswerLost : {false, true}) {
        Login::Begin();
        List({}, true);
        guides.Enter();
        UIManager::OpenUIWindow("main02Window");
        EXPECT_EQ(Reports(), "");
        if (isAnswerLost)
            List({}); // after a return
        else
            Say(GCChangeNameBuf());
        Engine::Step(0.2f);
        EXPECT_EQ(Reports(), "5+");
    }
}

TEST_F(GuideManagerTest, ALoginBeginsAnewAndAReturnGoesOn) {
    Enter({{5, END}, {6, START}});
    EXPECT_EQ(guides.Step()->Id, 11);
    List({{5, END}, {6, START}});
    EXPECT_EQ(guides.Step()->Id, 11);
    Enter();
    EXPECT_FALSE(guides.IsGuiding() || IsShown());
    guides.CheckMainTiggerState(GuideManager::WindowOpened, "main02Window");
    EXPECT_EQ(Reports(), "5+") << "it was over for somebody else";
}
