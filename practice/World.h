#pragma once
#include "practice/Player.h"
#include <random>

namespace practice {

/// The beginning of a day, for tests that need no special date.
constexpr int64_t SomeMorning = (int64_t{20000} * 24 + 21) * 3'600'000;

/// Time, chance, and all players who have ever logged in. It has states of its own, for what belongs to all players.
class World : public States {
public:
    /// Players are kept in that folder, a file each. Time stands still until somebody lets it pass.
    explicit World(std::string folder, int64_t now = SomeMorning, uint64_t seed = 1);

    /// Where the pages lie that players are sent to.
    std::string webAddress;

    /// Milliseconds since 1970.
    int64_t Now() const { return m_now; }
    void Pass(int64_t milliseconds);
    /// Calls back once so much time has passed.
    void After(int64_t milliseconds, std::function<void()> work) {
        m_later.emplace(m_now + milliseconds, std::move(work));
    }
    /// Days since 1970. They begin at five in the morning, eight hours ahead of UTC.
    int Today() const;
    int64_t UntilTomorrow() const;

    /// One of 0, 1 … count - 1.
    int Roll(int count) { return static_cast<int>(m_luck() % static_cast<uint64_t>(count)); }
    template<class List> const auto& Pick(const List& list) { return list[Roll(static_cast<int>(list.size()))]; }

    /// The player of that number; null when nobody has it.
    Player* Find(int64_t uuid);
    /// All who are on file.
    std::vector<Player*> Everybody();
    /// All who are in the scene.
    std::vector<Player*> Online();
    /// The same player for the same account, made at the first login.
    Player& Enter(const std::string& account);

    /// Everything as it stands now, to go back to. Costs next to nothing.
    class Snapshot;
    /// Writes the files of all who changed.
    void Save();

private:
    std::string FileOf(int64_t uuid) const { return Str(m_folder, "/", uuid, ".json"); }
    Player& Make(int64_t uuid);
    static void Load(States& states, const std::string& file);
    static void Save(States& states, const std::string& file);

    std::string m_folder;
    int64_t m_now;
    std::multimap<int64_t, std::function<void()>> m_later; // by when it is due
    std::mt19937_64 m_luck;
    std::map<int64_t, std::unique_ptr<Player>> m_players; // those that were asked for
};

/// Its end undoes all that has changed since it was made, unless `Keep` was called.
class World::Snapshot {
public:
    explicit Snapshot(World& world);
    ~Snapshot();
    void Keep() { m_isKept = true; }

private:
    World& m_world;
    std::map<States*, std::map<std::type_index, std::shared_ptr<States::State>>> m_states;
    bool m_isKept = false;
};
}
