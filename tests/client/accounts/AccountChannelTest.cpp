#include "client/accounts/AccountMessages.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/accounts/JsonNetworkService.h"
#include "client/accounts/ResendMessageManager.h"
#include "client/files/RecordManager.h"
#include "client/net/PairSocket.h"
#include "client/net/secrecy/MsgCompressGzip.h"
#include "client/protocol/Frames.h"
#include "client/values/Secrets.h"
#include "tests/client/ClientTest.h"
#include "tests/client/net/ServerKey.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"

namespace {
/// The types of the messages that come out of the pieces, and what was complained about.
struct Received {
    JsonNetworkService codec;
    NetworkNews news;

    std::string Types(std::initializer_list<std::string_view> pieces) {
        for (const std::string_view piece : pieces) EXPECT_TRUE(codec.SpiltMessage(piece, news));
        std::string types;
        for (const NetWorkMessage& message : std::exchange(news.messages, {})) types += message.m_MessageType + " ";
        return types;
    }
};
}

TEST(AccountText, IsCutWhereverTheNetworkCutsIt) {
    const std::string stream = R"({"MT":"A","Content":"水<FCP:AND>火"}&&{"MT":"B"}&{"MT":"C"}&)";
    for (size_t first = 0; first < stream.size(); ++first) {
        Received received;
        const std::string_view all = stream;
        EXPECT_EQ(received.Types({all.substr(0, first), all.substr(first)}), "A B C ") << first;
    }
    Received received;
    received.codec.SpiltMessage(stream, received.news);
    EXPECT_EQ(std::exchange(received.news, {}).messages[0].m_data["Content"], Value("水&火"));
    EXPECT_EQ(received.Types({R"({"MT":)"}), "");
    received.codec.Connect(); // half a message of the last connection is gone
    EXPECT_EQ(received.Types({R"({"MT":"D"}&)"}), "D ");
}

TEST(AccountText, MayComePackedWhateverIsSent) {
    const std::string text = Str(R"({"MT":"A","Content":")", std::string(MsgCompressGzip::CompressLimit, 'x'), R"("})");
    const std::string packed = MsgCompressGzip::CompressString(text);
    ASSERT_LT(packed.size(), 200u);
    Received received;
    EXPECT_EQ(received.Types({packed, "&", R"({"MT":"B"}&)"}), "A B ");
}

TEST(AccountText, AMessageWithoutAnEndIsNotKept) {
    const Quiet quiet;
    Received received;
    const std::string piece(1 << 16, 'x');
    size_t pieces = 0;
    while (received.codec.SpiltMessage(piece, received.news) && pieces < 10000) ++pieces;
    EXPECT_EQ(pieces, LongestMessage / piece.size());
}

/// Some bytes of it become megabytes of values, and many such messages may wait.
TEST(AccountText, APackedMessageWithEndlessValuesIsRefused) {
    const Quiet quiet;
    Received received;
    std::string zeros = R"({"MT":"A","list":[0)";
    for (int i = 0; i < 2000; ++i) zeros += ",0";
    EXPECT_EQ(received.Types({MsgCompressGzip::CompressString(zeros + "]}"), "&", R"({"MT":"B"}&)"}), "B ");
    EXPECT_EQ(quiet.Lines().size(), 1u);
}

TEST(AccountText, NumberedMessagesComeOnceAndInOrder) {
    const auto numbered = [](int code) { return Str(R"({"MT":")", code, R"(","MsgCode":)", code, "}&"); };
    const Quiet quiet;
    Received received;
    EXPECT_EQ(received.Types({numbered(0), numbered(1), numbered(1), numbered(3), R"({"MT":"x"}&)", numbered(2)}),
              "0 1 3 x ");
    EXPECT_EQ(quiet.Lines(), (std::vector<std::string>{"MsgCode error currentCode 2 server code 1",
                                                       "MsgCode error currentCode 2 server code 3",
                                                       "MsgCode error currentCode 4 server code 2"}));
    received.codec.Connect();
    EXPECT_EQ(received.Types({numbered(0), numbered(INT_MAX), numbered(INT_MAX)}), "0 2147483647 ");
}

