#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"

// One player, several logins.

namespace practice {
namespace {
constexpr int CantBindSelf = 20100, LoginTypeAlreadyBind = 20102, NoUser = 20103, WrongAccountOrPassword = 20000;

struct User {
    std::string userID, nickName, loginType;
};
DESCRIBE(User, userID, nickName, loginType)

struct AccountMergeInfo2Server {
    std::string loginType, typeKey, pw;
};
DESCRIBE(AccountMergeInfo2Server, loginType, typeKey, pw)
struct AccountMergeInfo2Client {
    int code = 0;
    bool alreadyExistAccount = false;
    User mergeAccount;
};
DESCRIBE(AccountMergeInfo2Client, code, alreadyExistAccount, mergeAccount)

struct ConfirmMergeExistAccount2Server {
    bool useCurrentAccount = true;
};
DESCRIBE(ConfirmMergeExistAccount2Server, useCurrentAccount)
struct ConfirmMergeExistAccount2Client {
    int code = 0;
    std::string loginType;
};
DESCRIBE(ConfirmMergeExistAccount2Client, code, loginType)

struct RequsetAreadyBindPlatform2Server {};
DESCRIBE(RequsetAreadyBindPlatform2Server)
struct RequsetAreadyBindPlatform2Client {
    std::vector<std::string> areadyBindPlatforms;
};
DESCRIBE(RequsetAreadyBindPlatform2Client, areadyBindPlatforms)

std::vector<std::string> BoundTypes(Caller& caller) {
    std::vector<std::string> types;
    if (caller.player)
        for (const auto& [account, uuid] : caller.world.Of<Logins>().players)
            if (uuid == caller.player->uuid) types.push_back(account.substr(0, account.find(' ')));
    return types;
}

AccountMergeInfo2Client Merge(Caller& caller, const AccountMergeInfo2Server& ask) {
    if (!caller.player) return {.code = NoUser};
    const std::vector<std::string> bound = BoundTypes(caller);
    if (std::ranges::find(bound, ask.loginType) != bound.end()) return {.code = LoginTypeAlreadyBind};
    const std::string login = LoginOf(caller.world, ask.loginType, ask.typeKey, ask.pw);
    if (login.empty()) return {.code = WrongAccountOrPassword};
    const auto& players = caller.world.Of<Logins>().players;
    const auto found = players.find(login);
    if (found != players.end() && found->second == caller.player->uuid) return {.code = CantBindSelf};
    caller.merging = login;
    AccountMergeInfo2Client answer{.alreadyExistAccount = found != players.end()};
    answer.mergeAccount.loginType = ask.loginType;
    if (answer.alreadyExistAccount) answer.mergeAccount.userID = Str(found->second);
    return answer;
}

ConfirmMergeExistAccount2Client Confirm(Caller& caller, const ConfirmMergeExistAccount2Server& ask) {
    const std::string login = std::exchange(caller.merging, "");
    if (!caller.player || login.empty()) return {.code = NoUser};
    auto& players = caller.world.Of<Logins>().players;
    const auto found = players.find(login);
    if (!ask.useCurrentAccount && found != players.end()) { // all logins of this one lead to the other from now on
        const int64_t kept = found->second;
        for (auto& [account, uuid] : players)
            if (uuid == caller.player->uuid) uuid = kept;
        caller.player = caller.world.Find(kept);
    } else {
        players[login] = caller.player->uuid;
    }
    return {.loginType = login.substr(0, login.find(' '))};
}

RequsetAreadyBindPlatform2Client TellBound(Caller& caller, const RequsetAreadyBindPlatform2Server&) {
    return {BoundTypes(caller)};
}

const AccountFeature s_merge{Merge, Confirm, TellBound};
}
}
