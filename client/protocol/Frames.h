#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace google::protobuf {
class Message;
}

// How game messages travel, in both directions: each in a frame, which is four bytes of length, the highest first, and
// so many bytes of an envelope with the message's id and content.

/// Bytes: room for the longest list of heroes, each with all its properties. A longer announced length ends the stream,
/// which could otherwise fill the memory.
constexpr size_t LongestMessage = 4 << 20;

/// The whole frame of a message.
std::string WriteFrame(int messageId, std::string_view content);
/// Under the id that its class has.
std::string WriteFrame(const google::protobuf::Message& message);

/// Cuts frames out of a stream that comes in pieces.
class FrameCutter {
public:
    void Add(std::string_view bytes) { m_bytes += bytes; }
    /// The next envelope once all of it has come. It is valid until the next call. One longer than any may be throws:
    /// the stream is lost.
    bool Next(std::string_view& envelope) {
        const std::string_view rest = std::string_view(m_bytes).substr(m_used);
        if (rest.size() >= LengthSize) {
            uint32_t length = 0;
            for (size_t i = 0; i < LengthSize; ++i) length = length << 8 | static_cast<uint8_t>(rest[i]);
            if (length > LongestMessage) throw std::runtime_error("a frame announces a length that none may have");
            if (rest.size() - LengthSize >= length) {
                envelope = rest.substr(LengthSize, length);
                m_used += LengthSize + length;
                return true;
            }
        }
        m_bytes.erase(0, std::exchange(m_used, 0));
        return false;
    }
    void Clear() { m_bytes.clear(), m_used = 0; }

private:
    static constexpr size_t LengthSize = 4;
    std::string m_bytes;
    size_t m_used = 0; // what was cut already; dropped all at once
};
