#include "client/remote/ConsoleMessages.h"
#include "tests/engine/Failure.h"
#include <gtest/gtest.h>

using namespace VeskRemoteConsole;
using namespace std::string_literals;

TEST(NetData, PacketsHaveTheirFormToTheByte) {
    const MessageManager manager(true);
    EXPECT_EQ(manager.SerializeMsg(Login2Server{{}, LoginType::SDK, "key", ""}),
              "\x0c\0\0\0Login2Server\1\0\0\0\3\0\0\0key\0\0\0\0"s);
    EXPECT_EQ(manager.SerializeMsg(UseMethod2Server{"C", "M", {"a", "b"}, {}}),
              "\x10\0\0\0UseMethod2Server\1\0\0\0C\1\0\0\0M\2\0\1\0\0\0a\1\0\0\0b\0\0"s);
    EXPECT_EQ(manager.SerializeMsg(LogData2Client{{-2, 0x0102030405060708, "é", "", 3}}),
              "\x0e\0\0\0LogData2Client\xfe\xff\xff\xff\x8\7\6\5\4\3\2\1\2\0\0\0é\0\0\0\0\3\0\0\0"s);
    MethodData method{.methodName = "M"};
    method.paramsDatas.push_back({.paraName = "p", .selectItemValues = {"x"}});
    NetDataWriter writer;
    writer.Put(method);
    EXPECT_EQ(writer.Bytes, "\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\1\0\0\0M\1\0\0\0"s
                            "\0\0\0\0\1\0\0\0p\0\0\0\0\0\0\0\0\1\0\1\0\0\0x"s);
    EXPECT_EQ(NetDataReader(writer.Bytes).Get<MethodData>().paramsDatas.at(0).selectItemValues.at(0), "x");
}

TEST(NetData, AClaimedLengthTakesNoMemory) {
    for (const std::string& bytes : {"\xff\xff\xff\x7f"s, "\xff\xff\xff\x7f" + std::string(100, '\1')})
        EXPECT_EQ(Failure([&] { NetDataReader(bytes).Get<std::string>(); }), "the packet ends too early");
    EXPECT_EQ(Failure([] { NetDataReader("\xff\xff\xff\x7f\0\0\0\0"s).Get<std::vector<ParamsData>>(); }),
              "the packet ends too early");
    EXPECT_EQ(NetDataReader("\xff\xff\xff\xff"s).Get<std::string>(), "");
}

TEST(NetData, AnAnswerThatIsCutOffStillSaysItsCode) {
    const auto answer = NetDataReader("\x66\0\0\0\x09\0\0\0abc"s).Get<Login2Client>();
    EXPECT_EQ(answer.code, LoginCode::WrongKeyOrPassword);
    EXPECT_FALSE(answer.playerID);
    EXPECT_FALSE(answer.appData);
}
