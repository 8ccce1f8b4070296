#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "message/proto/base_message_desc.pb.h"

std::string WriteFrame(int messageId, std::string_view content) {
    proto::GameBaseProtobufMessage envelope;
    envelope.set_code(static_cast<proto::NetMessageType>(messageId));
    envelope.set_content(content.data(), content.size());
    const auto length = static_cast<uint32_t>(envelope.ByteSizeLong());
    std::string frame;
    frame.reserve(4 + length);
    for (int shift = 24; shift >= 0; shift -= 8) frame += static_cast<char>(length >> shift);
    envelope.AppendToString(&frame);
    return frame;
}

std::string WriteFrame(const google::protobuf::Message& message) {
    return WriteFrame(MessageIdOf(message), message.SerializeAsString());
}
