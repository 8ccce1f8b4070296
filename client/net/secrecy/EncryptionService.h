#pragma once
#include <string>
#include <string_view>

/// Encrypts texts to the account server, and checks those from there, if the configuration says so. Nothing in it
/// changes once it is made, so it may serve several threads.
class EncryptionService {
public:
    /// As the config "EncryptionConfig" says with "isSecret" and "publickey"; without it nothing is secret.
    EncryptionService();
    EncryptionService(bool isSecret, std::string publickey) : m_isSecret(isSecret), m_publickey(std::move(publickey)) {}

    bool IsSecret() const { return m_isSecret; }
    /// The text under a key of its own, and that key for the server's eyes only. Throws when it can't be kept secret.
    std::string Encrypt(std::string_view text) const;
    /// What a signed text says; throws when the signature isn't the server's. A text without one stays as it is.
    std::string Decrypt(std::string text) const;

private:
    bool m_isSecret = false;
    std::string m_publickey;
};
