#include "client/net/secrecy/MsgCompressGzip.h"
#include "client/protocol/Frames.h"
#include "client/values/ZipUtils.h"
#include "engine/object/Str.h"

std::string MsgCompressGzip::CompressString(std::string text) {
    return text.size() < CompressLimit ? text : "04gzip" + ZipUtils::CompressString(text);
}

std::string MsgCompressGzip::DecompressString(std::string text) {
    const auto nameLength = ParseNumber<size_t>(std::string_view(text).substr(0, 2));
    if (!nameLength || text.size() < 2) return text;
    return ZipUtils::DecompressString(std::string_view(text).substr(2 + *nameLength), LongestMessage);
}
