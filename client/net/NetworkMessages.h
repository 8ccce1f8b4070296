#pragma once
#include "engine/object/Value.h"

/// What happens to a link to a server. Scripts know the names.
enum class NetworkState { Connected = 0, Connecting = 1, ConnectBreak = 2, FaildToConnect = 3, NetworkError = 4 };
DESCRIBE_ENUM(NetworkState, Connected, Connecting, ConnectBreak, FaildToConnect, NetworkError)

/// A game message as it came: its id, and its bytes, which each listener reads as the class that it expects.
struct ProtobufMessage {
    int msgCode = 0;
    std::string msgContent;
};

/// A message known by the name of its type, as the account server sends them.
struct NetWorkMessage {
    std::string m_MessageType;
    int m_MsgCode = 0;
    Value m_data; // a map
};

/// What has come over a link and waits for the main thread, each kind in the order in which it came.
struct NetworkNews {
    std::vector<NetWorkMessage> messages;
    std::vector<ProtobufMessage> gameMessages;
    std::vector<NetworkState> states;
};
