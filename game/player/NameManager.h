#pragma once
#include <string>
#include <string_view>

/// What players may call themselves. The server's answers come as OP_NAME_GETRONDOMNAME and OP_NAME_CHANGENAME.
class NameManager {
public:
    static void SendRondomName();
    static void SendChangeName(std::string nameStr);

    /// What is wrong with the name, for the player to read; empty when it is good.
    static std::string CheckName(std::string_view nameStr);
    /// Chinese characters count as two.
    static int StrLength(std::string_view inputString);
    /// Letters and digits of ASCII, "-", and the characters U+4E00 to U+9FBB; at least one.
    static bool IsNumberAndWordAndChinese(std::string_view value);
};
