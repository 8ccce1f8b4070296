#include "client/values/Base64.h"
#include "engine/object/Bytes.h"
#include <algorithm>
#include <openssl/evp.h>
#include <stdexcept>

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // with a zero at its end
    text.resize(static_cast<size_t>(EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()))));
    return text;
}

std::string FromBase64(std::string_view text) {
    std::string bytes(text.size() / 4 * 3 + 3, '\0');
    const int size = EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
    if (size < 0) throw std::runtime_error("the text is no Base64");
    const auto filled = std::min<std::ptrdiff_t>(std::ranges::count(text, '='), size);
    bytes.resize(static_cast<size_t>(size - filled));
    return bytes;
}
