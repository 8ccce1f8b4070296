#pragma once
#include "engine/assets/BundleManifest.h"

/// The game's publisher signs the files that installed games fetch: beside a file lies another one with its signature.
/// Each build knows its publisher's public key.
class Publisher {
public:
    /// Where the signature of a file lies, here as on a server.
    static std::string SignatureOf(std::string_view file);
    /// Throws unless the publisher has signed these very bytes.
    static void Check(std::string_view bytes, std::string_view signature);
};

/// The list of a state's bundles, as the publisher has signed it. One without a valid signature can't exist: the
/// constructor throws.
struct SignedManifest {
    SignedManifest(std::string bundle, std::string signature);
    /// From a file and the one beside it.
    static SignedManifest Open(const std::string& file);

    std::string bundle, signature;
    BundleManifest manifest;
};
