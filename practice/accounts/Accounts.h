#pragma once
#include "practice/World.h"

namespace practice {

// The account of a player, as `World::Enter` expects it; empty when the login is refused.

/// Guests are known by a random number of their device.
std::string AccountOfGuest(const std::string& number);
/// The first login by a name sets its password.
std::string AccountOfPassword(World& world, const std::string& name, const std::string& password);
/// A login at the account server: its kind, a blank, and the key there. Empty when it isn't to be trusted.
std::string LoginOf(World& world, const std::string& loginType, const std::string& typeKey,
                    const std::string& password);
/// To which player each of them leads.
struct Logins {
    std::map<std::string, int64_t> players;
};
DESCRIBE(Logins, players)
bool IsKnown(World& world, const std::string& name);

/// The platform knows the player by its own token and gets one for the game server, which is good until the next.
std::string TokenOf(World& world, const std::string& platformToken);
std::string AccountOfToken(World& world, const std::string& token);

/// Thirty-two digits that nobody can guess.
std::string NewToken();

/// What a player's device has last reported of each event.
struct Reports {
    std::map<std::string, std::map<std::string, std::string>> latest;
};
DESCRIBE(Reports, latest)
}
