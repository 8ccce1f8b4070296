#include "client/messaging/Requests.h"
#include "client/messaging/GameNetCommand.h"
#include "client/net/NetworkManager.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include <google/protobuf/text_format.h>
#include <set>

using namespace proto;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::TextFormat;

namespace {
constexpr double UntilRepeated = 10, Patience = 20, MostPatience = 80, ReadingTime = 3; // seconds

/// Whether it is a login or a return: those have the ids of the schema "player".
bool IsLogin(int message) { return message / 100 == CG_PLAYER_LOGIN / 100; }

/// A request that was sent and isn't over.
struct Request {
    int id;
    std::string content;
    int ping;              // the number of the next one behind it
    double left = 0;       // seconds until nobody waits for it any more
    bool hasWords = false; // there was a text, which may have refused it
    bool isPassed = false; // the server has answered that ping

    const MessageKind& Kind() const { return *FindMessageKind(id); }
    bool IsOrder() const { return Kind().isOrder; }
    bool IsLate() const { return left <= 0; }
};

struct Talk {
    std::vector<Request> due;                      // the oldest first
    std::vector<Request> givenUp;                  // orders whose answer may come all the same
    std::map<int, std::vector<std::string>> pages; // by a question's id: those whose answers are still to come, and
                                                   // last the present one
    double patience = Patience;
    int pings = 0, pongs = 0; // over this link
    bool hasPlayer = false;   // a login was requested
    bool isForbidden = false;
};
struct State {
    Talk talk;
    std::optional<Request> answered; // by the message that is heard now
    std::set<int> ignored;           // by their ids: the server seems to answer them with something else, if at all
    bool hasHastyPongs = false;      // the last request was answered after a ping that was sent behind it
    Signal<> lost;
};
Talk& Current() { return Service<State>().talk; }

/// What a request names, such as a chapter, by the answer's fields that can name it, too.
std::map<const FieldDescriptor*, std::string> Named(const MessageKind& kind, const std::string& content,
                                                    const Message& answer) {
    std::map<const FieldDescriptor*, std::string> named;
    const std::unique_ptr<Message> asked(kind.empty->New());
    std::vector<const FieldDescriptor*> fields;
    if (asked->ParseFromString(content)) asked->GetReflection()->ListFields(*asked, &fields);
    for (const FieldDescriptor* field : fields) {
        const FieldDescriptor* const same = answer.GetDescriptor()->FindFieldByName(field->name());
        if (same && !same->is_repeated() && !field->is_repeated())
            TextFormat::PrintFieldValueToString(*asked, field, -1, &named[same]);
    }
    return named;
}

/// Whether request and answer may speak of the same: what both name is equal.
bool Agree(const MessageKind& kind, const std::string& content, const ProtobufMessage& answer) {
    const std::unique_ptr<Message> said = ParseMessage(answer.msgCode, answer.msgContent);
    if (!said) return true;
    return std::ranges::all_of(Named(kind, content, *said), [&](const auto& named) {
        const auto& [field, asked] = named;
        if (!said->GetReflection()->HasField(*said, field)) return true;
        std::string value;
        TextFormat::PrintFieldValueToString(*said, field, -1, &value);
        return value == asked;
    });
}

/// Whether it is about a page that the player has left for another. As long as earlier pages are still to come, an
/// answer is one of those, unless it names the present one.
bool TakeOutdated(const ProtobufMessage& answer) {
    const MessageKind* const kind = FindMessageKind(answer.msgCode);
    const auto asked = kind ? Current().pages.find(kind->request) : Current().pages.end();
    if (asked == Current().pages.end() || asked->second.size() == 1) return false;
    auto& [question, pages] = *asked;
    const auto isNamed = [&](const std::string& page) { return Agree(*FindMessageKind(question), page, answer); };
    const auto present = pages.end() - 1, named = std::find_if(pages.begin(), present, isNamed);
    const auto found = named == present ? pages.begin() : named;
    const bool isOutdated = *found != *present && !isNamed(*present);
    pages.erase(found);
    return isOutdated;
}

/// The server has answered the request before it, so its time begins anew.
void Renew(Request& due) {
    if (!due.isPassed) due.left = due.IsOrder() ? Current().patience : UntilRepeated;
}

/// The oldest of them. One that seems refused comes after the others: there was a text, and then the pong behind the
/// order, if the server sends any; or its time is over.
template<class Test> auto FindOldest(std::vector<Request>& requests, Test test) {
    const auto isOpen = [&](const Request& request) {
        const bool isRefused = request.hasWords && (request.isPassed || request.IsLate() || Current().pongs == 0);
        return !isRefused && std::invoke(test, request);
    };
    const auto found = std::ranges::find_if(requests, isOpen);
    return found != requests.end() ? found : std::ranges::find_if(requests, test);
}

/// Takes out what the message answers: the oldest that speaks of the same, or else the oldest.
std::optional<Request> TakeAnswered(const ProtobufMessage& answer) {
    for (const bool isNamed : {true, false})
        for (std::vector<Request>* requests : {&Current().due, &Current().givenUp}) {
            const auto isAnswered = [&](const Request& request) {
                return std::ranges::count(request.Kind().answers, answer.msgCode) &&
                       (!isNamed || Agree(request.Kind(), request.content, answer));
            };
            const auto oldest = std::ranges::find_if(*requests, isAnswered), found = FindOldest(*requests, isAnswered);
            if (found == requests->end()) continue;
            Request answered = *found;
            std::for_each(found + 1, requests->end(), Renew);
            const bool isRefused = oldest->IsLate() || (oldest->isPassed && !Service<State>().hasHastyPongs);
            if (found == oldest || isRefused) {
                requests->erase(found);
            } else { // if the text was about something else, the oldest has been answered, and this one is still due
                found->hasWords = true;
                found->left = oldest->left;
                requests->erase(oldest);
            }
            return answered;
        }
    return {};
}

template<class Test> std::vector<Request> Extract(Test test) {
    std::vector<Request>& due = Current().due;
    const auto found = std::ranges::stable_partition(due, std::not_fn(test));
    std::vector<Request> extracted(std::move_iterator(found.begin()), std::move_iterator(found.end()));
    due.erase(found.begin(), found.end());
    return extracted;
}
template<class Test> void GiveUp(Test test) { std::ranges::move(Extract(test), std::back_inserter(Current().givenUp)); }
}

