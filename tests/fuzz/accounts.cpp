// sources: client/accounts/JsonNetworkService.cpp client/net/secrecy/MsgCompressGzip.cpp client/values/Base64.cpp
// sources: client/values/Secrets.cpp client/values/ZipUtils.cpp engine/object/Value.cpp
// libraries: openssl zlib yaml-cpp
#include "client/accounts/JsonNetworkService.h"
#include "engine/object/Log.h"
#include <algorithm>

// No log, and nothing is secret.
void Log::AddText(std::string&, std::string_view) {}
void Log::Tell(LogLevel, std::string) {}
EncryptionService::EncryptionService() {}
std::string EncryptionService::Encrypt(std::string_view) const { return ""; }
std::string EncryptionService::Decrypt(std::string text) const { return text; }

namespace {
std::vector<NetWorkMessage> Cut(std::string_view stream, size_t piece) {
    JsonNetworkService codec(true);
    NetworkNews news;
    for (size_t i = 0; i < stream.size(); i += piece)
        if (!codec.SpiltMessage(stream.substr(i, piece), news)) __builtin_trap();
    return std::move(news.messages);
}
}

/// However the bytes are split, the same messages come out of them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    if (size == 0) return 0;
    const std::string_view stream(reinterpret_cast<const char*>(bytes) + 1, size - 1);
    const auto whole = Cut(stream, stream.size() + 1), pieces = Cut(stream, 1 + bytes[0] % 16);
    if (!std::ranges::equal(whole, pieces, [](const NetWorkMessage& a, const NetWorkMessage& b) {
            return a.m_MessageType == b.m_MessageType && a.m_data == b.m_data;
        }))
        __builtin_trap();
    return 0;
}