TEST(AccountText, ADamagedMessageCostsItselfAndKeepsItsSecrets) {
    const Quiet quiet;
    Received received;
    EXPECT_EQ(received.Types({R"({"MT":"A","pw":"moon)", R"(&{"Content":"no type"}&[1]&{"MT":"B"}&)"}), "B ");
    ASSERT_EQ(quiet.Lines().size(), 3u);
    EXPECT_EQ(quiet.Lines()[0].find("moon"), std::string::npos) << quiet.Lines()[0];
}

TEST(AccountText, WhereAnswersAreSignedAnUnsignedOneCountsForNothing) {
    const ServerKey server, other;
    const auto signedBy = [](const ServerKey& key) {
        const std::string answer = R"({"MT":"UserLogin2Client"})";
        return WriteJson(Value::Map{{"msg", answer}, {"sign", key.Sign(answer)}}) + "&";
    };
    const Quiet quiet;
    Received received{.codec = JsonNetworkService(false, EncryptionService(true, server.Xml(false))), .news = {}};
    EXPECT_EQ(received.Types({signedBy(server)}), "UserLogin2Client ");
    EXPECT_EQ(received.Types({R"({"MT":"UserLogin2Client"}&{"MT":"HB"}&)", signedBy(other)}), "HB ");
    EXPECT_EQ(quiet.Lines().size(), 2u);
}

TEST(Secrets, AreHiddenHoweverDeepTheyStand) {
    for (const auto& [text, masked] : std::initializer_list<std::pair<std::string, std::string>>{
             {R"({"pw":"a\"b\\","n":"c"})", R"({"pw":"***","n":"c"})"},
             {R"({"typeKey" : 12,"n":3})", R"({"typeKey" : ***,"n":3})"},
             {R"({"Content":"{\"user\":{\"typeKey\":\"a\\\"b\",\"n\":1}}"})",
              R"({"Content":"{\"user\":{\"typeKey\":\"***\",\"n\":1}}"})"},
             {R"({"loginToken":"cut of)", R"({"loginToken":"***)"},
             {R"({"tokenValue":"","pw":)", R"({"tokenValue":"***","pw":)"},
             {R"({"parameters":["a]b","c"],"deviceUniqueIdentifier":"d"})",
              R"({"parameters":[***],"deviceUniqueIdentifier":"***"})"},
             {"the pw is not shown", "the pw is not shown"},
         })
        EXPECT_EQ(MaskSecrets(text), masked) << text;

    const Value kept =
        ParseJson(R"({"MT":"a","Content":"{\"typeKey\":7,\"users\":[{\"pw\":null,\"n\":1}]}","text":"{pw"})");
    EXPECT_EQ(WriteJson(MaskSecrets(kept)),
              R"({"MT":"a","Content":"{\"typeKey\":\"***\",\"users\":[{\"pw\":\"***\",\"n\":1}]}","text":"{pw"})");
}

namespace {
class AccountChannelTest : public ClientTest {
protected:
    AccountChannelTest() {
        ApplicationManager::s_launch = [](ApplicationManager&) {};
        ApplicationManager::Start(ApplicationSettings());
        PairEnd::ReplaceNetwork([this](const ServerAddress&) { return m_server = std::make_shared<PairEnd>(); });
        JsonMessageProcessingController::Init();
        ResendMessageManager::Init();
        JsonMessageProcessingController::ConnectToServer(1, "127.0.0.1");
        Engine::Step(0);
    }

    template<class Record> void Answer(const Record& answer) {
        const Value message = Value::Map{{"Content", JsonUtils::ToJson(answer)}, {"MT", TypeName<Record>()}};
        m_server->Send(WriteJson(message) + "&");
        Engine::Step(0);
    }
    void LogIn(const std::string& userID) {
        UserLogin2Client answer;
        answer.user.userID = userID;
        Answer(answer);
    }
    /// What the server gets in the next two seconds.
    std::string Sent() {
        Wait(2.2f);
        return m_server->Take();
    }

    std::shared_ptr<PairEnd> m_server;
};
}

TEST_F(AccountChannelTest, RecordsTravelUnderTheNamesOfTheirClasses) {
    JsonMessageProcessingController::SendMessage(RemeedCodeUse2Server{"a&b"});
    EXPECT_EQ(m_server->Take(), R"({"Content":"{\"code\":\"a<FCP:AND>b\"}","MT":"RemeedCodeUse2Server"}&)");
    JsonMessageProcessingController::SendMessage(UserLogout2Server());
    EXPECT_EQ(m_server->Take(), R"({"Content":"{}","MT":"UserLogout2Server"}&)");

    std::string heard;
    GlobalEvent::AddTypeEvent<RemeedCodeUse2Client>(
        [&](const RemeedCodeUse2Client& answer) { heard += Str(answer.rewardDatas.at(0).key, " "); });
    GlobalEvent::AddTypeEvent<RequsetAreadyBindPlatform2Client>(
        [&](const RequsetAreadyBindPlatform2Client& answer) { heard += EnumName(answer.areadyBindPlatforms.at(0)); });
    GlobalEvent::AddEvent(JsonMessageProcessingController::ErrorCodeMessage, [&](const EventArgs& args) {
        heard += Str("code ", std::any_cast<const CodeMessageBase*>(args.at(0))->code, " ");
    });
    RemeedCodeUse2Client gift;
    gift.code = ErrorCodeDefine::RedeemCode_Overdue;
    gift.rewardDatas = {{"Item", "moon", 1}};
    Answer(gift);
    RequsetAreadyBindPlatform2Client bound;
    bound.areadyBindPlatforms = {LoginPlatform::Steam};
    Answer(bound);
    EXPECT_EQ(heard, "moon code 30002 Steam");
}

