#include "client/messaging/Login.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "message/proto/player_message_desc.pb.h"

namespace {
struct State {
    int visit = 0;
    Signal<> returned;
};
std::vector<void (*)()>& Forgotten() {
    static std::vector<void (*)()> all;
    return all;
}
}

void Login::Init() {
    On<proto::GCPlayerReconnectionBuf>([](const proto::GCPlayerReconnectionBuf& answer) {
        if (!answer.success()) return Requests::Forbid();
        ++Service<State>().visit;
        Requests::AskAgain();
        Returned()();
    });
}

void Login::Begin() {
    ++Service<State>().visit;
    Requests::Forget();
    for (void (*forget)() : Forgotten()) forget();
}

Signal<>& Login::Returned() { return Service<State>().returned; }
int Login::Visit() { return Service<State>().visit; }
bool Login::Forget(void (*forget)()) { return Forgotten().push_back(forget), true; }
