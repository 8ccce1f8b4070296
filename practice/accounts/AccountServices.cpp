#include "practice/Data.h"
#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"

// What the account server does for players besides logins: play time, gift codes, texts to telephones.

namespace practice {
namespace {
constexpr int NoUser = 20103, NoCode = 30000, UsedCode = 30004;

/// Seconds played today, counted from question to question.
struct PlayTime {
    int day = 0, seconds = 0;
    int64_t lastAsked = 0, all = 0;
};
DESCRIBE(PlayTime, day, seconds, lastAsked, all)

struct RequestRealNameState2Server {
    std::string realNameStatus;
    bool isAdult = true;
};
DESCRIBE(RequestRealNameState2Server, realNameStatus, isAdult)
struct RequestRealNameState2Client {
    int code = 0;
    int64_t allPlayTime = 0;
    int onlineTime = 0;
    bool canPlay = true, adult = true, night = false;
    std::string realNameStatus;
};
DESCRIBE(RequestRealNameState2Client, code, allPlayTime, onlineTime, canPlay, adult, night, realNameStatus)

RequestRealNameState2Client CountPlayTime(Caller& caller, const RequestRealNameState2Server& ask) {
    constexpr int Unknown = 3600, Child = 5400, ChildOnHolidays = 10800, BetweenQuestions = 90; // seconds
    RequestRealNameState2Client answer{.adult = ask.isAdult, .realNameStatus = ask.realNameStatus};
    if (!caller.player) return answer.code = NoUser, answer;
    PlayTime& time = caller.player->Of<PlayTime>();
    const int64_t now = caller.world.Now() / 1000;
    if (std::exchange(time.day, caller.world.Today()) != caller.world.Today()) time.seconds = 0;
    const int64_t passed = now - std::exchange(time.lastAsked, now);
    if (passed > 0 && passed <= BetweenQuestions) time.seconds += static_cast<int>(passed), time.all += passed;

    const int64_t hours = now / 3600 + 8, hour = hours % 24, weekday = (hours / 24 + 4) % 7; // 0 is a Sunday
    const int child = weekday == 0 || weekday == 6 ? ChildOnHolidays : Child;
    const bool isUnknown = ask.realNameStatus == "NotRealName";
    const bool isChild = ask.realNameStatus == "IsRealName" && !ask.isAdult;
    answer.allPlayTime = time.all;
    answer.onlineTime = time.seconds;
    answer.night = hour >= 22 || hour < 8;
    answer.canPlay = !(isUnknown && time.seconds >= Unknown) && !(isChild && (answer.night || time.seconds >= child));
    return answer;
}

struct GameRewardData {
    std::string rewardType, key;
    int number = 0;
};
DESCRIBE(GameRewardData, rewardType, key, number)
struct UsedCodes {
    std::vector<std::string> codes;
};
DESCRIBE(UsedCodes, codes)

struct RemeedCodeUse2Server {
    std::string code;
};
DESCRIBE(RemeedCodeUse2Server, code)
struct RemeedCodeUse2Client {
    int code = 0;
    std::vector<GameRewardData> rewardDatas;
};
DESCRIBE(RemeedCodeUse2Client, code, rewardDatas)

RemeedCodeUse2Client Redeem(Caller& caller, const RemeedCodeUse2Server& ask) {
    if (!caller.player) return {.code = NoUser};
    const auto& gifts = Data<std::map<std::string, int>>("places", "codes"); // diamonds
    const auto found = gifts.find(ask.code);
    if (found == gifts.end()) return {.code = NoCode};
    std::vector<std::string>& used = caller.player->Of<UsedCodes>().codes;
    if (std::ranges::find(used, ask.code) != used.end()) return {.code = UsedCode};
    used.push_back(ask.code);
    caller.player->Gain(Diamonds, found->second);
    return {.rewardDatas = {{"currency", Str(int{Diamonds}), found->second}}};
}

struct SendSMSData2Server {
    std::string phoneNumber;
};
DESCRIBE(SendSMSData2Server, phoneNumber)
struct ReplySendSMS2Client {
    int code = 0;
};
DESCRIBE(ReplySendSMS2Client, code)

/// No message is really sent.
ReplySendSMS2Client SendText(Caller& caller, const SendSMSData2Server& ask) {
    return {caller.player && ParseNumber<int64_t>(ask.phoneNumber) ? 0 : NoUser};
}

struct Fact {
    std::string key, value;
};
DESCRIBE(Fact, key, value)
struct ClientReport2Server {
    std::string eventName;
    std::vector<Fact> datas;
};
DESCRIBE(ClientReport2Server, eventName, datas)

void TakeReport(Caller& caller, const ClientReport2Server& report) {
    if (!caller.player) return;
    auto& datas = caller.player->Of<Reports>().latest[report.eventName];
    datas.clear();
    for (const auto& [key, value] : report.datas) datas[key] = value;
}

const AccountFeature s_care{CountPlayTime, Redeem, SendText, TakeReport};
}
}
