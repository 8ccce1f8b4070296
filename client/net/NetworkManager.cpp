#include "client/net/NetworkManager.h"

void NetworkManager::Send(const google::protobuf::Message&) {}
void NetworkManager::DisConnect() {}
void NetworkManager::Dispose() {}
