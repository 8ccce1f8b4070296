#include "game/badges/RedDotManage.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/game/GameServer.h"

using namespace proto;

namespace {
class RedDotManageTest : public ClientTest {
protected:
    template<class Message> static void Name(std::initializer_list<RedPointType> types) {
        Message message;
        for (const RedPointType type : types) message.add_redpointinfolist()->set_type(type);
        Say(message);
    }
    /// The buttons that carry a dot.
    static std::string Dotted() {
        std::string names;
        for (const auto& [name, entry] : DescribeEnum(MainInterfaceRPEntry()))
            if (RedDotManage::CheckRedPointStatus(entry)) names += Str(name, " ");
        return names;
    }
    const ContentAssets m_assets;
};

TEST_F(RedDotManageTest, EachTypeDotsItsButtonUntilItIsSeenTo) {
    const std::map<RedPointType, std::string> buttons{
        {BAG, "BagEntry "},        {NEW_HREO, "CardEntry "}, {HERO_LEVELUP, "StarEntry "},
        {ACTIVITY, "QuestEntry "}, {QUEST, "QuestEntry "},   {MAIL, "MailEntry "},
        {HERO_UPGRADE, ""},        {DAILY_DRAW, ""},         {TOWER, ""}};
    for (const auto& [type, button] : buttons) {
        SCOPED_TRACE(type);
        Name<GCRedPointListBuf>({});
        EXPECT_EQ(Dotted(), "");
        Name<GCRedPointUpdateBuf>({type});
        EXPECT_EQ(Dotted(), button);
        RedDotManage::Set(type, false);
        EXPECT_EQ(Dotted(), "");
    }
}

TEST_F(RedDotManageTest, AnotherPlayerBeginsWithoutDots) {
    Name<GCRedPointListBuf>({MAIL, QUEST, BAG});
    EXPECT_EQ(Dotted(), "BagEntry QuestEntry MailEntry ");
    Name<GCRedPointListBuf>({NEW_HREO});
    EXPECT_EQ(Dotted(), "CardEntry ");
}
}
