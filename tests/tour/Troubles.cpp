#include "client/ui/UIManager.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Button.h"
#include "game/badges/RedDotManage.h"
#include "game/bag/BagManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/mail/MailManager.h"
#include "game/player/AttributeManager.h"
#include "game/quests/TaskInfomation.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/quest_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/company/Mail.h"
#include "practice/company/Marks.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Shop.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"
#include <set>

// Whatever the server decides is asked for at the worst moment, and from servers with other habits. Afterwards client
// and server agree, nothing is left that can't be closed, and the same can be asked for again.

namespace {
using practice::Player;

/// Somebody who can do all of it.
void BeRich(Player& me) {
    WinMissions(me, 10110);
    WinMissions(me, 20102);
    auto& profile = me.Of<practice::Profile>();
    profile.level = 15;
    profile.currency = {{practice::Gold, 60'000},
                        {practice::Diamonds, 5000},
                        {practice::Stamina, 90},
                        {practice::HeroExperience, 40'000},
                        {practice::StarDust, 5000}};
    profile.crystalPlacesOpen = 3;
    me.Of<practice::Bag>().items = {{1003, 5}, {1004, 5}, {1007, 20}};
    for (const auto& [row, level] : {std::pair(106, 24),
                                     {1204, 21},
                                     {405, 18},
                                     {304, 15},
                                     {805, 12},
                                     {704, 10},
                                     {104, 1},
                                     {104, 1},
                                     {104, 1},
                                     {202, 1},
                                     {202, 1},
                                     {202, 1},
                                     {202, 1},
                                     {202, 1}})
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = row, .level = level});
    practice::Happen(me, [&](practice::Replies& replies) {
        for (int time = 0; time < 3; ++time) {
            practice::SendMail(me, 2, {"3"}, {.item = {{1003, 1}}}, replies);
            practice::Announce(me, practice::MissionWon{10101}, replies);
            practice::Announce(me, practice::HeroRaised{.level = 2}, replies);
        }
        practice::Announce(me, practice::StaminaSpent{60}, replies);
        practice::Announce(me, practice::Recruited{.count = 1}, replies);
        practice::Announce(me, practice::Bought{.count = 1}, replies);
    });
}

/// What a player does, from the main screen to the control whose press asks the server for it. Returns that control.
struct Deed {
    const char* name;
    const char* (*begin)(Visitor& i, int time);
    void (*prepare)(Player&) = &BeRich;
};
std::ostream& operator<<(std::ostream& to, const Deed& deed) { return to << deed.name; }

const char* GoToChapter(Visitor& i) {
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window");
    return "GameLevel2Window/play_btn";
}

const Deed Deeds[] = {
    {"Buying",
     [](Visitor& i, int) {
         i.Press("Main01Window/shop_btn_7");
         i.Press("Shop2Window/shop_item_nilc[0]/shop_item_btn");
         return "BuyItem_comfirm01Window/buy_btn";
     }},
    {"Recruiting",
     [](Visitor& i, int) {
         i.Press("main02Window/DrawEntry_btn_14");
         return "DrawCardWindow/draw_one_btn";
     }},
    {"RaisingAHero",
     [](Visitor& i, int) {
         i.Press("main02Window/CardEntry_btn_3");
         i.Press("CardListWindow/common_card_nilc[0]/click_btn");
         return "CharacterDetailWindow/upgrade_btn";
     }},
    {"RaisingQuality",
     [](Visitor& i, int) {
         i.Press("main02Window/StarEntry_btn_4");
         i.Press("CardUpgradeWindow/upgrade_in_one_btn");
         return "CardUpgradeWindow/auto_yes_btn";
     }},
    {"LendingALevel",
     [](Visitor& i, int time) {
         i.Press("main02Window/StarEntry_btn_4");
         i.Press("CardDevelopWindow/crystal_tgl");
         i.Press(Str("CrystalWindow/crystal_place_nilc[", time, "]/click_btn"));
         i.Press("CrystalWindow/develop_card_nilc[5]/click_btn");
         return "CrystalWindow/select_yes_btn";
     }},
    {"EndingAQuest",
     [](Visitor& i, int) {
         i.Press("main02Window/QuestEntry_btn_5");
         return "TaskWindow/Task_nilc[0]/get_item_btn";
     }},
    {"OpeningABox",
     [](Visitor& i, int time) {
         i.Press("main02Window/QuestEntry_btn_5");
         i.Press("TaskWindow/daily_tgl");
         i.See("TaskWindow/Task_nilc[0]");
         for (int done = 0; done < 3 && time == 0; ++done) {
             i.Press("TaskWindow/Task_nilc[0]/get_item_btn");
             i.Press("GetItemWindow/shut_down_btn");
         }
         return time == 0 ? "TaskWindow/box_1_nilc/reward_btn" : "TaskWindow/box_2_nilc/reward_btn";
     }},
    {"TakingAGift",
     [](Visitor& i, int) {
         i.Press("Main01Window/MailEntry_btn_15");
         i.Press("MailWindow/Mail_nilc[0]/click_btn");
         return "MailWindow/confirm2_btn";
     }},
    {"AskingAFriend",
     [](Visitor& i, int time) {
         i.Press("Main01Window/friends_btn_19");
         i.Press("FriendWindow/add_tgl");
         i.Type("FriendWindow/search_input", time == 0 ? "鷺" : "阿渡");
         i.Press("FriendWindow/search_btn");
         return "FriendWindow/add_btn";
     }},
    {"Talking",
     [](Visitor& i, int) {
         i.Press("Main01Window/chat_btn_20");
         i.Type("ChatWindow/chat_input", "帶燈了嗎");
         return "ChatWindow/yes_btn";
     }},
    {"UsingAThing",
     [](Visitor& i, int) {
         i.Press("main02Window/BagEntry_btn_6");
         return "BagWindow/Button_Use";
     }},
    {"Sweeping",
     [](Visitor& i, int) {
         i.Press("main02Window/LevelEntry_btn_2");
         i.See("WorldMap2Window/chapter_1_btn"); // some servers don't say to which of two maps they answer
         i.Press("WorldMap2Window/hard_btn");
         i.Press("WorldMap2Window/chapter_1_btn/click_btn");
         i.Drag("GameLevel2Window/level_scrv", {0, -0.4f});
         i.Press("GameLevel2Window/level_cell_nilc[0]/click_btn");
         i.Press("GameLevel2Window/farming_btn");
         return "level_farmingWindow/start_farming_btn";
     }},
    {"EndingAStory",
     [](Visitor& i, int time) {
         i.Press(GoToChapter(i));
         if (time > 0) return "GetReadyWindow/back_btn"; // the next mission is a fight
         i.Press("PlotWindow/story_tiaoguo_btn");
         return "UIPromptPopWindow/confirm_btn";
     },
     [](Player&) {}},
    {"Fighting",
     [](Visitor& i, int) {
         i.Press(GoToChapter(i));
         i.See("GetReadyWindow");
         i.CantSee("LoadingWindow");
         if (!FindControl("GetReadyWindow/place_0").node) i.PlaceThreeHeroes();
         return "GetReadyWindow/ready_btn";
     },
     [](Player& me) { WinMissions(me, 10101); }},
    {"TakingAName",
     [](Visitor& i, int time) {
         i.Press("Main01Window/rename_btn");
         i.Type("NameWindow/name_inputf", time == 0 ? "青燈行者" : "掌燈的人");
         return "NameWindow/confirm_btn";
     }},
    {"BuyingStamina",
     [](Visitor& i, int) {
         i.Press("CurrencyWindow/energy_img/plus_btn");
         return "BuyVitalityWindow/yes_btn";
     }},
};

/// What goes wrong: before the press, and after it.
struct Mishap {
    const char* name;
    void (*before)(Visitor& i) = [](Visitor&) {};
    void (*after)(Visitor& i) = [](Visitor&) {};
    practice::Habits habits = {};
};
const Mishap Mishaps[] = {
    {"the link breaks before the server has heard", [](Visitor&) {}, [](Visitor& i) { i.network.Break(); }},
    {"the link breaks on the answer's way", [](Visitor& i) { i.network.server.trouble.never = 100; },
     [](Visitor& i) {
         i.Step();
         i.network.server.trouble = {};
         i.network.Break();
     }},
    {"the answer is lost", [](Visitor& i) { i.network.server.trouble.never = 100; },
     [](Visitor& i) {
         i.Wait(0.3f);
         i.network.server.trouble = {};
         i.Wait(22);
     }},
    {"the answer is late", [](Visitor& i) { i.network.server.trouble.late = 100; },
     [](Visitor& i) {
         i.Wait(0.3f);
         i.network.server.trouble = {};
         i.Wait(6);
     }},
    {"the server seems to refuse, and answers all the same",
     [](Visitor& i) {
         i.network.server.trouble = {.seconds = [](int request) { return request == proto::CG_PING ? 0 : 6; },
                                     .words = proto::POWER_IS_MAX_LANG_TYPE};
     },
     [](Visitor& i) {
         i.Wait(7);
         i.network.server.trouble = {};
     }},
    {"the server refuses", [](Visitor& i) { i.network.server.trouble.refused = 100; },
     [](Visitor& i) {
         i.Step();
         i.network.server.trouble = {};
     }},
    {"another device takes over", [](Visitor&) {},
     [](Visitor& i) {
         i.EnterElsewhere();
         i.Press("MainLoginWindow/start_btn");
         i.See("Main01Window");
     }},
    {.name = "the server answers before it tells the rest",
     .habits = {.tellsSceneLast = true, .answersFirst = true, .tellsWholeBag = true, .namesAnything = true}},
    {.name = "the server answers behind all the rest",
     .habits = {.tellsSceneFirst = true, .tellsSceneBackwards = true, .answersLast = true, .isBrief = true}},
};

/// Goes back to the main screen by whatever leads out, as somebody would who reads only signs.
void GoHome(Visitor& i) {
    static constexpr const char* WaysOut[] = {"UIPromptPopWindow/confirm",
                                              "ShowCardWindow/confirm",
                                              "shut_down_btn",
                                              "skip",
                                              "tiaoguo",
                                              "return",
                                              "close",
                                              "Close",
                                              "back_btn",
                                              "Back",
                                              "black",
                                              "cancel",
                                              "veil",
                                              "no_btn",
                                              "colse"};
    static const std::set<std::string> Homes{"Main01Window", "main02Window", "CurrencyWindow", "UIPromptCenterWindow"};
    for (int touches = 0; touches < 40; ++touches) {
        i.Wait(0.5f);
        std::vector<std::pair<std::string, Ref<Scenode>>> reachable;
        bool isHome = true;
        for (const Ref<UIWindowBase>& window : UIManager::UIManagerGo().GetInChildren<UIWindowBase>()) {
            if (Homes.contains(window->Node().Name())) continue;
            isHome = false;
            for (const Ref<Button>& button : window->Node().GetInChildren<Button>())
                if (Obstacle(button->Node()).empty()) reachable.emplace_back(NameIn(button->Node()), &button->Node());
        }
        if (isHome && Obstacle("main02Window/LevelEntry_btn_2").empty()) return;
        Vec2 at{10, 10}; // beside a popup
        for (const char* const way : WaysOut) {
            const auto found = std::ranges::find_if(
                reachable, [&](const auto& button) { return button.first.find(way) != std::string::npos; });
            if (found == reachable.end()) continue;
            at = PlaceOf(*found->second);
            break;
        }
        i.Touch(at);
    }
    i.Press("main02Window/LevelEntry_btn_2"); // says what stands in the way
}

using Facts = std::set<std::string>;
constexpr proto::RedPointType ServersDots[] = {proto::MISSION_REWARD_BOX, proto::QUEST, proto::ACTIVITY, proto::MAIL};

Facts KnownToTheClient() {
    Facts facts{Str("name ", AttributeManager::Name()),
                Str("level ", AttributeManager::HumanLevel().m_level),
                Str("gold ", AttributeManager::GetGoldCoin().amount),
                Str("diamonds ", AttributeManager::GetDiamond().amount),
                Str("experience ", AttributeManager::experience().amount),
                Str("dust ", AttributeManager::GetHeroResolveCurrency().amount),
                Str("stamina ", AttributeManager::GetVitality().m_nowValue)};
    for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList())
        facts.insert(Str("hero ", hero->uuid(), " ", hero->templateid(), " ", hero->level(), " ",
                         hero->properties().at(proto::HERO_SHARED_CRYSTAL_LEVEL_ROLE_PROPERTY)));
    for (const BagEntry& entry : BagManager::Instance().Entries())
        facts.insert(Str("thing ", entry.id, " ", entry.count));
    for (const proto::QuestInfo& quest : TaskInfomation::Instance().GetAllQuestInfo(TaskType::MainLine))
        if (quest.queststatus() != proto::FINISHED_QUEST_STATUS)
            facts.insert(Str("quest ", quest.questid(), " ", int{quest.queststatus()}, " ", quest.destgotnum()));
    for (const proto::MailInfo& letter : MailManager::Instance().Mails())
        facts.insert(Str("letter ", letter.uuid(), " ", int{letter.mailstatus()}, " ", letter.candrawattach()));
    for (const proto::RedPointType type : ServersDots)
        if (RedDotManage::IsDue(type)) facts.insert(Str("dot ", int{type}));
    return facts;
}

