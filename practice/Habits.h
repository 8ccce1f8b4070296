#pragma once
#include "practice/Feature.h"

namespace practice {

/// What the protocol leaves to each server, for tests that play on others. The practice server has none of these
/// habits.
struct Habits {
    bool tellsSceneFirst = false;     // all that a player has comes before the answer to the login or return
    bool tellsSceneLast = false;      // it comes once the player is in
    bool tellsSceneBackwards = false; // its messages come in another order
    bool answersFirst = false;        // the answer to a request comes before all that has changed by it
    bool answersLast = false;         // it comes behind all that
    bool tellsWholeBag = false;       // whenever something in it has changed
    bool isBrief = false;             // what clients don't need is left out
    bool namesAnything = false;       // the campaign's answers don't tell what was asked for
    bool admitsAnew = false;          // who returns comes in as after a login
    /// How it refuses a return, after a greeting. Then the link ends.
    std::shared_ptr<const Replies::Message> refusal = nullptr;

    /// A player's scene, as such a server tells it.
    Replies Scene(Replies scene) const;
    /// Its replies to a request.
    Replies Answer(const Replies::Message& request, Replies replies) const;
    /// One of its messages to a player.
    std::shared_ptr<const Replies::Message> Message(Player& to, std::shared_ptr<const Replies::Message> message) const;
};
}
