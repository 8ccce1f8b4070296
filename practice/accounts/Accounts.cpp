#include "practice/accounts/Accounts.h"
#include "engine/assets/Hash128.h"
#include "engine/object/Bytes.h"
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace practice {
namespace {
struct Password {
    std::string salt, hash;
};
DESCRIBE(Password, salt, hash)
struct Accounts {
    std::map<std::string, Password> passwords;
    std::map<std::string, std::string> tokens; // hashes of ours, by those of the platform's own
};
DESCRIBE(Accounts, passwords, tokens)

std::string Hash(const std::string& password, const std::string& salt) {
    constexpr int Rounds = 100'000;
    std::array<uint8_t, 16> hash{};
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt), static_cast<int>(salt.size()),
                      Rounds, EVP_sha256(), hash.size(), hash.data());
    return Hex(hash);
}
}

std::string NewToken() {
    std::array<uint8_t, 16> bytes{};
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("no random numbers");
    return Hex(bytes);
}

std::string AccountOfGuest(const std::string& number) { return ParseNumber<int64_t>(number) ? "guest " + number : ""; }

std::string AccountOfPassword(World& world, const std::string& name, const std::string& password) {
    if (name.empty() || password.empty()) return "";
    const auto [found, isNew] = world.Of<Accounts>().passwords.try_emplace(name);
    auto& [salt, hash] = found->second;
    if (isNew) hash = Hash(password, salt = NewToken());
    const std::string given = Hash(password, salt);
    return CRYPTO_memcmp(given.data(), hash.data(), hash.size()) == 0 ? "name " + name : "";
}

std::string LoginOf(World& world, const std::string& loginType, const std::string& typeKey,
                    const std::string& password) {
    if (typeKey.empty() || loginType.empty()) return "";
    if (loginType == "AccountLogin" && AccountOfPassword(world, typeKey, password).empty()) return "";
    return loginType + " " + Hash128::Of(typeKey).Text(); // the platforms of all others have checked the player already
}

bool IsKnown(World& world, const std::string& name) { return world.Of<Accounts>().passwords.contains(name); }

std::string TokenOf(World& world, const std::string& platformToken) {
    std::string token = NewToken();
    world.Of<Accounts>().tokens[Hash128::Of(platformToken).Text()] = Hash128::Of(token).Text();
    return token;
}

std::string AccountOfToken(World& world, const std::string& token) {
    const std::string hash = Hash128::Of(token).Text();
    for (const auto& [platformToken, given] : world.Of<Accounts>().tokens)
        if (given == hash) return "user " + platformToken;
    return "";
}
}
