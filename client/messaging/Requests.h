#pragma once
#include "client/net/NetworkMessages.h"
#include "client/protocol/MessageIds.h"
#include "engine/object/Signal.h"

/// What the game asks of its server. Whatever goes out passes here by itself: features send, and hear the answer.
/// Beside each message its schema says whether it is a question or an order, and what answers it. What is neither
/// simply goes out.
///
/// - **A question** asks how things are. It is repeated once when no answer comes for ten seconds, and over the next
///   link. When the player chooses one page after the other, the last one shows: answers about an earlier one reach no
///   feature.
/// - **An order** costs something or can't be taken back. Until it is over, a second finger sends nothing, and it is
///   never repeated by itself. Its answer ends it, or a refusal.
/// - **A refusal** looks like any other text. So a ping goes out behind each request: text, pong, and three seconds
///   without an answer mean that an order was refused. Neither text nor pong is enough: a slow server may speak of
///   something else, and others answer pings before the rest. A server whose last answer came after such a pong is one
///   of those. There, or without a pong, a text gives the order twenty seconds. An answer that comes later still
///   counts.
/// - **Lost** is an order after twenty seconds without answer and text, in which the server hasn't answered anything
///   else that was said before it either. The link is made anew: only then does the server tell the scene again, and
///   with it what came of the order. The next order gets twice as long, so that nobody leaves a slow server again and
///   again. But if there was a pong, the server may answer such orders with something that the schema doesn't list:
///   they cost no second link.
/// - Who comes back after a break asks for nothing until the server knows him again, and whom it has thrown out until
///   the next login.
///
/// Nothing in the protocol says which request an answer belongs to. So an order that takes longer than all that can be
/// given twice: after twenty seconds, or after three where a text comes between it and the first of the early pongs.
class Requests {
public:
    /// Whether such an order isn't over yet.
    template<class Order> static bool IsDue() { return IsDue(MessageId<Order>()); }
    static bool IsDue(int order);
    /// Whether the very same one isn't.
    static bool IsDue(int order, const std::string& content);
    /// For the listener to a message: the question or order that it answers, if there is one. It knows what the answer
    /// doesn't repeat, such as how many were bought.
    template<class Request> static std::unique_ptr<Request> Answered() {
        const std::string* const content = Answered(MessageId<Request>());
        return content ? ParseMessage<Request>(*content) : nullptr;
    }
    /// The link is gone, and with it the answers to some orders. Only what the server tells after the return says what
    /// came of them.
    static Signal<>& Lost();

    // The way out, which `NetworkManager` goes, and the way in, from `NetEventCenter`.

    /// Whether the message may go out.
    static bool LetOut(int message, const std::string& content);
    /// Whether features are to hear it too.
    static bool Hear(const ProtobufMessage& message);
    /// Every frame.
    static void Step(float seconds);

    // What `Login` knows of.

    /// A login was requested.
    static void Forget();
    /// A return after a lost link was requested.
    static void Return();
    /// The return has succeeded.
    static void AskAgain();
    /// The server has refused the player, or logged him out.
    static void Forbid();

private:
    /// What went over it gets no answer any more.
    static void LoseLink();
    static const std::string* Answered(int request);
};
