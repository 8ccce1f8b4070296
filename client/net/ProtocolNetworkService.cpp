#include "client/net/ProtocolNetworkService.h"
#include "client/net/bytes/ByteProtocolService.h"
#include "client/protocol/MessageIds.h"
#include "engine/object/Guard.h"
#include "engine/object/Registry.h"
#include "message/proto/base_message_desc.pb.h"

namespace {
const bool s_known = Registry<INetworkInterface>::Add<ProtocolNetworkService>("ProtocolNetworkService") &&
                     Registry<INetworkInterface>::Add<ProtocolNetworkService>("ProtocolService");
}

bool ProtocolNetworkService::SpiltMessage(std::string_view bytes, NetworkNews& news) {
    m_cutter.Add(bytes);
    return Guard("the game server's stream", [&] {
        std::string_view body;
        proto::GameBaseProtobufMessage envelope;
        while (m_cutter.Next(body)) {
            if (body.size() < 2)
                Log::Info("一共收到:{", bytes.size(), " 字节},当前消息长度为:{", body.size(), " 字节}");
            if (body.size() > 10000) Log::Info("消息长度超过10K字节了");
            if (ParseMessage(body, envelope))
                news.gameMessages.push_back({envelope.code(), std::move(*envelope.mutable_content())});
        }
    });
}

std::string ProtocolNetworkService::PackMessage(const std::string& type, const Value& data) const {
    return ByteProtocolService::FromAssets()->Write(type, data);
}
