#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "message/proto/base_message_desc.pb.h"
#include <stdexcept>

namespace {
constexpr size_t LengthSize = 4;
}

std::string WriteFrame(int messageId, std::string_view content) {
    proto::GameBaseProtobufMessage envelope;
    envelope.set_code(static_cast<proto::NetMessageType>(messageId));
    envelope.set_content(content.data(), content.size());
    const auto length = static_cast<uint32_t>(envelope.ByteSizeLong());
    std::string frame;
    frame.reserve(LengthSize + length);
    for (int shift = 24; shift >= 0; shift -= 8) frame += static_cast<char>(length >> shift);
    envelope.AppendToString(&frame);
    return frame;
}

std::string WriteFrame(const google::protobuf::Message& message) {
    return WriteFrame(MessageIdOf(message), message.SerializeAsString());
}

bool FrameCutter::Next(std::string_view& envelope) {
    const std::string_view rest = std::string_view(m_bytes).substr(m_used);
    if (rest.size() >= LengthSize) {
        uint32_t length = 0;
        for (size_t i = 0; i < LengthSize; ++i) length = length << 8 | static_cast<uint8_t>(rest[i]);
        if (length > INT32_MAX) throw std::runtime_error("a frame announces a length below 0");
        if (rest.size() - LengthSize >= length) {
            envelope = rest.substr(LengthSize, length);
            m_used += LengthSize + length;
            return true;
        }
    }
    m_bytes.erase(0, std::exchange(m_used, 0));
    return false;
}
