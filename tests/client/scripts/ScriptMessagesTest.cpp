#include "client/messaging/GameNetCommand.h"
#include "client/messaging/NetDataManage.h"
#include "client/net/PairSocket.h"
#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "client/scripts/LuaEnvironment.h"
#include "client/scripts/LuaNetDataManage.h"
#include "client/tables/StringPlus.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/test_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"
#include <google/protobuf/descriptor.h>

using namespace proto;

namespace {
class ScriptMessagesTest : public ClientTest {
protected:
    ScriptMessagesTest() {
        ApplicationManager::s_launch = [](ApplicationManager&) {};
        ApplicationManager::Start(ApplicationSettings());
        PairEnd::ReplaceNetwork([this](const ServerAddress&) { return m_server = std::make_shared<PairEnd>(); });
        GameNetCommand::ConnectToServerNew(1, "127.0.0.1");
        Engine::Step(0);
    }

    /// The id and the message that a call of a sender brings to the server.
    std::string Sent(const std::string& call) {
        m_lua.Run("LuaNetSendManage." + call, "test");
        FrameCutter frames;
        frames.Add(m_server->Take());
        std::string_view envelope;
        std::string sent;
        while (frames.Next(envelope)) {
            const auto message = ParseMessage<GameBaseProtobufMessage>(envelope);
            sent += Str(int{message->code()}, " ", MessageText(*ParseMessage(message->code(), message->content())));
        }
        return sent;
    }

    std::shared_ptr<PairEnd> m_server;
    LuaEnvironment m_lua{nullptr};
};

/// What scripts say after the id and the timestamp.
constexpr std::string_view Senders[] = {
    "CGBulletScreenListBuf chapter section performance",
    "CGSendBulletScreenBuf chapter section performance position content",
    "CGReportBulletScreenBuf bulletScreenId",
    "CGLikeBulletScreenBuf bulletScreenId",
    "CGBulletScreenOptionBuf option",
    "CGChatMsgBuf scope destRoleName destRoleUUID content",
    "CGSelectOptionBuf tag selected",
    "CGHeroLeveUpBuf uuid upLevel",
    "CGHeroQualityUpBuf HeroQualityUpInfoList",
    "CGHeroLockBuf uuid",
    "CGHeroUnlockBuf uuid",
    "CGHeroResolveBuf uuids",
    "CGHeroBackLevelBuf uuid",
    "CGPutSharedCrystalBuf heroUuid index",
    "CGRemoveSharedCrystalBuf index",
    "CGKillCdSharedCrystalBuf index",
    "CGChangeNameBuf name",
    "CGChangeHeadImageBuf headImageId",
    "CGChangeHeadFrameBuf headFrameId",
    "CGChangeBirthdayBuf birthday",
    "CGChangeAddressBuf country province address",
    "CGChangeSignBuf sign",
    "CGChangeSignSoundBuf soundUrl",
    "CGBagUpdateBuf bagId",
    "CGUseItemBuf bagId index count wearType wearerId",
    "CGSellItemBuf bagId index count",
    "CGMailListBuf queryIndex boxType",
    "CGReadMailBuf uuid",
    "CGDrawMailAttachBuf uuid",
    "CGOpenMissionBuf missionId missionFightType",
    "CGOpenMissionStageBuf missionStageId missionFightType",
    "CGEnterMissionStageMapBuf missionFightType",
    "CGDrawMissionStageRewardBuf missionStageId drawIndex missionFightType",
    "CGCleanMissionBuf missionFightType missionId num",
    "CGPlayerLoginBuf account password serverId terminalInfos",
    "CGPlayerCookieLoginBuf tokenValue serverId terminalInfos",
    "CGPlayerReconnectionBuf loginToken",
    "CGShopInfoBuf shopType",
    "CGShopBuyBuf shopType shopId count",
    "CGDrawTowerRewardBuf boxType stageRewardId",
};
constexpr std::string_view SendersWithoutMore =
    "CGPingBuf CGOpenSharedCrystalDlgBuf CGBuySharedCrystalItemBuf CGRandomNameBuf CGOpenChangeNameDlgBuf "
    "CGOpenBuyPowerDlgBuf CGBuyPowerBuf CGPowerTipsBuf CGOpenBuyHeroCapacityNumDlgBuf CGBuyHeroCapacityNumBuf "
    "CGDeleteAllMailWithoutAttachBuf CGDrawAllMailAttachBuf CGEnterSceneBuf CGTestStringBuf CGTestBattleBuf "
    "CGOpenTowerBuf";
}

TEST_F(ScriptMessagesTest, EverySenderTakesWhatScriptsSay) {
    std::map<std::string, std::string> known;
    for (const MessageKind& kind : MessageKinds()) {
        if (!kind.empty) continue;
        const google::protobuf::Descriptor& fields = *kind.empty->GetDescriptor();
        std::string& names = known[fields.name()] = fields.name();
        for (int i = 1; i < fields.field_count(); ++i) names += " " + fields.field(i)->name();
    }
    const auto check = [&](std::string_view sender) {
        const std::string name(sender.substr(0, sender.find(' ')));
        EXPECT_EQ(known[name], sender);
        EXPECT_NO_THROW(m_lua.Run(Str("assert(LuaNetSendManage.Send", name, ")"), "test")) << name;
    };
    for (const std::string_view sender : Senders) check(sender);
    for (const std::string_view sender : StringPlus::SplitDelimiter(' ', SendersWithoutMore)) check(sender);
}

