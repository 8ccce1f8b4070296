// sources: client/peers/MessageManager.cpp client/peers/PlayerManager.cpp client/peers/ReliableUdp.cpp
// sources: client/peers/UdpPeers.cpp client/peers/UdpSocket.cpp client/values/Secrets.cpp engine/object/Ref.cpp
// sources: engine/object/Service.cpp engine/object/TypeName.cpp engine/object/Value.cpp
// libraries: yaml-cpp
#include "client/peers/RemoteDeviceInfo.h"
#include "client/peers/UdpPeers.h"
#include "client/remote/ConsoleMessages.h"
#include "client/values/SimpleJsonUtils.h"

using namespace VeskRemoteConsole;

void Log::AddText(std::string&, std::string_view) {}
void Log::Tell(LogLevel, std::string) {}

namespace {
/// What a message says survives being written and read again.
template<class... Messages> void Take(MessageManager& manager) {
    const auto take = [&]<class T>(T) {
        manager.RegisterMessage<T>([](const NetMessageHandler& message) {
            NetDataWriter once, again;
            once.Put(message.GetMessage<T>());
            again.Put(NetDataReader(once.Bytes).Get<T>());
            if (once.Bytes != again.Bytes) __builtin_trap();
        });
    };
    (take(Messages()), ...);
}

void ReadPacket(std::string_view packet) {
    MessageManager manager(false);
    Take<Login2Server, Login2Client, Logout2Server, FunctionSwitch2Server, AppInfoData2Client, LogData2Client,
         MethodData2Client, UseMethod2Server, UseMethod2Client>(manager);
    try {
        manager.ReadPacket(0, packet);
    } catch (const std::out_of_range&) {
    }
}

/// Datagrams in a row, each behind its length.
void ReadDatagrams(std::string_view bytes) {
    UdpPeers server([](const EndPoint&, const std::string&) { return true; });
    server.Start("127.0.0.1", 0);
    while (!bytes.empty()) {
        const size_t size = static_cast<uint8_t>(bytes[0]);
        server.Input({"127.0.0.1", 9}, bytes.substr(1, size));
        bytes.remove_prefix(std::min(size + 1, bytes.size()));
    }
    server.Update();
    while (const std::optional<UdpEvent> event = server.Next())
        if (event->kind == UdpEvent::Received) ReadPacket(event->bytes);
}
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size == 0) return 0;
    const std::string_view bytes(reinterpret_cast<const char*>(data) + 1, size - 1);
    if (data[0] % 3 == 0) ReadPacket(bytes);
    if (data[0] % 3 == 1) ReadDatagrams(bytes);
    if (data[0] % 3 == 2) SimpleJsonUtils::FromJson<std::vector<RemoteDeviceInfo>>(bytes);
    return 0;
}
