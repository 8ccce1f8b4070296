#pragma once
#include <string>
#include <string_view>

/// Long texts travel packed: two digits of length, the packer's name, and the rest in Base64.
class MsgCompressGzip {
public:
    static constexpr size_t CompressLimit = 5120; // bytes; shorter ones stay as they are

    static std::string CompressString(std::string text);
    /// A text that was never packed stays as it is; one that only looks packed throws, and so does one
    /// that no message can be.
    static std::string DecompressString(std::string text);
};
