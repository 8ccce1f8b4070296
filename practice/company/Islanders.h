#pragma once
#include "practice/Feature.h"

namespace proto {
class RoleInfo;
}

namespace practice {

/// Players that the server itself plays, so that nobody is alone. Their numbers begin at `FirstIslander`.
struct Islander {
    int64_t uuid;
    std::string name;
    int level, head;
};
constexpr int64_t FirstIslander = 900;
const std::vector<Islander>& Islanders();

/// An islander and the player have become friends.
struct Befriended {
    int64_t uuid;
};

/// A player or an islander, as others see him; refuses when there is none.
proto::RoleInfo ShowRole(World& world, int64_t uuid);
/// One of the texts of a range in data/places.json, filled for nobody.
std::string PickText(World& world, const std::string& range);
}
