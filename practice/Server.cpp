#include "practice/Server.h"
#include "engine/object/Log.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "practice/accounts/Accounts.h"

using namespace proto;

namespace practice {
namespace {
constexpr int64_t Second = 1000;

GCFailedMsgBuf Failure(int number, std::string words) {
    GCFailedMsgBuf failure;
    failure.set_errorno(number);
    failure.set_errmsg(std::move(words));
    return failure;
}

template<class Number> Number Absurd(std::minstd_rand& dice) {
    constexpr Number numbers[] = {std::numeric_limits<Number>::max(), std::numeric_limits<Number>::lowest(), -1, 0};
    return numbers[dice() % std::size(numbers)];
}

/// Replaces half of the numbers in it with extreme ones.
void Exaggerate(google::protobuf::Message& message, std::minstd_rand& dice) {
    using google::protobuf::FieldDescriptor;
    using Fields = google::protobuf::Reflection;
    const Fields& fields = *message.GetReflection();
    const google::protobuf::Descriptor& kind = *message.GetDescriptor();
    for (int i = 0; i < kind.field_count(); ++i) {
        const FieldDescriptor* const field = kind.field(i);
        const auto change = [&](auto set, auto setRepeated, auto next) {
            if (!field->is_repeated()) return (fields.*set)(&message, field, next(dice));
            for (int each = 0; each < fields.FieldSize(message, field); ++each)
                (fields.*setRepeated)(&message, field, each, next(dice));
        };
        const auto type = field->cpp_type();
        if (type == FieldDescriptor::CPPTYPE_MESSAGE) {
            if (field->is_repeated())
                for (int each = 0; each < fields.FieldSize(message, field); ++each)
                    Exaggerate(*fields.MutableRepeatedMessage(&message, field, each), dice);
            else if (fields.HasField(message, field))
                Exaggerate(*fields.MutableMessage(&message, field), dice);
        } else if (dice() % 2 == 0) {
            continue;
        } else if (type == FieldDescriptor::CPPTYPE_INT32) {
            change(&Fields::SetInt32, &Fields::SetRepeatedInt32, Absurd<int32_t>);
        } else if (type == FieldDescriptor::CPPTYPE_INT64) {
            change(&Fields::SetInt64, &Fields::SetRepeatedInt64, Absurd<int64_t>);
        } else if (type == FieldDescriptor::CPPTYPE_ENUM) {
            change(&Fields::SetEnumValue, &Fields::SetRepeatedEnumValue, Absurd<int32_t>);
        } else if (type == FieldDescriptor::CPPTYPE_STRING && !field->is_repeated() &&
                   ParseNumber<int64_t>(fields.GetString(message, field))) {
            fields.SetString(&message, field, Str(Absurd<int32_t>(dice)));
        }
    }
}
}

int Server::Join(Connection connection) {
    m_links[++m_lastLink].connection = std::move(connection);
    return m_lastLink;
}

void Server::Hear(int id, std::string_view bytes) {
    const auto found = m_links.find(id);
    if (found == m_links.end()) return;
    found->second.frames.Add(bytes);
    try {
        std::string_view envelope;
        while (m_links.contains(id) && found->second.frames.Next(envelope)) Take(id, found->second, envelope);
    } catch (const std::exception& failure) { // the stream is lost
        Log::Error("practice server: ", failure.what());
        Close(id);
    }
}

void Server::Take(int id, Link& link, std::string_view bytes) {
    m_hasWork = true;
    GameBaseProtobufMessage envelope;
    if (!ParseMessage(bytes, envelope)) return;
    const std::shared_ptr<const google::protobuf::Message> request = ParseMessage(envelope.code(), envelope.content());
    if (!request) return;
    if (trouble.words > 0) Send(link, *Refused(trouble.words).why);
    if (!trouble.seconds) return Answer(id, link, *request);
    const double wait = std::min(trouble.seconds(envelope.code()), 1e9);
    m_world.After(static_cast<int64_t>(wait * Second), [server = Ref(*this), id, request] {
        if (!server) return;
        const auto known = server->m_links.find(id);
        if (known != server->m_links.end()) server->Answer(id, known->second, *request);
    });
}

void Server::Answer(int id, Link& link, const google::protobuf::Message& request) {
    if (const auto* login = dynamic_cast<const CGPlayerCookieLoginBuf*>(&request)) {
        const auto kind = login->terminalinfos().find("auth");
        const bool isUser = kind != login->terminalinfos().end() && kind->second == "user";
        Login(id, link, isUser ? AccountOfToken(m_world, login->tokenvalue()) : AccountOfGuest(login->tokenvalue()));
    } else if (const auto* login = dynamic_cast<const CGPlayerLoginBuf*>(&request)) {
        Login(id, link, AccountOfPassword(m_world, login->account(), login->password()));
    } else if (const auto* back = dynamic_cast<const CGPlayerReconnectionBuf*>(&request)) {
        Return(id, link, *back);
    } else if (!link.player) {
        Send(link, Failure(AUTH_ERROR_LANG_TYPE, "log in first"));
    } else if (dynamic_cast<const CGEnterSceneBuf*>(&request)) {
        EnterScene(link);
    } else if (!dynamic_cast<const CGPingBuf*>(&request) && Happens(trouble.refused)) {
        Send(link, *Refused().why);
    } else {
        Send(habits.Answer(request, Ask(*link.player, request)));
    }
}

void Server::Login(int id, Link& link, const std::string& account) {
    if (Happens(trouble.refused)) return Send(link, *Refused().why);
    if (account.empty()) return Send(link, Failure(USER_NAME_OR_PASS_ERROR_LANG_TYPE, "nobody is known by that"));
    Player& player = m_world.Enter(account);
    Attach(id, link, player);
    std::erase_if(m_tokens, [&](const auto& known) { return known.second == &player; });
    link.token = NewToken();
    m_tokens[link.token] = &player;
    if (habits.tellsSceneFirst) TellScene(player);
    Send(link, GCSceneInfoBuf());
}

void Server::Return(int id, Link& link, const CGPlayerReconnectionBuf& ask) {
    GCPlayerReconnectionBuf answer;
    const auto known = m_tokens.find(ask.logintoken());
    if (known == m_tokens.end()) {
        if (!habits.refusal) return Send(link, answer);
        Send(link, GCSceneInfoBuf());
        Send(link, *habits.refusal);
        return Close(id);
    }
    Player& player = *known->second;
    Attach(id, link, player);
    link.token = known->first;
    if (habits.admitsAnew) return Send(link, GCSceneInfoBuf());
    answer.set_success(true);
    answer.set_logintoken(link.token);
    if (!habits.tellsSceneFirst) Send(link, answer);
    player.isReturning = true; // what was said during the break is lost
    TellScene(player);
    player.isReturning = false;
    if (habits.tellsSceneFirst) Send(link, answer);
}

void Server::TellScene(Player& player) { Send(habits.Scene(practice::EnterScene(player))); }

void Server::EnterScene(Link& link) {
    if (link.player->isOnline && !habits.tellsSceneFirst) return; // a client may ask twice
    if (!habits.tellsSceneFirst && !habits.tellsSceneLast) TellScene(*link.player);
    GCEnterSceneBuf entered;
    entered.set_logintoken(link.token);
    entered.set_sceneid(1);
    Send(link, entered);
    if (habits.tellsSceneLast) TellScene(*link.player);
    if (!link.player->Of<Profile>().isNamed) Send(link, GCOpenChangeNameDlgBuf());
}

void Server::Attach(int id, Link& link, Player& player) {
    if (link.player) link.player->isOnline = false;
    std::vector<int> others;
    for (const auto& [other, known] : m_links)
        if (known.player == &player && other != id) others.push_back(other);
    for (const int other : others) Close(other);
    link.player = &player;
}

void Server::Leave(int id) {
    const auto left = m_links.extract(id);
    if (left && left.mapped().player) left.mapped().player->isOnline = false;
}

void Server::Close(int id) {
    const auto close = m_links.at(id).connection.close;
    Leave(id);
    close();
}

void Server::Step(int64_t milliseconds) {
    m_world.Pass(milliseconds);
    m_sinceTimePassed += milliseconds;
    if (m_sinceTimePassed >= Second) {
        m_sinceTimePassed = 0;
        m_hasWork = true;
        for (Player* player : m_world.Online()) Send(LetTimePass(*player));
    }
    for (auto& [id, link] : m_links)
        while (!link.late.empty() && link.late.begin()->first <= m_world.Now())
            SendAtLast(link, std::move(link.late.extract(link.late.begin()).mapped()));
    if (std::exchange(m_hasWork, false)) Save();
}

void Server::Save() {
    try {
        m_world.Save();
        m_isKept = true;
    } catch (const std::exception& failure) {
        if (std::exchange(m_isKept, false)) Log::Error("what players do isn't kept for now: ", failure.what());
    }
}

void Server::Send(const Replies& replies) {
    for (const auto& [to, message] : replies.All())
        for (auto& [id, link] : m_links)
            if (link.player && link.player->uuid == to && link.player->isOnline)
                Send(link, *habits.Message(*link.player, message));
}

void Server::Send(Link& link, const google::protobuf::Message& message) {
    if (!Happens(trouble.absurd)) return SendBadly(link, WriteFrame(message));
    const std::unique_ptr<google::protobuf::Message> changed(message.New());
    changed->CopyFrom(message);
    Exaggerate(*changed, m_dice);
    SendBadly(link, WriteFrame(*changed));
}

void Server::SendBadly(Link& link, std::string frame) {
    if (Happens(trouble.never)) return;
    if (Happens(trouble.late))
        link.late.emplace(m_world.Now() + m_dice() % (5 * Second), std::move(frame));
    else
        SendAtLast(link, std::move(frame));
}

void Server::SendAtLast(Link& link, std::string frame) {
    constexpr size_t Head = 4; // without its length the whole stream would be lost
    if (Happens(trouble.garbled) && frame.size() > Head) {
        frame[Head + m_dice() % (frame.size() - Head)] ^= static_cast<char>(1 + m_dice() % 255);
        ++m_garbled;
    }
    if (Happens(trouble.twice)) link.connection.send(frame);
    link.connection.send(frame);
}
}
