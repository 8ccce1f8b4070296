#include "client/net/secrecy/EncryptionService.h"
#include "client/data/ConfigManager.h"
#include "client/net/secrecy/Ciphers.h"
#include <openssl/rand.h>

EncryptionService::EncryptionService() {
    if (!ConfigManager::GetIsExistConfig("EncryptionConfig")) return;
    const auto config = ConfigManager::GetData("EncryptionConfig");
    if (const SingleField* isSecret = JsonTool::Find(*config, "isSecret")) m_isSecret = isSecret->Get<bool>();
    if (const SingleField* publickey = JsonTool::Find(*config, "publickey")) m_publickey = publickey->m_content;
}

std::string EncryptionService::Encrypt(std::string_view text) const {
    uint64_t random = 0;
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&random), sizeof random) != 1)
        throw std::runtime_error("there is no randomness for a key");
    const std::string key = Str(10000000 + random % 89999999);
    return WriteJson(Value::Map{{"securityKey", RSAService::encriptByPublicKey(key, m_publickey)},
                                {"securityData", DESservice::Encode(text, key)}});
}

std::string EncryptionService::Decrypt(std::string text) const {
    const Value reply = ParseJson(text);
    const Value* const sign = reply.Find("sign");
    if (!sign) return text;
    std::string message, signature;
    Read(reply["msg"], message);
    Read(*sign, signature);
    if (!RSAService::VerifySignedHash(message, signature, m_publickey))
        throw std::runtime_error("签名验证失败 " + text);
    return message;
}
