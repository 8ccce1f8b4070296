/*
 * Cuts the byte stream of a TCP connection into frames, on a thread that blocks in `StartRecMsg`.
 * Bytes gather in `surplus`, `Cut` hands out each frame that is complete, and the rest waits for
 * the next read. Every way out of the loop leads to `Close`.
 */
#include "spare/net/TcpSocketConnection.h"
#include "client/protocol/Frames.h"
#include "engine/object/Log.h"
#include <cstring>
#include <poll.h>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

// `Close` only shuts the connection down, so the descriptor can't be reused while a thread still
// reads. `StartRecMsg` must have returned before this runs.
TcpSocketConnection::~TcpSocketConnection() { ::close(m_socket); }

void TcpSocketConnection::StartRecMsg() {
    std::string surplus, bytes(m_recLength, '\0');
    try {
        while (!m_isClosed) {
            const ssize_t count = ::recv(m_socket, bytes.data(), bytes.size(), 0);
            // An error after `Close` is just the end of reading; a count of 0 means that the peer
            // has finished. What a frame handler throws lands in the same `catch` and ends the
            // connection too.
            if (count < 0 && !m_isClosed) throw std::runtime_error(std::strerror(errno));
            if (count <= 0) break;
            surplus.append(bytes, 0, static_cast<size_t>(count));
            Cut(surplus, count);
        }
    } catch (const std::exception& failure) {
        if (HandleException) HandleException(failure);
    }
    Close();
}

void TcpSocketConnection::Cut(std::string& surplus, ssize_t bytesRead) {
    constexpr size_t HeadSize = 4;
    size_t used = 0;
    while (!m_isClosed && surplus.size() - used >= HeadSize) {
        uint32_t length = 0;
        // Goes from the highest byte down: 5, 0, 0, 0 gives 5, a frame of 9 bytes. Of 12 bytes in
        // `surplus`, 3 then stay behind.
        for (size_t i = HeadSize; i-- > 0;) length = length << 8 | static_cast<uint8_t>(surplus[used + i]);
        // Checked before waiting for the body, so that a wrong length can't make `surplus` grow
        // without limit.
        if (length < 2 || length > LongestMessage) {
            Log::Info("bytesRead:{", bytesRead, "},bodySize:{", static_cast<int32_t>(length), "}");
            return Close();
        }
        if (surplus.size() - used - HeadSize < length) break;
        if (HandleRecMsg) HandleRecMsg(*this, surplus.substr(used, HeadSize + length));
        used += HeadSize + length;
    }
    surplus.erase(0, used);
}

void TcpSocketConnection::Close() {
    // The exchange lets one caller through, and `HandleClientClose` runs on that caller's thread.
    if (m_isClosed.exchange(true)) return;
    Log::Info("自动关闭");
    ::shutdown(m_socket, SHUT_RDWR); // wakes the thread that reads
    try {
        if (HandleClientClose) HandleClientClose(*this);
    } catch (const std::exception& failure) {
        Log::Info("调用关闭事件报错");
        if (HandleException) HandleException(failure);
    }
}

bool TcpSocketConnection::IsSocketConnected() const {
    char byte;
    pollfd wait{m_socket, POLLIN, 0};
    // Silence for a millisecond counts as connected. If there is something to read, peeking leaves
    // it for the reader, and 0 bytes mean that the peer has closed.
    return !m_isClosed && (::poll(&wait, 1, 1) <= 0 || ::recv(m_socket, &byte, 1, MSG_PEEK) > 0);
}
