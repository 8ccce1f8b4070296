#include "practice/World.h"
#include "engine/assets/Hash128.h"
#include "engine/device/Files.h"

namespace practice {
namespace {
constexpr int64_t Hour = 3'600'000, Day = 24 * Hour;
/// A day begins at 21:00 UTC, which is five in the morning in the game's time zone.
constexpr int64_t DayBegins = 21 * Hour;
}

World::World(std::string folder, int64_t now, uint64_t seed) : m_folder(std::move(folder)), m_now(now), m_luck(seed) {
    Load(*this, m_folder + "/world.json");
}

void World::Pass(int64_t milliseconds) {
    m_now += milliseconds;
    while (!m_later.empty() && m_later.begin()->first <= m_now) m_later.extract(m_later.begin()).mapped()();
}

int World::Today() const { return static_cast<int>((m_now + Day - DayBegins) / Day); }
int64_t World::UntilTomorrow() const { return Day - (m_now + Day - DayBegins) % Day; }

Player* World::Find(int64_t uuid) {
    if (const auto known = m_players.find(uuid); known != m_players.end()) return known->second.get();
    if (!Files::Exists(FileOf(uuid))) return nullptr;
    return &Make(uuid);
}

Player& World::Enter(const std::string& account) {
    const Hash128 hash = Hash128::Of(account);
    int64_t uuid = 0;
    for (int i = 0; i < 6; ++i) uuid = uuid << 8 | hash.bytes[i];
    Player* known = Find(uuid);
    return known ? *known : Make(uuid);
}

Player& World::Make(int64_t uuid) {
    auto player = std::make_unique<Player>(*this, uuid);
    Load(*player, FileOf(uuid));
    return *(m_players[uuid] = std::move(player));
}

std::vector<Player*> World::Everybody() {
    for (const std::string& file : Files::List(m_folder))
        if (const auto uuid = ParseNumber<int64_t>(file.substr(0, file.find('.')))) Find(*uuid);
    std::vector<Player*> all;
    for (const auto& [uuid, player] : m_players) all.push_back(player.get());
    return all;
}

std::vector<Player*> World::Online() {
    std::vector<Player*> online;
    for (const auto& [uuid, player] : m_players)
        if (player->isOnline) online.push_back(player.get());
    return online;
}

void World::Load(States& states, const std::string& file) {
    if (const std::optional<std::string> text = Files::Read(file)) states.m_file = ParseJson(*text);
}

void World::Save(States& states, const std::string& file) {
    Value now = states.m_file;
    for (const auto& [type, state] : states.m_states) state->Write(now);
    if (now == states.m_file) return;
    Files::Write(file, WriteJson(now, {.indent = 2}));
    states.m_file = std::move(now);
}

void World::Save() {
    Save(*this, m_folder + "/world.json");
    for (const auto& [uuid, player] : m_players) Save(*player, FileOf(uuid));
}

World::Snapshot::Snapshot(World& world) : m_world(world) {
    m_states[&world] = world.m_states;
    for (const auto& [uuid, player] : world.m_players) m_states[player.get()] = player->m_states;
}

World::Snapshot::~Snapshot() {
    if (m_isKept) return;
    m_world.m_states = m_states[&m_world];
    for (const auto& [uuid, player] : m_world.m_players) player->m_states = m_states[player.get()]; // none for new ones
}
}