Facts KnownToTheServer(Player& me) {
    Facts facts{Str("name ", me.Of<practice::Profile>().name),
                Str("level ", me.Of<practice::Profile>().level),
                Str("gold ", me.Has(practice::Gold)),
                Str("diamonds ", me.Has(practice::Diamonds)),
                Str("experience ", me.Has(practice::HeroExperience)),
                Str("dust ", me.Has(practice::StarDust)),
                Str("stamina ", me.Has(practice::Stamina))};
    for (const practice::Hero& hero : me.Of<practice::Heroes>().all)
        facts.insert(Str("hero ", hero.uuid, " ", hero.row, " ", hero.level, " ", hero.sharedLevel));
    for (const auto& [item, count] : me.Of<practice::Bag>().items) facts.insert(Str("thing ", item, " ", count));
    practice::Replies scene(me);
    for (const auto& [id, tell] : practice::Feature::Scene())
        if (id == MessageId<proto::GCCommonQuestListBuf>()) tell(me, scene);
    const int story = TaskInfomation::Instance().StoryLine() ? TaskInfomation::Instance().StoryLine()->questid() : 0;
    for (const proto::QuestInfo& quest : scene.Find<proto::GCCommonQuestListBuf>()->questinfolist())
        if (quest.questid() != story)
            facts.insert(Str("quest ", quest.questid(), " ", int{quest.queststatus()}, " ", quest.destgotnum()));
    const practice::Replies letters = practice::Ask(me, proto::CGMailListBuf());
    for (const proto::MailInfo& letter : letters.Find<proto::GCMailListBuf>()->mailinfolist())
        if (std::ranges::count(MailManager::Instance().Mails(), letter.uuid(), &proto::MailInfo::uuid)) // it has asked
            facts.insert(Str("letter ", letter.uuid(), " ", int{letter.mailstatus()}, " ", letter.candrawattach()));
    std::map<int, std::string> dots;
    practice::Replies none(me);
    practice::Announce(me, practice::FindMarks{dots}, none);
    for (const proto::RedPointType type : ServersDots)
        if (dots.contains(type)) facts.insert(Str("dot ", int{type}));
    return facts;
}

