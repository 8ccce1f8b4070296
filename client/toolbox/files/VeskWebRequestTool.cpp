#include "client/toolbox/files/VeskWebRequestTool.h"
#include "client/tables/StringPlus.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"
#include "engine/object/Log.h"

namespace {
constexpr float Limit = 15; // seconds
constexpr size_t MostBytes = 100'000;

Routine Run(WebAsk ask, VeskWebRequestTool::AnswerCallBack callback) {
    const bool isPost = ask.form.has_value();
    const std::shared_ptr<WebRequest> answer = co_await Web::Send(std::move(ask), MostBytes);
    std::optional<std::string> error;
    if (!answer->Error().empty()) error = answer->Error();
    if (error && isPost) Log::Error(*error);
    callback(error, VeskWebRequestTool::ParseString(answer->Body()));
}

void Start(WebAsk ask, VeskWebRequestTool::AnswerCallBack callback) {
    ask.limit = Limit;
    StagelBehaviourRuntime::Instance().StartRoutine(Run(std::move(ask), std::move(callback)));
}
}

void VeskWebRequestTool::Get(std::string uri, AnswerCallBack callback) {
    Start({.address = std::move(uri)}, std::move(callback));
}

void VeskWebRequestTool::Post(std::string uri, Fields fields, AnswerCallBack callback) {
    Log::Info("Send Http Post ->", uri);
    Start({.address = std::move(uri), .form = std::move(fields)}, std::move(callback));
}

VeskWebRequestTool::Answer VeskWebRequestTool::ParseString(std::string_view text) {
    Answer answer;
    if (text.empty()) return answer;
    for (std::string_view piece : StringPlus::SplitDelimiter('&', text)) {
        const std::vector<std::string_view> parts = StringPlus::SplitDelimiter('=', piece);
        if (parts.size() > 1 && answer.emplace(parts[0], parts[1]).second) continue;
        Log::Error("\"", piece, "\" in an answer is no new name=value");
        break;
    }
    return answer;
}
