#pragma once
#include "client/messaging/Login.h"
#include <deque>
#include <memory>

namespace proto {
class GCChatMsgBuf;
}

/// The latest lines of the chat, the oldest first. OP_UPDATE_CHAT tells of each new line.
class ChatManager : public OfLogin<ChatManager> {
public:
    /// The line comes back from the server like any other.
    static void SendWorldChatMsg(std::string text);
    /// False for an empty text, which the player is told.
    static bool CheckChatMsg(std::string_view text);
    static bool CheckIsMe(std::string_view uuid);
    /// Whether a word of the table filterWord stands in the text.
    static bool CheckFilterWord(std::string_view text);

    const std::deque<std::shared_ptr<const proto::GCChatMsgBuf>>& GetWorldMessageList() const { return m_lines; }
    void InitWorldMessage(const proto::GCChatMsgBuf& line);

private:
    std::deque<std::shared_ptr<const proto::GCChatMsgBuf>> m_lines;
    decltype(m_lines) m_earlier; // those from before the last break
    Lists m_lists;
};
