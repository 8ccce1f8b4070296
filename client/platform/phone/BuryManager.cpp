#include "client/platform/phone/BuryManager.h"
#include "client/app/ApplicationManager.h"
#include "client/platform/phone/Phone.h"
#include "engine/object/Log.h"

namespace {
// The publisher's statistics expect these names.
constexpr std::string_view BaseAttributes[] = {"game_user_id",
                                               "game_accound_id",
                                               "game_version",
                                               "game_server_id",
                                               "user_vip_lv",
                                               "user_lv",
                                               "user_recharge_times",
                                               "user_fighting_power",
                                               "user_level_progress",
                                               "user_landing_time",
                                               "user_exit_time",
                                               "player_exp",
                                               "gold",
                                               "exp",
                                               "diamond",
                                               "split",
                                               "crystal"};
}

void BuryManager::Send(std::string_view eventName, std::string_view markValue,
                       const std::vector<std::pair<std::string, std::string>>& attributes) {
    if (!ApplicationManager::Exists() || !ApplicationManager::Instance().settings.useSDK)
        return Log::Info("sdk没开启"); // the usual case on a desktop
    Value::Map point;
    for (const std::string_view name : BaseAttributes) point.emplace_back(name, "");
    point.emplace_back("mark", markValue);
    for (const auto& [name, value] : attributes) point.emplace_back(name, value);
    SendPointInfo(std::string(eventName), WriteJson(point));
}

void BuryManager::SendPointInfo(const std::string& eventName, const std::string& paraJson) {
    if (Phone* phone = Phone::Current()) phone->logCommon(eventName, paraJson);
    Log::Info("数据发送完毕");
}
