#pragma once
#include "practice/WebFiles.h"

namespace practice {

/// The whole answer to an HTTP request, once all of that has come.
std::optional<std::string> AnswerRequest(WebFiles& files, std::string_view request);
}
