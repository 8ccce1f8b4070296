#include "practice/accounts/AccountServer.h"
#include "engine/object/Log.h"

namespace practice {
namespace {
constexpr std::string_view EndSign = "&", EndInTexts = "<FCP:AND>", Heartbeat = "HB";

auto& Answers() {
    static std::map<std::string, std::function<void(Caller&, const Value&)>, std::less<>> answers;
    return answers;
}
}

Value AnswerOptions::Write(Value content) const {
    if (!leavesOut) return content;
    if (auto* const members = content.As<Value::Map>())
        for (auto& [name, member] : *members) member = Write(std::move(member));
    return content.IsEmpty() || content == Value(0) || content == Value(false) ? Value() : content;
}

void AccountFeature::Join(std::string_view request, Answer answer) { Answers().emplace(request, std::move(answer)); }
const AccountFeature::Answer* AccountFeature::Find(std::string_view request) {
    const auto found = Answers().find(request);
    return found == Answers().end() ? nullptr : &found->second;
}

void Caller::Hear(std::string_view bytes) {
    m_unfinished += bytes;
    for (size_t end; (end = m_unfinished.find(EndSign)) != m_unfinished.npos;) {
        std::string text = m_unfinished.substr(0, end);
        m_unfinished.erase(0, end + EndSign.size());
        if (!text.empty()) Take(std::move(text));
    }
}

void Caller::Take(std::string text) {
    std::string type;
    try {
        const Value message = ParseJson(ReplaceAll(text, EndInTexts, EndSign));
        Read(message["MT"], type);
        if (type == Heartbeat) return Send("{\"MT\":\"HB\"}&");
        const AccountFeature::Answer* answer = AccountFeature::Find(type);
        if (!answer) return Log::Warning("practice server: nobody answers ", type);
        (*answer)(*this, ParseJson(ReadAs<std::string>(message["Content"])));
    } catch (const std::exception&) { // its words would quote what may be a password
        Log::Error("practice server: the account server can't read a message ", type);
    }
}

void Caller::Send(std::string_view type, const Value& content) {
    const AnswerOptions& options = world.Of<AnswerOptions>();
    Value message;
    message.Set("Content", WriteJson(options.Write(content)));
    message.Set("MT", type);
    const std::string text = ReplaceAll(WriteJson(message), EndSign, EndInTexts) + std::string(EndSign);
    const auto times = options.times.find(std::string(type));
    for (int i = times == options.times.end() ? 1 : times->second; i > 0; --i) Send(text);
}

void Caller::Send(const std::string& text) {
    const int seconds = world.Of<AnswerOptions>().seconds;
    if (seconds == 0) return m_send(text);
    world.After(seconds * 1000, [caller = Ref(*this), text] {
        if (caller) caller->m_send(text);
    });
}
}
