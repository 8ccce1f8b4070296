#include "client/assets/Publisher.h"
#include "client/values/Base64.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Files.h"
#include "engine/object/Bytes.h"
#include <openssl/evp.h>
#include <openssl/x509.h>

namespace {
using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Digest = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

Key PublicKey() {
    const std::string key = FromBase64(PUBLISHER_KEY);
    const uint8_t* bytes = Bytes(key);
    return {d2i_PUBKEY(nullptr, &bytes, static_cast<long>(key.size())), EVP_PKEY_free};
}
}

std::string Publisher::SignatureOf(std::string_view file) { return Str(file, ".signature"); }

void Publisher::Check(std::string_view bytes, std::string_view signature) {
    const Key key = PublicKey();
    if (!key) throw std::runtime_error("this build has no publisher's key");
    const Digest digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    if (EVP_DigestVerifyInit(digest.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestVerify(digest.get(), Bytes(signature), signature.size(), Bytes(bytes), bytes.size()) != 1)
        throw std::runtime_error("this isn't signed by the game's publisher");
}

SignedManifest::SignedManifest(std::string bundle, std::string signature)
    : bundle(std::move(bundle)), signature(std::move(signature)) {
    Publisher::Check(this->bundle, this->signature);
    manifest = BundleManifest::Read(Bundle(this->bundle));
}

SignedManifest SignedManifest::Open(const std::string& file) {
    return {Files::ReadExisting(file), Files::ReadExisting(Publisher::SignatureOf(file))};
}
