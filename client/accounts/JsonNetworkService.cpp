#include "client/accounts/JsonNetworkService.h"
#include "client/net/HeartBeatBase.h"
#include "client/net/secrecy/MsgCompressGzip.h"
#include "client/protocol/Frames.h"
#include "client/values/Secrets.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"

namespace {
constexpr char EndChar = '&';
constexpr std::string_view EndCharReplaceString = "<FCP:AND>";
constexpr size_t MostValues = 1000; // of one message; many may wait, and packed ones are short until then

const bool s_known = Registry<INetworkInterface>::Add<JsonNetworkService>("JsonNetworkService");
}

void JsonNetworkService::Connect() {
    m_buffer.clear();
    m_msgCode = 0;
}

bool JsonNetworkService::SpiltMessage(std::string_view bytes, NetworkNews& news) {
    for (size_t end; (end = bytes.find(EndChar)) != bytes.npos; bytes.remove_prefix(end + 1)) {
        m_buffer += bytes.substr(0, end);
        if (!m_buffer.empty()) TakePiece(std::exchange(m_buffer, {}), news);
    }
    m_buffer += bytes;
    if (m_buffer.size() <= LongestMessage) return true;
    Log::Error("the account server's stream: a message without an end");
    return false;
}

void JsonNetworkService::TakePiece(const std::string& piece, NetworkNews& news) {
    try {
        NetWorkMessage message;
        message.m_data = ParseJson(Open(piece), BareWords::Refuse, MostValues);
        Read(message.m_data["MT"], message.m_MessageType);
        if (const Value* code = message.m_data.Find("MsgCode")) {
            Read(*code, message.m_MsgCode);
            if (!IsNext(message.m_MsgCode)) return;
        }
        news.messages.push_back(std::move(message));
    } catch (const std::exception& failure) {
        const std::string reason = failure.what(); // a copy, because the JSON reader quotes the text that it can't read
        Log::Error("Message error ->", MaskSecrets(piece), "<-\n",
                   MaskSecrets(reason.substr(0, reason.find("; last read"))));
    }
}

std::string JsonNetworkService::Open(std::string piece) const {
    piece = MsgCompressGzip::DecompressString(std::move(piece));
    if (m_encryption.IsSecret()) {
        // Without a signature, an attacker in between could have written it.
        const Value message = ParseJson(piece);
        const Value* const type = message.Find("MT");
        if (!message.Find("sign") && !(type && *type == Value(HeartBeatBase::HeartBeatMT)))
            throw std::runtime_error("the answer has no signature");
        piece = m_encryption.Decrypt(std::move(piece));
    }
    return ReplaceAll(piece, EndCharReplaceString, {&EndChar, 1});
}

bool JsonNetworkService::IsNext(int64_t msgCode) {
    if (msgCode != m_msgCode) Log::Error("MsgCode error currentCode ", m_msgCode, " server code ", msgCode);
    if (msgCode < m_msgCode) return false;
    m_msgCode = msgCode + 1;
    return true;
}

std::string JsonNetworkService::PackMessage(const std::string& type, const Value& data) const {
    Value message = data;
    if (!message.Find("MT")) message.Set("MT", type);
    std::string text = ReplaceAll(WriteJson(message), {&EndChar, 1}, EndCharReplaceString);
    if (m_packs) text = MsgCompressGzip::CompressString(std::move(text));
    if (type != HeartBeatBase::HeartBeatMT && m_encryption.IsSecret()) text = m_encryption.Encrypt(text);
    return text + EndChar;
}
