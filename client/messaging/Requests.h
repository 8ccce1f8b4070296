#pragma once
#include "client/net/NetworkMessages.h"
#include "client/protocol/MessageIds.h"
#include "engine/object/Signal.h"

/// All that the game asks of its server. Features send messages and hear the answers; every message passes here by
/// itself. Its schema says whether it is a question or an order, and which messages answer it. All others are simply
/// sent.
///
/// - **A question** asks how things are. It is repeated once when no answer comes for ten seconds, and again over a new
///   link. When the player chooses one page after another, only answers about the last one reach the features.
/// - **An order** costs something or can't be taken back. Until it is over it isn't sent a second time, and it is never
///   repeated by itself. It ends with its answer or with a refusal.
/// - **A refusal** looks like any other text. So a ping follows each request: a text, a pong, and then three seconds
///   without an answer mean that an order was refused. Neither text nor pong is enough alone: a slow server may send a
///   text about something else, and some servers answer pings before everything else. A server counts as one of those
///   when its last answer came after such a pong. There, and as long as no pong comes, an order has twenty seconds
///   after a text. An answer that comes later still counts.
/// - **Lost** is an order that has had neither answer nor text for twenty seconds, while the server hasn't answered
///   anything that was sent before it either. The link is made anew: only then does the server tell everything that the
///   player has, and with it what came of the order. The next order gets twice as long, up to 80 seconds, so that a
///   slow server isn't left again and again. But if a pong has come, the server may answer such orders with a message
///   that the schema doesn't list: they cause no second new link.
/// - After a break, nothing is sent until the server has accepted the player's return; after it has logged him out,
///   nothing until the next login.
///
/// Nothing in the protocol says which request an answer belongs to. So an order that takes longer than all that can be
/// given twice: after twenty seconds, or after three where a text comes between it and the first of the early pongs.
/// The second of two orders that the same message answers may be free sooner, when a text came before it.
class Requests {
public:
    /// Whether such an order isn't over yet.
    template<class Order> static bool IsDue() { return IsDue(MessageId<Order>()); }
    static bool IsDue(int order);
    /// For the listener to a message: the question or order that it answers, if there is one. It knows what the answer
    /// doesn't repeat, such as how many were bought.
    template<class Request> static std::unique_ptr<Request> Answered() {
        const std::string* const content = Answered(MessageId<Request>());
        return content ? ParseMessage<Request>(*content) : nullptr;
    }
    /// An answer may leave out what its request has named, such as a chapter: then it is filled in. A message that
    /// answers requests of several kinds, such as a change of the bag, always speaks for itself.
    static void Complete(int id, google::protobuf::Message& answer);
    /// The link is gone, and with it the answers to some orders. Only what the server tells after the return says what
    /// came of them.
    static Signal<>& Lost();

    // What `NetworkManager` tells of.

    /// Whether the message may go out.
    static bool LetOut(int message, const std::string& content);
    /// Whether features are to hear it too.
    static bool Hear(const ProtobufMessage& message);
    /// The link has ended: what went over it gets no answer any more.
    static void LoseLink();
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
    static bool IsDue(int order, const std::string& content); // the very same one
    static const std::string* Answered(int request);
};
