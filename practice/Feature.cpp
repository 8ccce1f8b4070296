#include "practice/Feature.h"
#include "engine/object/Guard.h"
#include "engine/object/Log.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"

namespace practice {
namespace {
struct Features {
    std::unordered_map<int, Feature::Answer> answers;
    std::unordered_map<std::type_index, std::vector<Feature::Hear>> hearers;
    std::multimap<int, Feature::Tell> scene;
};
Features s_features;

std::vector<std::function<void()>>& Waiting() {
    static std::vector<std::function<void()>> joins;
    return joins;
}
Features& All() {
    for (const auto& join : std::exchange(Waiting(), {})) Guard("a feature", join);
    return s_features;
}

/// Adds what the players' clients don't know yet of their properties.
void TellProperties(World& world, Replies& replies) {
    for (Player* player : world.Online()) {
        std::map<int, std::string> properties = player->Properties();
        proto::GCPropertyChangedStringBuf changes;
        changes.set_roleuuid(player->uuid);
        for (const auto& [key, value] : properties)
            if (const auto known = player->known.find(key); known == player->known.end() || known->second != value)
                (*changes.mutable_properties())[key] = value;
        player->known = std::move(properties);
        if (!changes.properties().empty()) replies.Add(*player, changes);
    }
}
}

void Feature::Later(std::function<void()> join) { Waiting().push_back(std::move(join)); }
void Feature::JoinAnswer(int messageId, Answer answer) {
    if (!s_features.answers.emplace(messageId, std::move(answer)).second)
        throw std::logic_error(Str("two features answer message ", messageId));
}
void Feature::JoinHearer(std::type_index event, Hear hear) { s_features.hearers[event].push_back(std::move(hear)); }
void Feature::JoinScene(int messageId, Tell tell) { s_features.scene.emplace(messageId, std::move(tell)); }

const Feature::Answer* Feature::FindAnswer(int messageId) {
    const auto found = All().answers.find(messageId);
    return found == All().answers.end() ? nullptr : &found->second;
}
const std::vector<Feature::Hear>& Feature::Hearers(std::type_index event) { return All().hearers[event]; }
const std::multimap<int, Feature::Tell>& Feature::Scene() { return All().scene; }

void Replies::AddTo(int64_t player, const Message& message) {
    std::shared_ptr<Message> copy(message.New());
    copy->CopyFrom(message);
    m_replies.push_back({player, std::move(copy)});
}
void Replies::Add(Replies more) { std::ranges::move(more.m_replies, std::back_inserter(m_replies)); }

Refused::Refused() : Refused(proto::HANDLE_MSG_EXCEPTION_LANG_TYPE) {}
Refused::Refused(int text, const std::vector<std::string>& values) {
    proto::GCSystemMessageBuf message;
    message.set_content(static_cast<proto::LangConstantsType>(text));
    for (const std::string& value : values) message.add_args(value);
    *this = Refused(message);
}
Refused::Refused(const google::protobuf::Message& message) {
    std::shared_ptr<google::protobuf::Message> copy(message.New());
    copy->CopyFrom(message);
    why = std::move(copy);
}

Replies Happen(Player& player, const std::function<void(Replies&)>& what) {
    Replies replies(player);
    const auto refuse = [&](const Refused& refused) {
        replies = Replies(player);
        replies.Add(*refused.why);
    };
    {
        World::Snapshot before(player.world);
        try {
            what(replies);
            before.Keep();
        } catch (const Refused& refused) {
            refuse(refused);
        } catch (const std::exception& failure) {
            Log::Error("practice server: ", failure.what());
            refuse(Refused());
        }
    }
    TellProperties(player.world, replies);
    return replies;
}

Replies LetTimePass(Player& player) {
    return Happen(player, [&](Replies& replies) {
        Profile& profile = player.Of<Profile>();
        if (profile.day < 0) Announce(player, NewPlayer{}, replies);
        if (std::exchange(profile.day, player.world.Today()) != player.world.Today())
            Announce(player, NewDay{}, replies);
        Announce(player, TimePassed{}, replies);
    });
}

Replies Ask(Player& player, const google::protobuf::Message& request) {
    Replies replies = LetTimePass(player);
    const int id = MessageIdOf(request);
    if (const Feature::Answer* answer = Feature::FindAnswer(id))
        replies.Add(Happen(player, [&](Replies& now) { (*answer)(player, request, now); }));
    else
        Log::Warning("practice server: nobody answers ", request.GetDescriptor()->name(), " (", id, ")");
    return replies;
}

Replies EnterScene(Player& player) {
    LetTimePass(player); // its replies are dropped, because the scene tells the same
    player.known = player.Properties();
    player.isOnline = true;
    return Happen(player, [&](Replies& replies) {
        for (const auto& [id, tell] : Feature::Scene()) {
            try {
                tell(player, replies);
            } catch (const Refused&) {
            } // the player is told nothing
        }
    });
}
}
