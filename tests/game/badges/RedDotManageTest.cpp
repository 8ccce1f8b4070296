#include "engine/device/Files.h"
#include "engine/ui/UIRect.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"
#include "tests/game/badges/DottedEntries.h"

using namespace proto;

namespace {
class RedDotManageTest : public ClientTest {
protected:
    template<class Message> static void Name(std::initializer_list<RedPointType> types) {
        Message message;
        for (const RedPointType type : types) message.add_redpointinfolist()->set_type(type);
        Say(message);
    }
    const ContentAssets m_assets;
};

TEST_F(RedDotManageTest, EachTypeDotsItsButtonUntilItIsSeenTo) {
    const std::map<RedPointType, std::string> buttons{{BAG, ""},
                                                      {NEW_HREO, "CardEntry "},
                                                      {HERO_LEVELUP, "StarEntry "},
                                                      {ACTIVITY, "QuestEntry "},
                                                      {QUEST, "QuestEntry "},
                                                      {MAIL, "MailEntry "},
                                                      {HERO_UPGRADE, ""},
                                                      {DAILY_DRAW, ""},
                                                      {TOWER, ""},
                                                      {NEW_MISSION, ""},
                                                      {HERO_COMPOSE, ""},
                                                      {ITEM_DRAW, ""},
                                                      {MISSION_REWARD_BOX, "LevelEntry "}};
    for (const auto& [type, button] : buttons) {
        SCOPED_TRACE(type);
        Name<GCRedPointListBuf>({});
        EXPECT_EQ(DottedEntries(), "");
        Name<GCRedPointUpdateBuf>({type});
        EXPECT_EQ(DottedEntries(), button);
        RedDotManage::Set(type, false);
        EXPECT_EQ(DottedEntries(), "");
    }
}

TEST_F(RedDotManageTest, AnotherPlayerBeginsWithoutDots) {
    Name<GCRedPointListBuf>({QUEST, BAG});
    EXPECT_EQ(DottedEntries(), "") << "a login's list counts once an update has followed";
    Name<GCRedPointUpdateBuf>({});
    EXPECT_EQ(DottedEntries(), "QuestEntry ") << "the bag knows by itself whether chips are complete";
    Name<GCRedPointListBuf>({NEW_HREO});
    EXPECT_EQ(DottedEntries(), "CardEntry ");
}

TEST_F(RedDotManageTest, LettersThatAreClosedInTheListShowNothing) {
    Name<GCRedPointUpdateBuf>({});
    for (const RedPointStatus status : {RED_POINT_STATUS_CLOSE, RED_POINT_STATUS_OPEN}) {
        GCRedPointListBuf list;
        list.add_redpointinfolist()->set_type(MAIL);
        list.mutable_redpointinfolist(0)->set_redpointstatus(status);
        Say(list);
        EXPECT_EQ(DottedEntries(), status == RED_POINT_STATUS_OPEN ? "MailEntry " : "");
    }
    Name<GCRedPointListBuf>({});
    EXPECT_EQ(DottedEntries(), "MailEntry ") << "what waits is counted, and until then it does";
}

TEST_F(RedDotManageTest, ThePlayerOfAnOlderGameKeepsHisTexts) {
    const char* const old = R"({"Bag":"{\"m_type\":0,\"m_content\":\"1001|2005\",\"m_enumType\":\"\"}"})";
    Files::Write(m_folder / "Record/青 灯7.json", old);
    GCPropertyChangedStringBuf player;
    player.set_roleuuid(7);
    (*player.mutable_properties())[601] = "青 灯";
    Say(player);
    EXPECT_EQ(RedDotManage::GetRedDotIOData(BAG), "1001|2005");
}

TEST_F(RedDotManageTest, WhoeverIsRenamedHasOneRecord) {
    GCChangeNameBuf renamed;
    for (int time = 0; time < 10; ++time) {
        renamed.set_name(Str("name ", time));
        Say(renamed);
        RedDotManage::SaveRedDotIO(BAG, "1");
    }
    EXPECT_EQ(Files::List(m_folder / "Record"), std::vector<std::string>{"name 90.json"});
}

TEST_F(RedDotManageTest, ABadgeIsDrawnOnceOnWhateverHasNone) {
    Scenode& button = Scenode::Create("button");
    UIRect& rect = button.Add<UIRect>();
    RedDotManage::RemoveRedDot(rect);
    EXPECT_EQ(button.ChildCount(), 0);
    for (int time = 0; time < 2; ++time) RedDotManage::AddRedDot(RedDotType::Dot, rect, UIRectPlus::Edge::RightAndTop);
    ASSERT_EQ(button.ChildCount(), 1);
    const UIRect& badge = UIRect::Get(button.Child(0));
    EXPECT_EQ(badge.Size(), (Vec2{24, 24}));
    EXPECT_EQ(button.Child(0).LocalPosition(), (Vec3{38, 38, 0}));
    RedDotManage::RemoveRedDot(rect);
    RedDotManage::ChangeRedDot(RedDotType::New, rect, UIRectPlus::Edge::LeftAndBottom);
    EXPECT_EQ(button.Child(0).LocalPosition(), (Vec3{-38, -38, 0}));
    EXPECT_FALSE(button.Child(0).IsActive()) << "it stays hidden";
}
}
