#include "client/protocol/MessageIds.h"
#include "engine/object/Log.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "message/proto/tower_message_desc.pb.h"
#include <gtest/gtest.h>

using namespace proto;

namespace {
std::string Bytes(std::string_view hex) {
    std::string bytes;
    for (size_t i = 0; i < hex.size(); ++i) {
        if (hex[i] != ' ') bytes += static_cast<char>(std::stoi(std::string(hex.substr(i++, 2)), nullptr, 16));
    }
    return bytes;
}

/// The error lines that are logged while it lives.
struct Errors {
    std::vector<std::string> lines;
    int subscription = Log::Subscribe([this](const LogLine& line) {
        if (line.level == LogLevel::Error) lines.push_back(line.text);
    });
    ~Errors() { Log::Unsubscribe(subscription); }
};
}

TEST(MessageIds, NameEveryMessageBothWays) {
    for (const MessageKind& kind : MessageKinds()) {
        SCOPED_TRACE(kind.schemaName);
        EXPECT_EQ(FindMessageKind(kind.id), &kind);
        EXPECT_EQ(FindMessageKind(kind.schemaName), &kind);
        EXPECT_EQ(FindMessageKind(kind.scriptName), &kind);
        ASSERT_EQ(kind.empty != nullptr, kind.id >= 1000);
        if (!kind.empty) continue;
        EXPECT_EQ(MessageIdOf(*kind.empty), kind.id);
        // No message of the file lacks its id, and no record has one.
        const google::protobuf::FileDescriptor& file = *kind.empty->GetDescriptor()->file();
        for (int i = 0; i < file.message_type_count(); ++i) {
            const google::protobuf::Descriptor* type = file.message_type(i);
            const int id = type->options().GetExtension(net_message_type);
            ASSERT_EQ(id != 0, type->name().ends_with("Buf")) << type->name();
            if (id == 0) continue;
            EXPECT_EQ(FindMessageKind(id)->empty->GetDescriptor(), type);
        }
    }
    EXPECT_EQ(MessageId<CGShopBuyBuf>(), 2403);
    EXPECT_EQ(FindMessageKind("CgShopBuy")->id, 2403);
    EXPECT_EQ(FindMessageKind("cgshopbuy"), nullptr);
    EXPECT_EQ(FindMessageKind(2202), nullptr);
}

TEST(MessageIds, EnumNamesAreThoseOfTheScripts) {
    EXPECT_EQ(EnumName(RedPointStatus_descriptor(), RED_POINT_STATUS_OPEN), "Open");
    EXPECT_EQ(EnumName(MissionStatus_descriptor(), MISSION_STATUS_PASSED_STORY), "PassedStory");
    EXPECT_EQ(EnumName(ClientHitWindowType_descriptor(), OP_CARD__BREAKTHROUGH_HINT), "OpCardBreakthroughHint");
    EXPECT_EQ(EnumName(LangConstantsType_descriptor(), VIP10_LANG_TYPE), "Vip10LangType");
    EXPECT_EQ(EnumName(HeroQuality_descriptor(), SP_STAR1_QUALITY), "SpStar1Quality");
    EXPECT_EQ(EnumName(HeroQuality_descriptor(), 18), "18");
}

TEST(Messages, KeepTheirFormOnTheWire) {
    struct Case {
        int id;
        const char *wire, *text;
    };
    for (
        const Case& c : {
            Case{1002, "08 01 6A 0D 0A 04 61757468 12 05 6775657374",
                 R"({"timestamp":"1","terminalInfos":{"auth":"guest"}})"},
            Case{1402, "6A 08 08 D904 12 03 616263", R"({"properties":{"601":"abc"}})"},
            Case{1506, "58 AF02 800101", R"({"clientHitWindowType":"OP_MAIL_HINT","cancelButton":true})"},
            Case{1601, "58 04 72 01 78", R"({"scope":4,"content":"x"})"},
            Case{1710, "5A 05 08 07 12 01 09", R"({"HeroQualityUpInfoList":[{"uuid":"7","resUuids":["9"]}]})"},
            Case{1802, "72 06 A806 01 C806 05", R"({"enemyInfoList":[{"templateId":1,"positionIndex":"FIVE"}]})"},
            Case{
                1804, "62 0C AA06 00 B206 00 CA0C 00 E812 01",
                R"({"battleReportRecordInfo":{"RecordContentInfoStartBattleReports":[{}],)"
                R"("recordContentInfoEndBattleReports":[{}],"roundReportRecordInfos":[{}],"battleResult":"ATTACKER"}})"},
            Case{2901, "08 02 5A 04 08 05 10 01", R"({"timestamp":"2","info":{"guideId":5,"state":"START"}})"},
            Case{9001, "08 D1E501 60 01 7A 0D 0A 0B 647361666A6B616C736A66 8201 02 01 02 AA01 04 08 02 10 63",
                 R"({"timestamp":"29393","testbool":true,"testinfo":{"testinfo":"dsafjkalsjf"},"testints":[1,2],)"
                 R"("testenummap":{"2":"TEST99"}})"},
            // Fields that the schema doesn't know stay, but don't show.
            Case{1004, "28 01", "{}"},
            Case{1705, "60 07 58 05", R"({"uuid":"7"})"},
        }) {
        SCOPED_TRACE(c.id);
        const auto message = ParseMessage(c.id, Bytes(c.wire));
        ASSERT_TRUE(message);
        EXPECT_EQ(MessageText(*message), c.text);
        EXPECT_EQ(message->SerializeAsString(), Bytes(c.wire));
    }
}

