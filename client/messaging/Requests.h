#pragma once
#include "client/protocol/MessageIds.h"

/// What the game has asked of its server and hasn't been answered yet. Whatever goes out passes here by itself:
/// features send, and hear the answer.
///
/// - Who presses twice asks once: the same request doesn't go out again while its answer is due.
/// - A refusal is an answer.
/// - Where no answer comes, the link is taken for dead and made anew.
/// - Once the link is back, questions are asked again. Orders aren't: the scene that the server tells anew says what
///   came of them.
/// - Whom the server has thrown out asks for nothing until the next login.
class Requests {
public:
    template<class Request> static bool IsDue() { return IsDue(MessageId<Request>()); }
    static bool IsDue(int request);
    /// For whoever hears a message: the request that it answers, if there is one. It knows what the answer doesn't
    /// repeat, such as how many were bought.
    template<class Request> static std::unique_ptr<Request> Answered() {
        const std::string* const content = Answered(MessageId<Request>());
        return content ? ParseMessage<Request>(*content) : nullptr;
    }

    // The way out, which `NetworkManager` goes, and the way in, from `NetEventCenter`.

    /// Whether the request is to be sent. Its answer is due from now on.
    static bool Begin(int request, const std::string& content);
    static void Hear(int message);
    /// Every frame.
    static void Step(float seconds);

    // What `Login` knows of.

    /// The link is back.
    static void AskAgain();
    /// Somebody has logged in.
    static void Forget();
    /// The player is thrown out.
    static void Forbid();

private:
    static const std::string* Answered(int request);
};
