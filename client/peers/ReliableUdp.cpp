#include "client/peers/ReliableUdp.h"
#include "client/peers/NetData.h"
#include <algorithm>
#include <chrono>

namespace PeerNetManager {
namespace {
/// How far a number is ahead of another, in a count that wraps around.
int32_t Ahead(uint32_t number, uint32_t of) { return static_cast<int32_t>(number - of); }
}

uint32_t ReliableUdp::Now() {
    using namespace std::chrono;
    return static_cast<uint32_t>(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
}

void ReliableUdp::Send(std::string_view message) {
    const size_t pieces = std::max<size_t>((message.size() + PieceSize - 1) / PieceSize, 1);
    if (pieces > OnlySays) throw std::length_error("the message is too long");
    for (size_t after = pieces; after-- > 0;) {
        m_sending.push_back(
            Piece{.after = static_cast<uint16_t>(after), .bytes = std::string(message.substr(0, PieceSize))});
        message.remove_prefix(std::min(PieceSize, message.size()));
    }
}

void ReliableUdp::Write(uint32_t number, uint16_t after, std::string_view bytes) const {
    NetDataWriter datagram;
    for (const uint32_t value : {m_conversation, number, m_awaited}) datagram.Put(value);
    datagram.Put(after);
    m_output(datagram.Bytes.append(bytes));
}

void ReliableUdp::Input(std::string_view datagram, uint32_t now) {
    constexpr size_t HeadSize = 14;
    if (datagram.size() < HeadSize) return;
    NetDataReader head(datagram);
    if (head.Get<uint32_t>() != m_conversation) return;
    const auto number = head.Get<uint32_t>(), awaited = head.Get<uint32_t>();
    const auto after = head.Get<uint16_t>();
    TakeAnswer(after == OnlySays ? number : awaited - 1, awaited, now);
    const int32_t ahead = Ahead(number, m_awaited), room = static_cast<int32_t>(std::min<size_t>(Window, m_mostPieces));
    if (after >= m_mostPieces || head.Rest().size() > PieceSize || ahead >= room) return;
    if (ahead >= 0) {
        m_received.try_emplace(number, Piece{.after = after, .bytes = std::string(head.Rest())});
        while (m_received.contains(m_awaited)) ++m_awaited;
    }
    Write(number, OnlySays, {}); // again if it came again: the last answer may have got lost
}

void ReliableUdp::TakeAnswer(uint32_t number, uint32_t awaited, uint32_t now) {
    const int32_t index = Ahead(number, m_firstSending);
    if (index >= 0 && index < static_cast<int32_t>(std::min<size_t>(m_sending.size(), Window))) {
        auto& arrived = m_sending[static_cast<size_t>(index)];
        if (arrived && arrived->timesSent == 1)
            m_roundTrip += (static_cast<float>(now - arrived->sentAt) - m_roundTrip) / 8;
        if (arrived && arrived->timesSent > 0) arrived.reset();
        for (int32_t i = 0; i < index; ++i)
            if (auto& earlier = m_sending[static_cast<size_t>(i)]) ++earlier->overtaken;
    }
    while (!m_sending.empty() && (Ahead(awaited, m_firstSending) > 0 || !m_sending.front())) {
        if (m_sending.front() && m_sending.front()->timesSent == 0) break; // it can't have arrived
        m_sending.pop_front();
        ++m_firstSending;
    }
}

std::optional<std::string> ReliableUdp::Receive() {
    const auto first = m_received.find(m_given);
    if (first == m_received.end()) return std::nullopt;
    const uint32_t end = m_given + first->second.after + 1;
    if (Ahead(m_awaited, end) < 0) return std::nullopt;
    std::string message;
    while (m_given != end) message += m_received.extract(m_given++).mapped().bytes;
    return message;
}

void ReliableUdp::Update(uint32_t now) {
    for (size_t i = 0; i < std::min<size_t>(m_sending.size(), Window); ++i) {
        auto& piece = m_sending[i];
        if (!piece) continue;
        const bool isLate = now - piece->sentAt >= piece->timeout;
        if (piece->timesSent > 0 && !isLate && piece->overtaken < OvertakenLimit) continue;
        piece->timeout = piece->timesSent++ == 0
                             ? std::clamp(static_cast<uint32_t>(2 * m_roundTrip), ShortestTimeout, LongestTimeout)
                             : std::min(piece->timeout * 3 / 2, LongestTimeout);
        piece->overtaken = 0;
        piece->sentAt = now;
        Write(m_firstSending + static_cast<uint32_t>(i), piece->after, piece->bytes);
    }
}
}
