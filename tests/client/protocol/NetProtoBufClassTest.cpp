#include "tools/messages/NetProtoBufClass.h"
#include "message/proto/mail_message_desc.pb.h"

TEST(NetProtoBufClassTest, WritesAMethodForEachMessageAndATableOfAll) {
    using Lines = NetProtoBufClass::Lines;
    EXPECT_EQ(NetProtoBufClass::GetSendList(*proto::CGReadMailBuf::descriptor()),
              (Lines{"public static void SendCGReadMailBuf(string type ,Int64 timestamp,String uuid){",
                     "\tNetMessageType netMessage = (NetMessageType)Enum.Parse(typeof(NetMessageType), type);",
                     "\tCGReadMailBuf cg = new CGReadMailBuf();", "\tcg.timestamp = timestamp;", "\tcg.uuid = uuid;",
                     "\tnetMessage.PackageAndSend(cg);", "}"}));
    const Lines table = NetProtoBufClass::MessageTable();
    const auto place = [&](std::string_view line) { return std::ranges::find(table, line) - table.begin(); };
    EXPECT_EQ(table.front(), "LuaNetMessageType={");
    EXPECT_LT(place("\tCgChatMsg = \"CgChatMsg\","), place("\tCgChatMsg_int = 1601,"));
    EXPECT_LT(place("\tCgChatMsg_int = 1601,"), place("}"));
    EXPECT_EQ(place("}") + 1, std::ssize(table));
}
