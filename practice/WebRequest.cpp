#include "practice/WebRequest.h"
#include "engine/object/Str.h"

namespace practice {
namespace {
/// The value of a header line; empty when there is none.
std::string_view Header(std::string_view headers, std::string_view name) {
    for (size_t at = headers.find("\r\n"); at != headers.npos; at = headers.find("\r\n", at)) {
        at += 2;
        const std::string_view line = headers.substr(at, headers.find("\r\n", at) - at);
        if (Lower(line.substr(0, name.size())) == name && line.substr(name.size()).starts_with(": "))
            return line.substr(name.size() + 2);
    }
    return {};
}
}

std::optional<std::string> AnswerRequest(WebFiles& files, std::string_view request) {
    const size_t end = request.find("\r\n\r\n");
    if (end == request.npos) return std::nullopt;
    const std::string_view headers = request.substr(0, end), body = request.substr(end + 4);
    if (body.size() < ParseNumber<size_t>(std::string(Header(headers, "content-length"))).value_or(0))
        return std::nullopt;

    const size_t from = headers.find(' ') + 1; // GET /path HTTP/1.1
    const std::optional<std::string> file =
        files.Answer(headers.substr(from, headers.find_first_of(" ?", from) - from), std::string(body));
    return Str("HTTP/1.1 ", file ? "200 OK" : "404 Not Found",
               "\r\nConnection: close\r\nContent-Length: ", file ? file->size() : 0, "\r\n\r\n", file.value_or(""));
}
}
