#include "client/messaging/Requests.h"
#include "client/messaging/GameNetCommand.h"
#include "client/net/NetworkManager.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "message/proto/message_type_desc.pb.h"
#include <deque>
#include <map>

using namespace proto;

namespace {
constexpr float Patience = 8; // seconds; a phone's network may take five

/// Ask how things are, and may do so as often as they like.
constexpr int Questions[] = {CG_RANDOM_NAME,
                             CG_OPEN_BUY_POWER_DLG,
                             CG_POWER_TIPS,
                             CG_RECHARGE_INFO,
                             CG_OPEN_SHARED_CRYSTAL_DLG,
                             CG_OPEN_MISSION_STAGE,
                             CG_ENTER_MISSION_STAGE_MAP,
                             CG_MAIL_LIST,
                             CG_READ_MAIL,
                             CG_DAILY_QUEST_LIST,
                             CG_BULLET_SCREEN_LIST,
                             CG_SHOP_INFO,
                             CG_OPEN_TOWER,
                             CG_OPEN_RECRUIT,
                             CG_FRIEND_LIST,
                             CG_FRIEND_APPLY_LIST,
                             CG_FIND_FRIEND};

/// A request is answered by the message of its own name, "CgShopBuy" by "GcShopBuy", or by these.
const std::map<int, std::vector<int>> OtherAnswers = {
    {CG_PLAYER_LOGIN, {GC_SCENE_INFO}},
    {CG_PLAYER_COOKIE_LOGIN, {GC_SCENE_INFO}},
    {CG_SELL_ITEM, {GC_ITEM_UPDATE, GC_REMOVE_ITEM}},
    {CG_USE_ITEM, {GC_ITEM_UPDATE, GC_REMOVE_ITEM}},
    {CG_PUT_SHARED_CRYSTAL, {GC_UPDATE_SHARED_CRYSTAL_INFO}},
    {CG_REMOVE_SHARED_CRYSTAL, {GC_UPDATE_SHARED_CRYSTAL_INFO}},
    {CG_KILL_CD_SHARED_CRYSTAL, {GC_SHOW_OPTION_DLG, GC_UPDATE_SHARED_CRYSTAL_INFO}},
    {CG_BUY_SHARED_CRYSTAL_ITEM, {GC_SHOW_OPTION_DLG}},
    {CG_OPEN_MISSION, {GC_OPEN_MISSION, GC_OPEN_MISSION_STORY}},
    {CG_START_MISSION, {GC_MISSION_BATTLE_REPORT}},
    {CG_READ_MAIL, {GC_MAIL_UPDATE}},
    {CG_DELETE_ALL_MAIL_WITHOUT_ATTACH, {GC_SHOW_OPTION_DLG}},
    {CG_DRAW_ALL_MAIL_ATTACH, {GC_DRAW_MAIL_ATTACH}},
    {CG_START_TOWER_BATTLE, {GC_TOWER_BATTLE_REPORT}},
    {CG_RECRUIT, {GC_RECRUIT_INFO}},
    {CG_QUESTION_BUTTON, {GC_QUESTION_ADDRESS}},
};

/// In place of the answer, whatever was asked.
constexpr int Refusals[] = {GC_SYSTEM_MESSAGE, GC_FAILED_MSG, GC_COST_FAIL_DLG};

std::vector<int> AnswersOf(int request) {
    if (const auto other = OtherAnswers.find(request); other != OtherAnswers.end()) return other->second;
    const MessageKind* const kind = FindMessageKind(request);
    const MessageKind* const answer =
        kind && kind->scriptName.starts_with("Cg") ? FindMessageKind("Gc" + kind->scriptName.substr(2)) : nullptr;
    return answer ? std::vector{answer->id} : std::vector<int>();
}

/// What stands before the player's time in the game: its ids are those of the schema "player".
bool LeadsIn(int request) { return request / 100 == CG_PLAYER_LOGIN / 100; }

struct Request {
    int id;
    std::string content;
    std::vector<int> answers;
    double waited = 0; // seconds over a link that stands
};
struct State {
    std::deque<Request> due; // the oldest first: the server answers in the order in which it was asked
    int ignored = 0;         // what the link was last made anew for
    bool isForbidden = false;
    std::optional<Request> answered; // by the message that is heard now
};

bool IsQuestion(const Request& request) { return std::ranges::count(Questions, request.id) > 0; }
}

bool Requests::IsDue(int request) { return std::ranges::count(Service<State>().due, request, &Request::id) > 0; }

const std::string* Requests::Answered(int request) {
    const std::optional<Request>& answered = Service<State>().answered;
    return answered && answered->id == request ? &answered->content : nullptr;
}

bool Requests::Begin(int id, const std::string& content) {
    auto& [due, ignored, isForbidden, answered] = Service<State>();
    if (LeadsIn(id))
        std::erase_if(due, [](const Request& known) { return LeadsIn(known.id); }); // it went over an earlier link
    else if (isForbidden)
        return false;
    if (std::ranges::any_of(due, [&](const Request& known) { return known.id == id && known.content == content; }))
        return false;
    Request request{id, content, AnswersOf(id)};
    if (!request.answers.empty() && (NetworkManager::IsConnect() || IsQuestion(request)))
        due.push_back(std::move(request));
    return true;
}

void Requests::Hear(int message) {
    auto& [due, ignored, isForbidden, answered] = Service<State>();
    const bool isRefusal = std::ranges::count(Refusals, message) > 0;
    const auto found = std::ranges::find_if(
        due, [&](const Request& request) { return isRefusal || std::ranges::count(request.answers, message) > 0; });
    answered.reset();
    if (found == due.end()) return;
    if (found->id == ignored) ignored = 0;
    answered = std::move(*found);
    due.erase(found);
}

void Requests::Step(float seconds) {
    auto& [due, ignored, isForbidden, answered] = Service<State>();
    if (!NetworkManager::IsConnect()) std::erase_if(due, [](const Request& lost) { return !IsQuestion(lost); });
    for (Request& request : due) request.waited = NetworkManager::IsConnect() ? request.waited + seconds : 0;
    if (due.empty() || due.front().waited < Patience) return;
    const int request = due.front().id;
    Log::Warning("message ", request, " has no answer");
    if (std::exchange(ignored, request) == request && !LeadsIn(request))
        due.pop_front(); // over a new link as well: the server never answers it
    else
        GameNetCommand::DisConnected();
}

void Requests::AskAgain() {
    Service<State>().isForbidden = false;
    for (const Request& lost : std::exchange(Service<State>().due, {}))
        if (IsQuestion(lost)) NetworkManager::Send(lost.id, lost.content);
}

void Requests::Forget() {
    Service<State>().due.clear();
    Service<State>().isForbidden = false;
}
void Requests::Forbid() {
    Forget();
    Service<State>().isForbidden = true;
}
