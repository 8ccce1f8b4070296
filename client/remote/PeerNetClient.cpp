#include "client/remote/PeerNetClient.h"
#include "client/remote/LoginService.h"

namespace VeskRemoteConsole {
namespace {
struct State {
    std::unique_ptr<NetworkClientManager> netManager;
    int port = 0;
    bool isLogin = false;
    Signal<const Login2Client&> onLogin;
};

void TakeLogin(const NetMessageHandler& message) {
    const auto answer = message.GetMessage<Login2Client>();
    if (answer.code == LoginCode::LoggedIn) Service<State>().isLogin = true;
    Service<State>().onLogin(answer);
}
void TakeLogout() { Service<State>().isLogin = false; }
}

NetworkClientManager* PeerNetClient::NetManager() { return Service<State>().netManager.get(); }
bool PeerNetClient::IsLogin() { return Service<State>().isLogin; }
Signal<const Login2Client&>& PeerNetClient::OnLogin() { return Service<State>().onLogin; }

void PeerNetClient::Init(int port, const std::string& address) {
    Stop();
    std::unique_ptr<PeerNetTransport> transport = PeerNetTransport::Client(address);
    transport->SetDiscoveryServer(true, port);
    auto client = std::make_unique<NetworkClientManager>(std::move(transport));
    if (!client->Start()) throw std::runtime_error("no network");
    client->msgManager.RegisterMessage<Login2Client>(&TakeLogin);
    client->msgManager.RegisterMessage<Logout2Client>(&TakeLogout);
    client->OnDisconnected.Add(&TakeLogout);
    Service<State>().netManager = std::move(client);
    Service<State>().port = port;
}

void PeerNetClient::Start(const std::string& serverAddress) {
    if (!NetManager()) throw std::runtime_error("no SetNetworkServerManager!");
    NetManager()->Connect(serverAddress, Service<State>().port);
}

void PeerNetClient::Update(float seconds) {
    if (NetManager()) NetManager()->Update(seconds);
}

void PeerNetClient::Stop() {
    if (!NetManager()) return;
    NetManager()->Stop();
    TakeLogout();
    Service<State>().netManager.reset();
}

void PeerNetClient::Login(const std::string& key, const std::string& password) {
    NetManager()->Send(Login2Server{.key = key, .password = LoginService::WrapPassword(password)});
}
void PeerNetClient::Logout() { NetManager()->Send(Logout2Server()); }
}
