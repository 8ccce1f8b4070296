#pragma once
#include "client/protocol/MessageIds.h"
#include "engine/object/Signal.h"

/// What the game asks of its server. Whatever goes out passes here by itself: features send, and hear the answer.
/// Beside each message its schema says whether it is a question, an order, or neither.
///
/// - Questions ask how things are. They are repeated when nobody says a word for ten seconds, and over the next link.
/// - An order costs something or can't be taken back. Until it is over, a second finger sends nothing, and it is never
///   repeated by itself.
/// - It is over when its answer comes, or when it was refused. That it costs too much the server says in a message of
///   its own. Other words may refuse it or be about something else. So a ping goes out behind each order: words, the
///   pong, and three seconds without an answer mean that it was refused. Servers may answer pings before the rest, so
///   an answer that comes later still counts.
/// - After twenty seconds nobody waits for it any more. If there were words, it was refused. If there were none, the
///   answer is lost, and the link is made anew: only then does the server tell the scene again, and with it what came
///   of the order. Each time the next order gets twice as long, so that nobody leaves a slow server again and again.
/// - Where the pong came and the answer didn't, the server may answer such orders with something else. They cost no
///   second link.
/// - Whom the server has thrown out asks for nothing until the next login.
class Requests {
public:
    /// Whether such an order isn't over yet.
    template<class Order> static bool IsDue() { return IsDue(MessageId<Order>()); }
    static bool IsDue(int order);
    /// Whether the very same one isn't.
    static bool IsDue(int order, const std::string& content);
    /// For whoever hears a message: the order that it answers, if there is one. It knows what the answer doesn't
    /// repeat, such as how many were bought.
    template<class Order> static std::unique_ptr<Order> Answered() {
        const std::string* const content = Answered(MessageId<Order>());
        return content ? ParseMessage<Order>(*content) : nullptr;
    }
    /// Orders are over without an answer, by all signs: they were refused, or the link broke.
    static Signal<>& Unanswered();

    // The way out, which `NetworkManager` goes, and the way in, from `NetEventCenter`.

    /// Whether the message may go out.
    static bool LetOut(int message, const std::string& content);
    static void Hear(int message);
    /// Every frame.
    static void Step(float seconds);

    // What `Login` knows of.

    /// The link is back, and the server knows the player still.
    static void AskAgain();
    /// Somebody logs in.
    static void Forget();
    /// The player is thrown out.
    static void Forbid();

private:
    static const std::string* Answered(int order);
};
