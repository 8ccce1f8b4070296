#include "practice/accounts/AccountServer.h"
#include "engine/object/Log.h"

namespace practice {
namespace {
constexpr std::string_view End = "&", EndInTexts = "<FCP:AND>", Heartbeat = "HB";

auto& Answers() {
    static std::map<std::string, std::function<void(Caller&, const Value&)>, std::less<>> answers;
    return answers;
}
}

void AccountFeature::Join(std::string_view request, Answer answer) { Answers().emplace(request, std::move(answer)); }
const AccountFeature::Answer* AccountFeature::Find(std::string_view request) {
    const auto found = Answers().find(request);
    return found == Answers().end() ? nullptr : &found->second;
}

void Caller::Hear(std::string_view bytes) {
    m_unfinished += bytes;
    for (size_t end; (end = m_unfinished.find(End)) != m_unfinished.npos;) {
        std::string text = m_unfinished.substr(0, end);
        m_unfinished.erase(0, end + End.size());
        if (!text.empty()) Take(std::move(text));
    }
}

void Caller::Take(std::string text) {
    std::string type;
    try {
        const Value message = ParseJson(ReplaceAll(text, EndInTexts, End));
        Read(message["MT"], type);
        if (!m_late.empty()) m_send(std::exchange(m_late, ""));
        if (type == Heartbeat) return m_send("{\"MT\":\"HB\"}&");
        const AccountFeature::Answer* answer = AccountFeature::Find(type);
        if (!answer) return Log::Warning("practice server: nobody answers ", type);
        std::string content;
        Read(message["Content"], content);
        (*answer)(*this, ParseJson(content));
    } catch (const std::exception&) { // its words would quote what may be a password
        Log::Error("practice server: the account server can't read a message ", type);
    }
}

void Caller::Send(std::string_view type, const Value& content) {
    Value message;
    message.Set("Content", WriteJson(content));
    message.Set("MT", type);
    const std::string text = ReplaceAll(WriteJson(message), End, EndInTexts) + std::string(End);
    const Manners& manners = world.Of<Manners>();
    const auto times = manners.times.find(std::string(type));
    const bool isLate = std::ranges::find(manners.late, type) != manners.late.end();
    for (int i = times == manners.times.end() ? 1 : times->second; i > 0; --i)
        isLate ? void(m_late += text) : m_send(text);
}
}
