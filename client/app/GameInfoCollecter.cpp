#include "client/app/GameInfoCollecter.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
struct State {
    std::map<std::string, GameMonitorData, std::less<>> data;
};
}

const std::map<std::string, GameMonitorData, std::less<>>& GameDataMonitor::GameData() { return Service<State>().data; }

void GameDataMonitor::PushData(std::string_view key, Value value, std::string_view description) {
    Service<State>().data.insert_or_assign(
        std::string(key), GameMonitorData{std::string(key), std::string(description), std::move(value)});
}

void GameDataMonitor::RemoveData(std::string_view key) {
    auto& data = Service<State>().data;
    if (const auto found = data.find(key); found != data.end())
        data.erase(found);
    else
        Log::Error("RemoveData dataKey dont exist ! ->", key, "<-");
}