bool Requests::IsDue(int order) {
    return std::ranges::any_of(Current().due, [&](const Request& due) { return due.id == order && !due.IsLate(); });
}
bool Requests::IsDue(int order, const std::string& content) {
    return std::ranges::any_of(Current().due, [&](const Request& due) {
        return due.id == order && due.content == content && due.IsOrder() && !due.IsLate();
    });
}

const std::string* Requests::Answered(int request) {
    const std::optional<Request>& answered = Service<State>().answered;
    return answered && answered->id == request ? &answered->content : nullptr;
}

void Requests::Complete(int id, Message& answer) {
    const int request = FindMessageKind(id)->request;
    if (!request) return;
    const std::string* content = Answered(request);
    if (const auto asked = Current().pages.find(request); !content && asked != Current().pages.end())
        content = &asked->second.back(); // it has been answered before
    if (!content) return;
    for (const auto& [field, value] : Named(*FindMessageKind(request), *content, answer))
        if (!field->message_type() && !answer.GetReflection()->HasField(answer, field))
            TextFormat::ParseFieldValueFromString(value, field, &answer);
}

Signal<>& Requests::Lost() { return Service<State>().lost; }

bool Requests::LetOut(int message, const std::string& content) {
    Talk& talk = Current();
    if (!NetworkManager::IsConnect()) talk.isForbidden |= talk.hasPlayer; // the news of it is still to come
    const bool mayGo = !talk.isForbidden || IsLogin(message);
    if (message == CG_PING && mayGo) ++talk.pings;
    const MessageKind* const kind = FindMessageKind(message);
    if (!kind || kind->answers.empty()) return mayGo;
    if (kind->isOrder && (!mayGo || IsDue(message, content))) return false;
    if (!kind->isOrder) {
        std::vector<std::string>& pages = talk.pages[message];
        const bool isOpen = std::erase_if(talk.due, [&](const Request& due) { return due.id == message; }) > 0;
        if (!isOpen && !pages.empty()) pages.pop_back();
        pages.push_back(content);
    }
    Renew(talk.due.emplace_back(Request{message, content, talk.pings + 1}));
    return mayGo;
}