TEST_F(ScriptMessagesTest, ArgumentsFillTheFieldsInTheirOrder) {
    for (const auto& [call, sent] : std::initializer_list<std::pair<std::string, std::string>>{
             {"SendCGShopBuyBuf('CgShopBuy', 7, 1, 2, 3)",
              R"(2403 {"timestamp":"7","shopType":1,"shopId":2,"count":3})"},
             {"SendCGOpenTowerBuf('2501', 7)", R"(2501 {"timestamp":"7"})"},
             {"SendTest('CgTest', true, 5)", R"(9001 {"testint":5,"testbool":true})"},
             {"SendCGChatMsgBuf('CgChatMsg', 1, 4, 'Ann', '77', '你好')",
              R"(1601 {"timestamp":"1","scope":4,"destRoleName":"Ann","destRoleUUID":"77","content":"你好"})"},
             {"SendCGDrawTowerRewardBuf('CgDrawTowerReward', 1, 'StageReward', 3)",
              R"(2505 {"timestamp":"1","boxType":"STAGE_REWARD","stageRewardId":3})"},
             {"SendCGPlayerCookieLoginBuf('CgPlayerCookieLogin', 1, 'guest', 0, { { auth = 'guest' } })",
              R"(1002 {"timestamp":"1","tokenValue":"guest","terminalInfos":{"auth":"guest"}})"},
             {"SendCGHeroResolveBuf('CgHeroResolve', 1, { { 9000000000000000001, 2 }, 3 })",
              R"(1712 {"timestamp":"1","uuids":["9000000000000000001","2","3"]})"},
             {"SendCGHeroQualityUpBuf('CgHeroQualityUp', 1, { { uuid = 7, resUuids = '8&9' }, { uuid = 1 } })",
              R"(1710 {"timestamp":"1","HeroQualityUpInfoList":[{"uuid":"7","resUuids":["8","9"]},{"uuid":"1"}]})"},
             // A battle begins with its formation alone.
             {"SendCGStartMissionBuf('CgFormationInfo', 2, 10101, { 5, 6 }, 1)",
              R"(1432 {"timestamp":"2","formationType":1,"formationIdList":["5","6"]})"},
             {"SendCGStartTowerBattleBuf('CgFormationInfo', 2, 3, { 5 })",
              R"(1432 {"timestamp":"2","formationType":2,"formationIdList":["5"]})"},
             {"SendCGFuncUpdateBuf('CgFuncUpdate', 1, 106)", ""},
         })
        EXPECT_EQ(Sent(call), sent) << call;
}

TEST_F(ScriptMessagesTest, AWrongCallSendsNothing) {
    for (const char* call :
         {"SendCGShopBuyBuf('cgshopbuy', 7, 1, 2, 3)", "SendCGShopBuyBuf()",
          "SendCGShopBuyBuf('CgShopBuy', 7, 1, 5000000000, 3)", "SendCGShopBuyBuf('CgShopBuy', 'x')"}) {
        EXPECT_NE(Failure([&] { Sent(call); }), "none") << call;
        EXPECT_EQ(m_server->Take(), "") << call;
    }
}

TEST_F(ScriptMessagesTest, ReceivedMessagesBecomeTables) {
    GCTestBuf message;
    message.set_testbool(true);
    message.mutable_testinfo()->set_testinfo("deep");
    message.add_testints(4);
    (*message.mutable_testmap())[601] = "Ann";
    const Value read = LuaNetDataManage::Read(MessageId<GCTestBuf>(), message.SerializeAsString());
    EXPECT_EQ(WriteJson(read["testbool"]), "true");
    EXPECT_EQ(WriteJson(read["testint"]), "0");
    EXPECT_EQ(WriteJson(read["testinfo"]["testinfo"]), "\"deep\"");
    EXPECT_EQ(WriteJson(read["testints"]), "[4]");
    EXPECT_EQ(WriteJson(read["testmap"]), R"({"601":"Ann"})");
}

TEST_F(ScriptMessagesTest, TestDataIsReadOnce) {
    EXPECT_FALSE(LuaNetDataManage::GetTestData());
    GCTestBuf message;
    message.set_testint(5);
    NetDataManage::Add(message);
    const std::optional<ScriptRecords> data = LuaNetDataManage::GetTestData();
    ASSERT_TRUE(data && data->size() == 1);
    EXPECT_EQ(data->front().GetValue("Testint"), "5");
    EXPECT_EQ(data->front().GetType("Testbool"), "bool");
    EXPECT_FALSE(LuaNetDataManage::GetTestData());
}
