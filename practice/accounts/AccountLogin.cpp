#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"

namespace practice {
namespace {
constexpr int WrongAccountOrPassword = 20000, AccountExists = 20101;

struct User {
    std::string userID, nickName, loginType, typeKey;
};
DESCRIBE(User, userID, nickName, loginType, typeKey)

struct UserLogin2Server {
    std::string loginType, typeKey, pw;
    bool reloginState = false;
};
DESCRIBE(UserLogin2Server, loginType, typeKey, pw, reloginState)
struct UserLogin2Client {
    int code = 0;
    User user;
    bool newPlayerState = false, reloginState = false, supportCompressMsg = false;
};
DESCRIBE(UserLogin2Client, code, user, newPlayerState, reloginState, supportCompressMsg)

struct UserRegister2Server {
    std::string loginType, typeKey, pw;
};
DESCRIBE(UserRegister2Server, loginType, typeKey, pw)
struct UserRegister2Client {
    int code = 0;
    std::string loginType, typeKey;
};
DESCRIBE(UserRegister2Client, code, loginType, typeKey)

struct UserLogout2Server {};
DESCRIBE(UserLogout2Server)
struct UserLogout2Client {};
DESCRIBE(UserLogout2Client)

/// The player who is online and has no login that begins so; null when there is none.
Player* PlayerWithout(World& world, std::string_view login) {
    const auto& players = world.Of<Logins>().players;
    for (Player* player : world.Online())
        if (std::ranges::none_of(players, [&](const auto& known) {
                return known.second == player->uuid && known.first.starts_with(login);
            }))
            return player;
    return nullptr;
}

/// The player for a new login. The game server knows guests by another key than the account server does, so this is the
/// player who is online and has no login yet.
Player& FirstPlayerOf(World& world, const UserLogin2Server& ask, const std::string& login) {
    if (ask.loginType == "AccountLogin") return world.Enter(AccountOfPassword(world, ask.typeKey, ask.pw));
    Player* const player = PlayerWithout(world, "");
    return player ? *player : world.Enter(login);
}

UserLogin2Client Login(Caller& caller, const UserLogin2Server& ask) {
    const std::string login = LoginOf(caller.world, ask.loginType, ask.typeKey, ask.pw);
    if (login.empty()) return {.code = WrongAccountOrPassword};
    auto& players = caller.world.Of<Logins>().players;
    const auto found = players.find(login);
    Player* known = found == players.end() ? nullptr : caller.world.Find(found->second);
    if (known && !known->isOnline && ask.loginType == "Tourist" && !ask.reloginState)
        if (Player* other = PlayerWithout(caller.world, "Tourist ")) known = other; // they take turns on one device
    Player& player = known ? *known : FirstPlayerOf(caller.world, ask, login);
    players[login] = player.uuid;
    caller.player = &player;
    const Profile& profile = player.Of<Profile>();
    return {.user = {.userID = Str(player.uuid),
                     .nickName = profile.name,
                     .loginType = ask.loginType,
                     .typeKey = ask.typeKey},
            .newPlayerState = profile.day < 0,
            .reloginState = ask.reloginState};
}

UserRegister2Client Register(Caller& caller, const UserRegister2Server& ask) {
    const bool isNew =
        !IsKnown(caller.world, ask.typeKey) && !AccountOfPassword(caller.world, ask.typeKey, ask.pw).empty();
    return {.code = isNew ? 0 : AccountExists, .loginType = ask.loginType, .typeKey = ask.typeKey};
}

UserLogout2Client Logout(Caller& caller, const UserLogout2Server&) {
    caller.player = nullptr;
    return {};
}

const AccountFeature s_login{Login, Register, Logout};
}
}