TEST_F(AccountChannelTest, WhoAsksWithoutALinkHearsSo) {
    std::string heard;
    GlobalEvent::AddTypeEvent<RemeedCodeUse2Client>([&](const RemeedCodeUse2Client& answer) {
        heard += Str(answer.code, " ");
        if (heard.size() < 20) JsonMessageProcessingController::SendMessage(RemeedCodeUse2Server{"again"});
    });
    GlobalEvent::AddTypeEvent<UserRegister2Client>(
        [&](const UserRegister2Client& answer) { heard += Str(answer.code, answer.typeKey, " "); });
    const Quiet quiet;
    JsonMessageProcessingController::SendMessage(UserRegister2Server{.typeKey = "moon"});
    JsonMessageProcessingController::SendMessage(UserRegister2Server{.typeKey = "sun"});
    Answer(UserRegister2Client());
    m_server->Close();
    Wait(0.1f);
    EXPECT_EQ(std::exchange(heard, ""), "0 -1sun ") << "answers come in their order";
    JsonMessageProcessingController::SendMessage(RemeedCodeUse2Server{"x"});
    EXPECT_EQ(heard, "");
    Wait(1);
    EXPECT_EQ(heard, "-1 -1 -1 -1 -1 -1 -1 ");
}

TEST_F(AccountChannelTest, WhatWasAskedOverAnEarlierLinkIsAnsweredOnce) {
    std::string heard;
    GlobalEvent::AddTypeEvent<UserRegister2Client>(
        [&](const UserRegister2Client& answer) { heard += Str(answer.code, answer.typeKey, " "); });
    JsonMessageProcessingController::SendMessage(UserRegister2Server{.typeKey = "moon"});
    JsonMessageProcessingController::ConnectToServer(2, "127.0.0.1");
    JsonMessageProcessingController::SendMessage(UserRegister2Server{.typeKey = "sun"});
    Wait(0.1f);
    EXPECT_EQ(std::exchange(heard, ""), "-1moon ");
    Answer(UserRegister2Client());
    EXPECT_EQ(heard, "0 ");
}

TEST_F(AccountChannelTest, OnlyAnswersAreEverMade) {
    const Quiet quiet;
    Answer(UserLogout2Server());
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"No MessgaeType :UserLogout2Server"});
}

TEST_F(AccountChannelTest, RequestsAreRepeatedUntilTheirAnswerComes) {
    int answered = 0;
    const auto count = [&](const MessageClassInterface* answer) { answered += answer ? 1 : 100; };
    ResendMessageManager::AddResendMessage(RemeedCodeUse2Server{"x"}, "RemeedCodeUse2Client", count, false);
    ResendMessageManager::AddResendMessage(RemeedCodeUse2Server{"x"}, "RemeedCodeUse2Client", count, false);
    ResendMessageManager::AddResendMessage(SendSMSData2Server(), "ReplySendSMS2Client", {}, true);
    EXPECT_EQ(Sent(), "");
    ResendMessageManager::SetResending(true);
    const std::string once = R"({"Content":"{\"code\":\"x\"}","MT":"RemeedCodeUse2Server"}&)";
    EXPECT_EQ(Sent(), once + once);
    Answer(RemeedCodeUse2Client());
    Answer(RemeedCodeUse2Client());
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(Sent(), "");
}

TEST_F(AccountChannelTest, OfWhomTheServerNamesWithoutEndNothingIsKept) {
    ResendMessageManager::AddResendMessage(RemeedCodeUse2Server{"x"}, "RemeedCodeUse2Client", {}, false);
    for (int player = 0; player < 100; ++player) LogIn(Str("player ", player));
    EXPECT_EQ(RecordManager::GetData("ResendMsgFile")->cells.size(), 2u) << "the first one's request, and nobody's";
}

TEST_F(AccountChannelTest, EachPlayerKeepsHisOwnRequests) {
    ResendMessageManager::SetResending(true);
    const auto ask = [](const char* code) {
        ResendMessageManager::AddResendMessage(RemeedCodeUse2Server{code}, "RemeedCodeUse2Client", {}, false);
    };
    const auto codes = [this] {
        std::string codes;
        const std::string sent = Sent();
        for (const char code : {'1', '2', '3'})
            if (sent.find(Str("\\\"", code, "\\\"")) != sent.npos) codes += code;
        return codes;
    };
    ask("1"); // before anybody has logged in
    LogIn("Ann");
    ask("2");
    EXPECT_EQ(codes(), "12");
    LogIn("Bo");
    EXPECT_EQ(codes(), "");
    ask("3");
    LogIn("Ann");
    LogIn("Ann");
    EXPECT_EQ(codes(), "12");
    LogIn("Bo");
    EXPECT_EQ(codes(), "3");
}
