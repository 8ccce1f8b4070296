#include "client/console/GUIConsole.h"
#include "client/messaging/NetDataManage.h"
#include "client/tables/DataBasePlus.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/devtools/FightScript.h"
#include "game/main/FunctionOpenWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Guide.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Heroes.h"
#include "tables/func.h"
#include "tables/guide_condition.h"
#include "tests/engine/panels/PanelScreen.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

using namespace practice;

namespace {
int64_t HeroAtPlace(Player& me, int place) {
    std::vector<int64_t> places = me.Of<Formations>().places[MissionFormation];
    places.resize(FormationPlaces);
    return places[place] ? FindHero(me, places[place]).row : 0;
}

bool HasNoGuides(Player& me) {
    const auto& states = me.Of<Guides>().states;
    return std::ranges::all_of(DataBasePlus::GetDicInt<guide_conditionCSVData>(), [&](const auto& guide) {
        const auto state = states.find(guide.Id);
        return state != states.end() && state->second == proto::END;
    });
}

bool HasAllFunctionsAtTheNextStart(Player& me) {
    const auto list = EnterScene(me).Find<proto::GCFuncListBuf>();
    return list->funcinfolist_size() == static_cast<int>(DataBasePlus::GetDicInt<funcCSVData>().size());
}

int64_t CountLetters(Player& me, bool withAttachment) {
    const auto list = Ask(me, proto::CGMailListBuf()).Find<proto::GCMailListBuf>();
    return std::ranges::count(list->mailinfolist(), withAttachment, &proto::MailInfo::hasattachment);
}
}

TOUR(EachCommandOfTheCatalogueDoesWhatItSays) {
    using Measure = std::function<int64_t(Player&)>;
    const auto amount = [](int currency) -> Measure { return [currency](Player& me) { return me.Has(currency); }; };
    const struct {
        std::vector<std::optional<std::string>> values; // for {0}, {1} and {2}
        Measure measure;
        int64_t change;
    } commands[] = {
        {{{}, "500"}, amount(Diamonds), 500},
        {{{}, "500"}, amount(Gold), 500},
        {{{}, "50"}, amount(Stamina), 50},
        {{{}, "500"}, amount(HeroExperience), 500},
        {{{}, "100"}, amount(Diamonds), -100},
        {{{}, "100"}, amount(Gold), -100},
        {{{}, "10"}, amount(Stamina), -10},
        {{{}, "100"}, amount(HeroExperience), -100},
        {{"1003", "2"}, [](Player& me) { return me.Of<Bag>().items[1003]; }, 2},
        {{"104", "5"}, [](Player& me) { return HeroAtPlace(me, 5); }, 104},
        {{"1", "10102"}, [](Player& me) { return HasWon(me, 10101) && HasWon(me, 10102); }, 1},
        {{}, HasNoGuides, 1},
        {{}, HasAllFunctionsAtTheNextStart, 1},
        {{{}, "5"}, [](Player& me) { return me.Of<Profile>().experience; }, 5},
        {{}, [](Player& me) { return CountLetters(me, false); }, 1},
        {{{}, {}, "1003"}, [](Player& me) { return CountLetters(me, true); }, 1},
    };
    i.Enter();
    i.Me().Of<Guides>().states.clear();
    i.Expect("当前发送的GM命令"); // both stand among the errors, so that developers find them
    i.Expect("聊天或命令消息");
    i.Open("UIGMWindow");
    i.Press("UIGMWindow/entrance_btn");
    for (size_t n = 0; n < std::size(commands); ++n) {
        const auto& [values, measure, change] = commands[n];
        i.Press("UIGMWindow/all_tgl");
        i.Step();
        const float place = 1 - static_cast<float>(n) / (std::size(commands) - 1);
        FindControl("UIGMWindow/all_scrv").node->Get<ScrollView>()->SetPosition({0, place});
        if (n == 0) i.Shoot("gm");
        i.Press(Str("UIGMWindow/gm_command_nilc[", n, "]/copy_btn"));
        const std::string command = FillPlaces(i.Read("UIGMWindow/command_input"), values);
        i.Type("UIGMWindow/command_input", command);
        const int64_t before = measure(i.Me());
        i.Press("UIGMWindow/send_btn");
        i.Wait(0.3f);
        EXPECT_EQ(measure(i.Me()) - before, change) << command;
        while (FindControl("FunctionOpenWindow").node) { // for each that has opened
            FunctionOpenWindow::CloseWindow();
            i.Wait(0.6f);
        }
    }
    i.Shoot("gm_sent");
}

TOUR(ADevelopersMistakeIsRefused) {
    i.Enter();
    i.Expect("当前发送的GM命令");
    i.Expect("refuse");
    i.Open("UIGMWindow");
    i.Drag("UIGMWindow/entrance_btn", {0.4f, 0.1f}); // it can be put aside
    i.CantSee("UIGMWindow/panel_nilc");
    i.Press("UIGMWindow/entrance_btn");
    const int64_t before = i.Me().Has(Diamonds);
    for (const char* command :
         {"!givemoney 1 {1}", "!givemoney 9 5", "!giveitem 99999999 1", "!passmission 1 5", "no"}) {
        i.Type("UIGMWindow/command_input", command);
        i.Press("UIGMWindow/send_btn");
        i.Wait(0.2f);
    }
    EXPECT_EQ(i.Me().Has(Diamonds), before);
    EXPECT_TRUE(i.Me().Of<Campaign>().won.empty());
}

TOUR(ABattleCanBeReadWordByWord) {
    i.Enter();
    const FightScript fight{
        .heroes = {104, 104}, .enemies = {9001, 9001}, .turns = {"H0 1401 E0 -320 E1 -510!", "E1 1401 H1 miss"}};
    NetDataManage::Add(fight.Fight());
    i.Open("UIGMWindow");
    i.Press("UIGMWindow/entrance_btn");
    i.Press("UIGMWindow/log_tgl");
    i.See("UIGMWindow/text_base_nilc[0]/Text[4]", ",伤害-320");
    i.See("UIGMWindow/text_base_nilc[1]/Text[4]", ",暴击,伤害-510");
    i.See("UIGMWindow/text_base_nilc[2]/Text[4]", ",未命中");
    i.Press("UIGMWindow/text_base_nilc[1]/Text[2]");
    i.See("UIGMWindow/note_txt", "E1");
    i.Shoot("gm_battle");
    i.Press("UIGMWindow/note_btn");
    i.CantSee("UIGMWindow/note_btn");
}

TOUR(HexagonsMakeAField) {
    i.Enter();
    i.Open("HexagonWindow");
    i.Wait(1);
    i.Shoot("hexagons");
    i.Press("HexagonWindow/back_btn");
    i.See("Main01Window");
}

TOUR(PanelsLieOverTheGame) {
    i.Enter();
    i.Wait(1); // until the account server has nothing more to say
    GUIConsole::Init();
    Log::Warning("灯塔亮了");
    PanelScreen::Pass();
    PanelScreen::Tap("···");
    i.Shoot("panel_list");
    PanelScreen::Tap("Console");
    Log::Warning("潮水退了");
    i.Wait(0.1f);
    EXPECT_TRUE(PanelScreen::Shows("潮水退了"));
    i.Shoot("panel_console");
}
