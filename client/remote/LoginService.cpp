#include "client/remote/LoginService.h"
#include "client/remote/AESUtils.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "engine/device/Device.h"
#include "engine/object/Bytes.h"
#include <openssl/crypto.h>
#include <openssl/rand.h>

namespace VeskRemoteConsole {
namespace {
constexpr size_t LengthDigits = 4;

std::string RandomHex(size_t digits) {
    std::string bytes(digits / 2, '\0');
    if (RAND_bytes(Bytes(bytes), static_cast<int>(bytes.size())) != 1)
        throw std::runtime_error("this machine has no random numbers");
    return Hex({Bytes(bytes), bytes.size()});
}

std::string NewGuid() {
    std::string guid = RandomHex(36);
    for (const size_t place : {8, 13, 18, 23}) guid[place] = '-';
    guid[14] = '4'; // made of random numbers
    guid[19] = "89ab"[guid[19] & 3];
    return guid;
}

std::string UnwrapPassword(std::string_view wrapped) {
    if (wrapped.empty()) return "";
    if (wrapped.size() < LengthDigits) throw std::runtime_error("it is too short");
    const std::string_view digits = wrapped.substr(0, LengthDigits);
    const std::optional<size_t> length = ParseNumber<size_t>(digits);
    if (digits.find_first_not_of("0123456789") != digits.npos || !length || *length > wrapped.size() - LengthDigits)
        throw std::runtime_error("it isn't wrapped as it should be");
    return AESUtils::AESDecrypt(wrapped.substr(LengthDigits, *length), wrapped.substr(LengthDigits + *length));
}

/// Takes the same time however much of it is right.
bool IsSame(const std::string& secret, const std::string& given) {
    return secret.size() == given.size() && CRYPTO_memcmp(secret.data(), given.data(), secret.size()) == 0;
}
}

std::string LoginService::WrapPassword(std::string_view password) {
    if (password.empty()) return "";
    const std::string key = RandomHex(32), text = AESUtils::AESEncrypt(password, key);
    if (text.size() > 9999) throw std::length_error("the password is too long");
    std::string length = Str(text.size());
    return std::string(LengthDigits - length.size(), '0').append(length).append(text).append(key);
}

LoginCode SimplePlayerLoginHandler::LoginLogic(const Login2Server& message, int64_t connectId, PlayerPtr& player) {
    const VeskRemoteConsoleSettingData& settings = VeskRemoteConsoleSettingData::GetCofig();
    if (!settings.HasLogin() || !IsSame(settings.loginKey, message.key) ||
        !IsSame(settings.loginPassword, message.password))
        return LoginCode::WrongKeyOrPassword;
    player = std::make_shared<Player>(connectId, NewGuid());
    return LoginCode::LoggedIn;
}

void LoginService::OnStart() {
    const auto forget = [this](int64_t id) { std::erase_if(m_waiting, [id](auto& one) { return one.first == id; }); };
    m_netManager->msgManager.RegisterMessage<Login2Server>(
        {this, [=, this](const NetMessageHandler& message) {
             forget(message.connectionId);
             m_waiting.emplace_back(message.connectionId, message.GetMessage<Login2Server>());
         }});
    m_netManager->msgManager.RegisterMessage<Logout2Server>({this, [this](const NetMessageHandler& message) {
                                                                 Log::Info("服务端接收登出:", message.player->playerID);
                                                                 Logout(message.player);
                                                             }});
    m_netManager->OnPeerDisconnected.AddFor(this, [=, this](int64_t id, DisconnectReason) {
        forget(id);
        Logout(PlayerManager::GetPlayer(id));
    });
}

void LoginService::OnUpdate(float seconds) {
    m_pause = std::max(m_pause - seconds, 0.f);
    while (m_pause == 0 && !m_waiting.empty()) {
        const auto [connectionId, message] = std::move(m_waiting.front());
        m_waiting.erase(m_waiting.begin());
        Answer(connectionId, message);
    }
}

void LoginService::Answer(int64_t connectionId, const Login2Server& message) {
    Log::Info("接受到登陆消息!");
    PlayerPtr player;
    const DeviceFacts& game = Device::Facts();
    Login2Client answer{.appData = AppData{game.productName, game.version, game.productName}};
    answer.code = Login(message, connectionId, player);
    if (player) {
        answer.playerID = player->playerID;
        m_nextPause = ShortestPause;
    } else if (answer.code != LoginCode::ConnectionInUse) {
        m_pause = std::exchange(m_nextPause, std::min(m_nextPause * 2, LongestPause));
    }
    m_netManager->Send(connectionId, answer);
    if (!player) return;
    OnPlayerLogin(*player);
    OnPlayerLoginAfter(*player);
}

LoginCode LoginService::Login(Login2Server message, int64_t connectionId, PlayerPtr& player) {
    try {
        message.password = UnwrapPassword(message.password);
    } catch (const std::exception& failure) {
        Log::Error("password Decrypt error:\n", failure.what());
        return LoginCode::PasswordUnreadable;
    }
    if (PlayerManager::IsLogin(connectionId)) return LoginCode::ConnectionInUse;
    if (!playerLoginHandler) return LoginCode::NoLoginHandler;
    PlayerPtr made;
    if (const LoginCode code = playerLoginHandler->LoginLogic(message, connectionId, made); code != LoginCode::LoggedIn)
        return code;
    if (PlayerManager::IsLogin(made->playerID)) return LoginCode::PlayerInUse;
    PlayerManager::AddPlayer(player = std::move(made));
    m_netManager->Admit(connectionId);
    return LoginCode::LoggedIn;
}

void LoginService::Logout(const PlayerPtr& player) {
    if (!player) return;
    PlayerManager::RemovePlayer(*player);
    m_netManager->Send(*player, Logout2Client());
}
}
