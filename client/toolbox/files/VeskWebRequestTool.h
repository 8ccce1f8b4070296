#pragma once
#include "client/events/Callbacks.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

/// Requests to plain services that answer with "name=value&name=value". The callback comes once, also after a failure:
/// with what went wrong, or none, and the values that came.
class VeskWebRequestTool {
public:
    using Answer = std::map<std::string, std::string>;
    using Fields = std::vector<std::pair<std::string, std::string>>;
    using AnswerCallBack = CallBack<std::optional<std::string>, Answer>;

    static void Get(std::string uri, AnswerCallBack callback);
    static void Post(std::string uri, Fields fields, AnswerCallBack callback);

    /// Ends at the first piece that has no "=" or repeats a name. Nothing is decoded.
    static Answer ParseString(std::string_view text);
};
