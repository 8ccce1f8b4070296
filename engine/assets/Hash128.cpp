#include "engine/assets/Hash128.h"
#include "engine/object/Value.h"
#include <openssl/evp.h>

Hash128 Hash128::Of(std::string_view bytes) {
    Hash128 hash;
    if (!EVP_Digest(bytes.data(), bytes.size(), hash.bytes.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("this machine makes no MD5");
    return hash;
}

std::optional<Hash128> Hash128::Parse(std::string_view text) {
    Hash128 hash;
    if (text.size() != 2 * hash.bytes.size()) return std::nullopt;
    for (size_t i = 0; i < hash.bytes.size(); ++i) {
        const char* const digits = text.data() + 2 * i;
        if (std::from_chars(digits, digits + 2, hash.bytes[i], 16).ptr != digits + 2) return std::nullopt;
    }
    return hash;
}

std::string Hash128::Text() const { return Hex(bytes); }

void ReadValue(const Value& from, Hash128& to) {
    const std::string* text = from.As<std::string>();
    const std::optional<Hash128> hash = text ? Hash128::Parse(*text) : std::nullopt;
    if (!hash) from.Fail("a hash of 32 digits");
    to = *hash;
}

Value MakeValue(const Hash128& from) { return from.Text(); }
