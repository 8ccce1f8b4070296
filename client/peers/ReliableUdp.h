#pragma once
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace PeerNetManager {

/// Messages over datagrams that may get lost, come twice or in any order: here they arrive whole, once and in order.
/// Both sides have one, with the same conversation id. Times are milliseconds of any clock that may wrap around.
///
/// A datagram is: conversation (4 bytes), number of the piece (4), number that the sender waits for itself (4), how
/// many pieces of the message come after it (2; 65535 in one that only says what has come), and the piece's bytes.
class ReliableUdp {
public:
    static constexpr size_t PieceSize = 1200;
    /// A message of more than so many pieces is never received, so that nobody can fill the memory with an endless one.
    ReliableUdp(uint32_t conversation, std::function<void(std::string_view)> output, size_t mostPieces = OnlySays)
        : m_conversation(conversation), m_output(std::move(output)), m_mostPieces(mostPieces) {}
    void SetMostPieces(size_t count) { m_mostPieces = count; }

    void Send(std::string_view message);
    /// A datagram has come. What isn't of this conversation is ignored.
    void Input(std::string_view datagram, uint32_t now);
    /// The next message that is whole, or none.
    std::optional<std::string> Receive();
    /// Sends what is new, and once more what got lost.
    void Update(uint32_t now);
    /// The time that both take.
    static uint32_t Now();

private:
    static constexpr uint32_t Window = 128, ShortestTimeout = 30, LongestTimeout = 3000;
    static constexpr int OvertakenLimit = 2; // later pieces that arrived: then it is lost
    static constexpr uint16_t OnlySays = UINT16_MAX;

    struct Piece {
        uint16_t after = 0;
        std::string bytes;
        int timesSent = 0, overtaken = 0;
        uint32_t sentAt = 0, timeout = 0;
    };
    void Write(uint32_t number, uint16_t after, std::string_view bytes) const;
    void TakeAnswer(uint32_t number, uint32_t awaited, uint32_t now);

    const uint32_t m_conversation;
    const std::function<void(std::string_view)> m_output;
    size_t m_mostPieces;

    std::deque<std::optional<Piece>> m_sending; // none: has arrived, but one before it hasn't
    uint32_t m_firstSending = 0;                // the number of the first
    std::map<uint32_t, Piece> m_received;
    uint32_t m_awaited = 0; // all before it have been received
    uint32_t m_given = 0;   // and before this one also given out
    float m_roundTrip = 100;
};
}