void ExpectAgreement(Player& me) {
    const Facts client = KnownToTheClient(), server = KnownToTheServer(me);
    for (const std::string& fact : client) EXPECT_TRUE(server.contains(fact)) << "only the client says: " << fact;
    for (const std::string& fact : server) EXPECT_TRUE(client.contains(fact)) << "only the server says: " << fact;
}

class TourOfTroubles : public Tour, public testing::WithParamInterface<Deed> {};
}

TEST_P(TourOfTroubles, LeavesNothingUndecided) {
    const Deed& deed = GetParam();
    i.Expect("接收到数据扫荡数据"); // each sweep is logged so
    int guest = 0;
    for (const Mishap& mishap : Mishaps) {
        SCOPED_TRACE(mishap.name);
        i.network.server.habits = mishap.habits;
        i.Prepare(deed.prepare, ++guest); // after the last mishap somebody else plays on this device
        Player& me = i.network.world.Enter(Str("guest ", guest));
        i.Press("MainLoginWindow/start_btn");
        i.See("Main01Window");
        i.Wait(0.5f);
        ExpectAgreement(me);
        const char* const control = deed.begin(i, 0);
        i.See(control);
        i.Wait(0.5f);
        mishap.before(i);
        i.Press(control);
        mishap.after(i);
        i.Wait(1);
        i.CantSee("ReconnectWindow");
        i.Wait(1); // what an order has brought that was lost shows by itself
        GoHome(i);
        ExpectAgreement(me);
        i.Press(deed.begin(i, 1));
        i.Wait(1);
        GoHome(i);
        ExpectAgreement(me);
        i.EnterElsewhere();
    }
}
INSTANTIATE_TEST_SUITE_P(, TourOfTroubles, testing::ValuesIn(Deeds),
                         [](const auto& deed) { return std::string(deed.param.name); });
