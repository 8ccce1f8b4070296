#include "client/messaging/Login.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "message/proto/player_message_desc.pb.h"

namespace {
struct State {
    int visit = 1; // another number after each login and each return
    bool isReturning = false;
    Signal<> returned;
};
std::vector<void (*)()>& Forgotten() {
    static std::vector<void (*)()> all;
    return all;
}
}

void Login::Init() {
    const auto comeBack = [] {
        if (!std::exchange(Service<State>().isReturning, false)) return;
        Requests::AskAgain();
        Returned()();
    };
    On<proto::GCEnterSceneBuf>(comeBack); // some servers let him in anew
    On<proto::GCPlayerReconnectionBuf>([comeBack](const proto::GCPlayerReconnectionBuf& answer) {
        answer.success() ? comeBack() : Requests::Forbid();
    });
}

void Login::Begin() {
    ++Service<State>().visit;
    Service<State>().isReturning = false;
    Requests::Forget();
    for (void (*forget)() : Forgotten()) forget();
}

void Login::Return() {
    ++Service<State>().visit;
    Service<State>().isReturning = true;
    Requests::Return();
}

Signal<>& Login::Returned() { return Service<State>().returned; }
bool Login::Forget(void (*forget)()) { return Forgotten().push_back(forget), true; }

bool Lists::IsFirst() {
    const int visit = Service<State>().visit;
    return std::exchange(m_visit, visit) != visit;
}
void Lists::CheckRoom(size_t records) {
    if (records >= 10'000) throw std::runtime_error("the server lists without end");
}
