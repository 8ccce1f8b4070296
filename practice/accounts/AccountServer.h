#pragma once
#include "engine/object/Ref.h"
#include "practice/World.h"

namespace practice {

/// How the account server answers, for tests: other servers may do so too.
struct AnswerOptions {
    std::map<std::string, int> times; // how often answers of a type are sent, where not once
    int seconds = 0;                  // that each answer takes
    bool leavesOut = false;           // writes null for values that are empty, false or 0

    Value Write(Value content) const;
};
DESCRIBE(AnswerOptions, times, seconds, leavesOut)

/// A client that is connected with the account server.
class Caller : public Tracked {
public:
    Caller(World& world, std::function<void(const std::string& bytes)> send) : world(world), m_send(std::move(send)) {}

    /// Bytes in pieces of any size: JSON texts, each ended by '&'.
    void Hear(std::string_view bytes);
    /// A described struct. It travels under the name of its class.
    template<class Record> void Tell(const Record& record) { Send(States::NameOf<Record>(), ToValue(record)); }

    World& world;
    Player* player = nullptr; // once logged in
    std::string merging;      // the login that is about to lead to the same player

private:
    void Take(std::string text);
    void Send(std::string_view type, const Value& content);
    void Send(const std::string& text);

    std::function<void(const std::string&)> m_send;
    std::string m_unfinished;
};

/// What the account server answers, said like a `Feature`: a function's argument is the request, and what it returns
/// the answer, if there is any. The records stand beside it, with the fields that it needs.
///
///     RemeedCodeUse2Client Redeem(Caller& caller, const RemeedCodeUse2Server& ask);
///     const AccountFeature s_codes{Redeem};
class AccountFeature {
public:
    template<class... Answers, class... Asks> explicit AccountFeature(Answers (*... answer)(Caller&, const Asks&)) {
        (Join(States::NameOf<Asks>(),
              [answer](Caller& caller, const Value& content) {
                  const auto ask = ReadAs<Asks>(content);
                  if constexpr (std::is_void_v<Answers>)
                      answer(caller, ask);
                  else
                      caller.Tell(answer(caller, ask));
              }),
         ...);
    }

private:
    friend class Caller;
    using Answer = std::function<void(Caller&, const Value& content)>;
    static void Join(std::string_view request, Answer answer);
    static const Answer* Find(std::string_view request);
};
}
