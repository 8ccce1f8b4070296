#pragma once
#include "client/protocol/MessageIds.h"
#include "practice/World.h"
#include <google/protobuf/message.h>

namespace practice {

/// What goes out because of a request, in this order.
class Replies {
public:
    using Message = google::protobuf::Message;
    struct Reply {
        int64_t to;
        std::shared_ptr<const Message> message;
    };

    explicit Replies(const Player& asker) : m_asker(asker.uuid) {}
    void Add(const Message& message) { AddTo(m_asker, message); }
    /// To another player, who misses it while offline.
    void Add(const Player& to, const Message& message) { AddTo(to.uuid, message); }
    void Add(Replies more);

    const std::vector<Reply>& All() const { return m_replies; }
    std::vector<Reply>& All() { return m_replies; }
    /// The last message of that type, or none.
    template<class T> std::shared_ptr<const T> Find() const {
        for (size_t i = m_replies.size(); i-- > 0;)
            if (const auto found = std::dynamic_pointer_cast<const T>(m_replies[i].message)) return found;
        return nullptr;
    }

private:
    void AddTo(int64_t player, const Message& message);

    int64_t m_asker;
    std::vector<Reply> m_replies;
};

/// Thrown by a feature that can't do what was asked. Everything that was done for the request is undone, and instead of
/// its replies the player gets only the reason: a text of the table sys_lang_sheet with its values, or another message.
/// Without a reason the text says only that it can't be done.
class Refused : public std::exception {
public:
    Refused();
    explicit Refused(int text, const std::vector<std::string>& values = {});
    explicit Refused(const google::protobuf::Message& why);

    const char* what() const noexcept override { return "refused"; }
    std::shared_ptr<const google::protobuf::Message> why;
};

/// What a feature does here, said once in its source file by functions whose arguments tell what they are for:
///
///     void Buy(Player& player, const CGShopBuyBuf& ask, Replies& replies);        // answers that request
///     void CountVictory(Player& player, const MissionWon& won, Replies& replies); // hears another feature
///     void ListFunctions(Player& player, GCFuncListBuf& list);                    // fills what a scene brings
///
///     const Feature s_shop{Buy, CountVictory, ListFunctions};
class Feature {
public:
    template<class... Functions> explicit Feature(Functions*... functions) {
        Later([=] { (Join(functions), ...); });
    }

    using Message = google::protobuf::Message;
    using Answer = std::function<void(Player&, const Message&, Replies&)>;
    using Hear = std::function<void(Player&, const void* event, Replies&)>;
    using Tell = std::function<void(Player&, Replies&)>;

    /// The one that answers such requests; null when none does.
    static const Answer* FindAnswer(int messageId);
    static const std::vector<Hear>& Hearers(std::type_index event);
    /// What a player hears on entering the scene, by the messages' ids.
    static const std::multimap<int, Tell>& Scene();

private:
    template<class Said> static void Join(void (*run)(Player&, const Said&, Replies&)) {
        if constexpr (std::is_base_of_v<Message, Said>)
            JoinAnswer(MessageId<Said>(), [run](Player& player, const Message& ask, Replies& replies) {
                run(player, static_cast<const Said&>(ask), replies);
            });
        else
            JoinHearer(typeid(Said), [run](Player& player, const void* event, Replies& replies) {
                run(player, *static_cast<const Said*>(event), replies);
            });
    }
    template<class Told> static void Join(void (*fill)(Player&, Told&)) {
        JoinScene(MessageId<Told>(), [fill](Player& player, Replies& replies) {
            Told message;
            fill(player, message);
            replies.Add(message);
        });
    }
    template<class Told> static void Join(void (*fill)(Player&, std::vector<Told>&)) {
        JoinScene(MessageId<Told>(), [fill](Player& player, Replies& replies) {
            std::vector<Told> messages;
            fill(player, messages);
            for (const Told& message : messages) replies.Add(message);
        });
    }

    // Message classes are ready only once the program runs.
    static void Later(std::function<void()> join);
    static void JoinAnswer(int messageId, Answer answer);
    static void JoinHearer(std::type_index event, Hear hear);
    static void JoinScene(int messageId, Tell tell);
};

/// Tells all features that listen to the event: `Announce(player, MissionWon{10101}, replies)`. An event is a plain
/// struct in the header of the feature that announces it.
template<class Event> void Announce(Player& player, const Event& event, Replies& replies) {
    for (const Feature::Hear& hear : Feature::Hearers(typeid(Event))) hear(player, &event, replies);
}

/// The player's first login: gives what new players have.
struct NewPlayer {};
/// The first moment of a day at which the player is online. Comes after `NewPlayer`.
struct NewDay {};
/// Comes before each request and every second: for changes that need only time.
struct TimePassed {};

/// Has the features answer one request, as the server does: refusals undone, what has changed of players at the end.
Replies Ask(Player& player, const google::protobuf::Message& request);
/// The same for everything else that happens to a player.
Replies Happen(Player& player, const std::function<void(Replies&)>& what);
Replies LetTimePass(Player& player);
Replies EnterScene(Player& player);
}