TEST(Messages, TravelInAnEnvelope) {
    CGShopBuyBuf order;
    order.set_shopid(5);
    GameBaseProtobufMessage envelope;
    envelope.set_code(static_cast<NetMessageType>(MessageId<CGShopBuyBuf>()));
    envelope.set_content(order.SerializeAsString());
    EXPECT_EQ(envelope.SerializeAsString(), Bytes("08 E312 5A 02 60 05"));
    // A number that no message has is still there to route by.
    EXPECT_EQ(ParseMessage<GameBaseProtobufMessage>(Bytes("08 9A11"))->code(), 2202);
}

TEST(Messages, DamagedBytesGiveNoneAndOneClearLine) {
    struct Case {
        int id;
        const char *wire, *reason;
    };
    const char* const damaged = "it is cut short or damaged";
    for (const Case& c : {
             Case{1601, "72 05 6869", damaged},
             Case{1602, "82", damaged},
             Case{2404, "58 FFFFFFFFFFFFFFFFFFFF 01", damaged},
             Case{1601, "72 02 C328", "proto.CGChatMsgBuf.content"},
             Case{1402, "6A 06 08 01 12 02 C328", "invalid UTF-8"},
             Case{2202, "08 01", "no class has this id"},
         }) {
        SCOPED_TRACE(c.wire);
        Errors errors;
        EXPECT_EQ(ParseMessage(c.id, Bytes(c.wire)), nullptr);
        ASSERT_EQ(errors.lines.size(), 1u);
        const std::string& line = errors.lines[0];
        EXPECT_TRUE(line.starts_with(Str("message ", c.id, " "))) << line;
        EXPECT_NE(line.find(Str(" of ", Bytes(c.wire).size(), " bytes")), std::string::npos) << line;
        EXPECT_NE(line.find(c.reason), std::string::npos) << line;
    }
}

TEST(Messages, WithEndlessListsAreRefused) {
    const auto isRead = [](int orders, int heroes) {
        CGHeroQualityUpBuf ask;
        for (int i = 0; i < orders; ++i) ask.add_heroqualityupinfolist();
        for (int i = 0; i < heroes; ++i) ask.mutable_heroqualityupinfolist(0)->add_resuuids(i);
        return ParseMessage(MessageIdOf(ask), ask.SerializeAsString()) != nullptr;
    };
    Errors errors;
    EXPECT_TRUE(isRead(4000, 4000));
    EXPECT_FALSE(isRead(6000, 0));
    EXPECT_FALSE(isRead(1, 6000));
    ASSERT_EQ(errors.lines.size(), 2u);
    EXPECT_TRUE(errors.lines[0].ends_with("one of its lists is too long")) << errors.lines[0];
}

/// Each takes three bytes there, and would take a hundred times as much.
TEST(Messages, WithEndlessRecordsAreRefusedThoughEachListIsShort) {
    GCTowerBattleReportBuf report;
    for (int round = 0; round < 30; ++round) {
        auto& actions = *report.mutable_battlereportrecordinfo()->add_roundreportrecordinfos();
        for (int i = 0; i < 4000; ++i) actions.add_actionreportrecordinfos();
    }
    Errors errors;
    EXPECT_EQ(ParseMessage(MessageIdOf(report), report.SerializeAsString()), nullptr);
    ASSERT_EQ(errors.lines.size(), 1u);
    EXPECT_TRUE(errors.lines[0].ends_with("it has too many records")) << errors.lines[0];
}

TEST(Messages, KeepLittleOfWhatTheGameDoesNotKnow) {
    std::string parts;
    for (int i = 0; i < 10'000; ++i) parts += std::string("\x7A\0", 2);
    EXPECT_LT(ParseMessage(1501, parts)->SpaceUsedLong(), 1000u);
}
