#pragma once
#include <cstdint>
#include <string>
#include <string_view>

/// MD5 digests in the forms that servers and stored data expect. They protect nothing.
class MD5Utils {
public:
    /// Every byte in small hexadecimal digits without a leading zero, so the text has 16 to 32 characters.
    static std::string GetMD5(std::string_view bytes);
    /// The usual 32 capital digits.
    static std::string GetMD5FromString(std::string_view text);
    /// As `GetMD5`; empty when there is no such file.
    static std::string GetFileMD5(const std::string& path);
    /// As `GetMD5`, of the text as a serialised object. The account service knows passwords in this form.
    static std::string GetObjectMD5(std::string_view text) { return GetMD5(Object2Bytes(text)); }

    /// The digest folded into one number.
    static int32_t GetHashMD5(std::string_view bytes);
    static int32_t GetStringToHash(std::string_view text) { return GetHashMD5(text); }
    static int32_t GetObjectMD5Hash(std::string_view text) { return GetHashMD5(Object2Bytes(text)); }

    /// A text as a whole stream of the binary remoting format MS-NRBF.
    static std::string Object2Bytes(std::string_view text);
};
