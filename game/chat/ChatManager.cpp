#include "game/chat/ChatManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/ui/common/CommonUtil.h"
#include "game/chat/ChatEvents.h"
#include "game/player/AttributeManager.h"
#include "message/proto/chat_message_desc.pb.h"
#include "tables/filterWord.h"

using namespace proto;

namespace {
constexpr size_t MaxCount = 100;

const ServerMessages s_messages{[] { On<GCChatMsgBuf>(&ChatManager::InitWorldMessage); }};
}

void ChatManager::SendWorldChatMsg(std::string text) {
    CGChatMsgBuf line;
    line.set_scope(WORLD);
    line.set_content(std::move(text));
    NetworkManager::Send(line);
}

bool ChatManager::CheckChatMsg(std::string_view text) {
    if (text.empty()) CommonUtil::ShowTip("不能发送空文字");
    return !text.empty();
}
bool ChatManager::CheckIsMe(std::string_view uuid) { return uuid == Str(AttributeManager::UUID()); }
bool ChatManager::CheckFilterWord(std::string_view text) {
    return std::ranges::any_of(DataBasePlus::GetList<filterWordCSVData>(), [&](const filterWordCSVData& row) {
        return !row.dirtywords.empty() && text.find(row.dirtywords) != text.npos;
    });
}

void ChatManager::InitWorldMessage(const GCChatMsgBuf& line) {
    if (m_lists.IsFirst()) m_earlier = m_lines;
    // After a break a server may repeat what was said: of an earlier line and the same one now, the later stays.
    const auto repeated = std::ranges::find_if(
        m_earlier, [&](const auto& earlier) { return earlier->SerializeAsString() == line.SerializeAsString(); });
    if (repeated != m_earlier.end()) {
        std::erase(m_lines, *repeated);
        m_earlier.erase(repeated);
    }
    m_lines.push_back(std::make_shared<GCChatMsgBuf>(line));
    if (m_lines.size() > MaxCount) m_lines.pop_front();
    EventFactoryClass::Broadcast(OP_UPDATE_CHAT);
}
