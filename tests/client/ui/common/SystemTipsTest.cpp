#include "client/ui/common/SystemTipManager.h"
#include "client/ui/common/UIPromptCenterWindow.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/text/Text.h"
#include "message/proto/common_message_desc.pb.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
const std::string Header = "names\n-\n-\n-\n";

class SystemTipsTest : public WindowTest {
protected:
    SystemTipsTest()
        : WindowTest({{"tables/sys_lang_sheet.csv", Header + "1,1,,,,1,plain,\n1,2,,,,1,got {0} x{1},\n"
                                                             "1,3,,,,2,{0} and {1} and {2},\n1,4,,,,0,{0},\n"
                                                             "1,5,,,,0,five,\n1,6,,,,1,no {0},\n1,15,,,,1,not now,\n"},
                      {"tables/client_currency.csv", Header + "1,2,,,,gold,0,0,0,,,,0\n"}}) {}

    /// What a message brings up: "tip: …", "box: …" or nothing.
    static std::string Show(int content, const std::vector<std::string>& args) {
        UIManager::CloseAllUI();
        proto::GCSystemMessageBuf message;
        message.set_content(static_cast<proto::LangConstantsType>(content));
        for (const std::string& arg : args) message.add_args(arg);
        SystemTipManager::ShowTip(message);
        return Shown();
    }
    static std::string Shown() {
        Engine::Step(0.01f);
        if (const auto tip = UIManager::GetUI<UIPromptCenterWindow>())
            return "tip: " + tip->Get<Text>("prompt_txt").GetText();
        if (const auto box = UIManager::GetUI<UIPromptPopWindow>())
            return "box: " + box->Get<Text>("prompt_txt").GetText();
        return "";
    }
};
}

TEST_F(SystemTipsTest, FillTheWordsOfTheTable) {
    struct Case {
        int content;
        std::vector<std::string> args;
        std::string shown;
    };
    const Quiet quiet;
    for (const Case& c : {Case{1, {}, "tip: plain"},
                          {2, {"1|2|100"}, "tip: got gold x100"},
                          {2, {"1|77|100"}, "tip: got  x100"},
                          {6, {"1|2"}, "tip: no gold"},
                          {2, {"4|it"}, "tip: got it x{1}"},
                          {2, {"5|5"}, "tip: got five x{1}"},
                          {2, {"3|x"}, "tip: "},
                          {2, {"4|a", "5|5"}, "tip: got a xfive"},
                          {3, {"4|a", "1|2|3", "4|c"}, "box: a and  and c"},
                          {3, {"4|a", "4|b", "4|c", "4|d"}, "box: "},
                          {3, {"4|a", "4|b", "4|c", "4|d", "4|e", "4|f"}, "box: "},
                          {4, {"1"}, ""}})
        EXPECT_EQ(Show(c.content, c.args), c.shown) << c.content;
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}

TEST_F(SystemTipsTest, SayAFailureInWhateverWordsThereAre) {
    const std::tuple<int, std::string, std::string> cases[] = {
        {1, "own", "tip: plain"}, {2, "own", "tip: own"}, {99, "own", "tip: own"}, {99, "", "tip: not now"}};
    for (const auto& [number, words, shown] : cases) {
        SystemTipManager::ShowFailure(number, words);
        EXPECT_EQ(Shown(), shown) << number;
    }
}

TEST_F(SystemTipsTest, ShowNothingOfWhatCannotBeRead) {
    for (const auto& [content, args] : std::vector<std::pair<int, std::vector<std::string>>>{
             {99, {}}, {2, {"5|99"}}, {2, {"1|gold|3"}}, {2, {"1|2"}}, {2, {"4"}}, {2, {"4|a", "5|"}}}) {
        const Quiet quiet;
        EXPECT_EQ(Show(content, args), "");
        EXPECT_EQ(quiet.Lines().size(), 1u) << content;
    }
}
