#include "client/messaging/Requests.h"
#include "client/messaging/GameNetCommand.h"
#include "client/net/NetworkManager.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/message_type_desc.pb.h"
#include <set>

using namespace proto;

namespace {
/// The way into the game, and back: the ids of the schema "player".
bool LeadsIn(int message) { return message / 100 == CG_PLAYER_LOGIN / 100; }

struct Request {
    int id;
    std::string content;
    bool operator==(const Request&) const = default;
};
constexpr double Never = std::numeric_limits<double>::infinity();
struct Order {
    Request request;
    double waited = 0;                  // seconds
    int ping = 0;                       // the number of the one behind it
    double words = Never, pong = Never; // when they came: the first that may have refused it, and that ping's answer
};

struct Talk {
    std::vector<Request> questions; // since the server's last word
    double silence = 0;             // seconds since that word, or since the first question after it
    std::vector<Order> orders;      // that aren't over, the oldest first
    std::vector<Order> givenUp;     // whose answer may come all the same
    double patience = 20;           // seconds that an order may take
    int pings = 0, pongs = 0;       // over this link
    bool isForbidden = false;
};
struct State {
    Talk talk;
    std::optional<Request> answered; // by the message that is heard now
    std::set<int> ignored;           // orders that cost a link though the server answered the ping behind them
    Signal<> unanswered;
};
Talk& Current() { return Service<State>().talk; }

bool IsAnswer(int message, const Order& order) {
    return std::ranges::count(FindMessageKind(order.request.id)->orderAnswers, message) > 0;
}
template<class Test> void GiveUp(Test isOver) {
    Talk& talk = Current();
    const auto over = std::ranges::stable_partition(talk.orders, std::not_fn(isOver));
    if (over.empty()) return;
    std::ranges::move(over, std::back_inserter(talk.givenUp));
    talk.orders.erase(over.begin(), over.end());
    Requests::Unanswered()();
}
void LoseLink() {
    Current().pings = Current().pongs = 0;
    GiveUp([](const Order&) { return true; });
    Current().givenUp.clear();
}
void Repeat(std::vector<Request> questions) {
    for (const Request& question : questions) NetworkManager::Send(question.id, question.content);
}
}

bool Requests::IsDue(int order) {
    return std::ranges::any_of(Current().orders, [order](const Order& due) { return due.request.id == order; });
}
bool Requests::IsDue(int order, const std::string& content) {
    return std::ranges::count(Current().orders, Request{order, content}, &Order::request) > 0;
}

const std::string* Requests::Answered(int order) {
    const std::optional<Request>& answered = Service<State>().answered;
    return answered && answered->id == order ? &answered->content : nullptr;
}

Signal<>& Requests::Unanswered() { return Service<State>().unanswered; }

bool Requests::LetOut(int message, const std::string& content) {
    Talk& talk = Current();
    if (talk.isForbidden && !LeadsIn(message)) return false;
    if (message == CG_PING) ++talk.pings;
    const MessageKind* const kind = FindMessageKind(message);
    if (kind && kind->isQuestion) {
        if (talk.questions.empty()) talk.silence = 0;
        std::erase(talk.questions, Request{message, content});
        talk.questions.push_back({message, content}); // the last answer is what shows
    }
    if (kind && !kind->orderAnswers.empty()) talk.orders.push_back({{message, content}});
    return true;
}

void Requests::Hear(int message) {
    Talk& talk = Current();
    talk.silence = 0;
    if (!LeadsIn(message)) talk.questions.clear(); // the way back answers none

    std::optional<Request>& answered = Service<State>().answered;
    answered.reset();
    for (std::vector<Order>* const orders : {&talk.orders, &talk.givenUp}) {
        const auto order = std::ranges::find_if(*orders, [&](const Order& due) { return IsAnswer(message, due); });
        if (answered || order == orders->end()) continue;
        answered = std::move(order->request);
        orders->erase(order);
    }
    if (message == GC_COST_FAIL_DLG && !talk.orders.empty()) // about nothing else
        GiveUp([refused = talk.orders.front().request](const Order& due) { return due.request == refused; });

    const bool isPong = message == GC_PING && talk.pongs < talk.pings;
    if (isPong) ++talk.pongs;
    for (Order& due : talk.orders) {
        if (message == GC_SYSTEM_MESSAGE) due.words = std::min(due.words, due.waited);
        if (isPong && due.ping == talk.pongs) due.pong = due.waited;
    }
}

void Requests::Step(float seconds) {
    if (!NetworkManager::IsConnect()) return LoseLink();
    Talk& talk = Current();
    constexpr double LongestSilence = 10;
    if ((talk.silence += seconds) >= LongestSilence) Repeat(std::exchange(talk.questions, {}));

    for (Order& order : talk.orders) {
        order.waited += seconds;
        if (order.ping > 0) continue;
        order.ping = talk.pings + 1;
        NetworkManager::Send(CGPingBuf());
    }
    constexpr double ReadingTime = 3;
    std::set<int>& ignored = Service<State>().ignored;
    const auto isLate = [&](const Order& order) { return order.waited >= talk.patience; };
    GiveUp([&](const Order& order) {
        if (isLate(order)) return order.words < Never || ignored.contains(order.request.id);
        return order.words <= order.pong && order.waited >= order.pong + ReadingTime;
    });
    const auto lost = std::ranges::find_if(talk.orders, isLate);
    if (lost == talk.orders.end()) return;
    Log::Warning("message ", lost->request.id, " has no answer");
    if (lost->pong < Never) ignored.insert(lost->request.id);
    talk.patience *= 2;
    GameNetCommand::DisConnected();
}

void Requests::AskAgain() {
    LoseLink();
    Current().isForbidden = false;
    Repeat(std::exchange(Current().questions, {}));
}

void Requests::Forget() { Current() = {}; }
void Requests::Forbid() { Current() = {.isForbidden = true}; }