bool Requests::Hear(const ProtobufMessage& message) {
    Talk& talk = Current();
    std::optional<Request>& answered = Service<State>().answered;
    const bool isOutdated = TakeOutdated(message);
    answered = isOutdated ? std::nullopt : TakeAnswered(message);
    bool& hasHastyPongs = Service<State>().hasHastyPongs;
    if (answered) Service<State>().ignored.erase(answered->id);
    if (answered && answered->ping <= talk.pings) hasHastyPongs = answered->isPassed;

    if (message.msgCode == GC_PING && talk.pongs < talk.pings) {
        ++talk.pongs;
        for (Request& due : talk.due) {
            if (due.ping > talk.pongs)
                Renew(due);
            else if (!std::exchange(due.isPassed, true) && due.hasWords && due.IsOrder() && !hasHastyPongs)
                due.left = std::min(due.left, ReadingTime);
        }
    }
    if (message.msgCode == GC_SYSTEM_MESSAGE || message.msgCode == GC_FAILED_MSG ||
        message.msgCode == GC_NOTIFY_EXCEPTION)
        for (Request& due : talk.due) {
            due.hasWords = true;
            due.left = std::min(due.left, Patience);
        }
    const auto oldest = FindOldest(talk.due, &Request::IsOrder);
    if (message.msgCode == GC_COST_FAIL_DLG && oldest != talk.due.end()) { // it refuses by itself
        oldest->hasWords = true;
        oldest->left = 0;
    }
    return !isOutdated;
}

void Requests::Step(float seconds) {
    Talk& talk = Current();
    if (talk.isForbidden || !NetworkManager::IsConnect()) return;
    const auto needsPing = [&](const Request& due) { return due.ping > talk.pings; };
    if (std::ranges::any_of(talk.due, needsPing)) NetworkManager::Send(CGPingBuf());

    for (Request& due : talk.due) due.left -= seconds;
    std::set<int>& ignored = Service<State>().ignored;
    // A payment may take minutes, since a store is asked.
    const auto lost = std::ranges::find_if(talk.due, [&](const Request& due) {
        return due.IsOrder() && due.IsLate() && !due.hasWords && !ignored.contains(due.id) && due.id != CG_RECHARGE;
    });
    if (lost != talk.due.end()) {
        Log::Warning("message ", lost->id, " has no answer");
        if (lost->isPassed)
            ignored.insert(lost->id);
        else
            talk.patience = std::min(2 * talk.patience, MostPatience);
        return GameNetCommand::DisConnected();
    }
    GiveUp([](const Request& due) { return due.IsLate() && due.IsOrder(); });
    for (const Request& question : std::vector(talk.due))
        if (question.IsLate() && !question.hasWords && ignored.insert(question.id).second)
            NetworkManager::Send(question.id, question.content);
    std::erase_if(talk.due, &Request::IsLate);
}

void Requests::LoseLink() {
    Talk& talk = Current();
    talk.pings = talk.pongs = 0;
    talk.isForbidden |= talk.hasPlayer;
    GiveUp(&Request::IsOrder);
    if (!std::exchange(talk.givenUp, {}).empty()) Lost()();
}

void Requests::Return() {
    LoseLink();
    Current().isForbidden = true;
}

void Requests::AskAgain() {
    Current().isForbidden = false;
    for (auto& [question, pages] : Current().pages) pages.erase(pages.begin(), pages.end() - 1);
    for (const Request& question : Extract([](const Request& due) { return !due.IsOrder(); }))
        NetworkManager::Send(question.id, question.content);
}

void Requests::Forget() { Current() = {.hasPlayer = true}; }
void Requests::Forbid() { Current() = {.isForbidden = true}; }
