#include "client/values/ZipUtils.h"
#include "client/values/Base64.h"
#include "engine/object/Bytes.h"
#include <memory>
#include <stdexcept>
#include <zlib.h>

namespace {
constexpr int Gzip = 16 + MAX_WBITS;

z_stream StreamOf(std::string_view data) {
    z_stream stream{};
    stream.next_in = const_cast<Bytef*>(Bytes(data));
    stream.avail_in = static_cast<uInt>(data.size());
    return stream;
}
}

std::string ZipUtils::CompressBytes(std::string_view data) {
    z_stream stream = StreamOf(data);
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, Gzip, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::runtime_error("gzip can't begin");
    std::string packed(deflateBound(&stream, stream.avail_in), '\0');
    stream.next_out = Bytes(packed);
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH); // there is room for all of it
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::string ZipUtils::DecompressBytes(std::string_view data, size_t longest) {
    z_stream stream = StreamOf(data);
    if (inflateInit2(&stream, Gzip) != Z_OK) throw std::runtime_error("gzip can't begin");
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    std::string bytes;
    unsigned char chunk[4096];
    for (int result = Z_OK; result != Z_STREAM_END;) {
        stream.next_out = chunk;
        stream.avail_out = sizeof chunk;
        result = inflate(&stream, Z_NO_FLUSH);
        if (result != Z_OK && result != Z_STREAM_END)
            throw std::runtime_error(stream.msg ? stream.msg : "the gzip data end too early");
        bytes.append(reinterpret_cast<const char*>(chunk), sizeof chunk - stream.avail_out);
        if (bytes.size() > longest) throw std::runtime_error("the gzip data are too long");
    }
    return bytes;
}

std::string ZipUtils::CompressString(std::string_view str) { return ToBase64(CompressBytes(str)); }
std::string ZipUtils::DecompressString(std::string_view str, size_t longest) {
    return DecompressBytes(FromBase64(str), longest);
}
