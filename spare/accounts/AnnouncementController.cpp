#include "spare/accounts/AnnouncementController.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/scripts/ScriptFunctions.h"
#include "engine/object/Service.h"

namespace {
struct AnnouncementConfirm2Server {
    std::string id, useTag;
};
DESCRIBE(AnnouncementConfirm2Server, id, useTag)

const bool s_known = AddAnswers<AnnouncementContent2Client>();

struct State {
    bool isListening = false;
    Signal<const AnnouncementContent2Client&> heard;
    std::vector<AnnouncementContent2Client> cache;
};

SCRIPT_FUNCTIONS(AnnouncementController, Init, OnAnnouncementMessage, GetMessageCache, AddCache, ClearCache,
                 ConfirmMessage)
}

void AnnouncementController::Init() {
    if (std::exchange(Service<State>().isListening, true)) return;
    GlobalEvent::AddTypeEvent<AnnouncementContent2Client>(
        [](const AnnouncementContent2Client& announcement) { OnAnnouncementMessage()(announcement); });
}

Signal<const AnnouncementContent2Client&>& AnnouncementController::OnAnnouncementMessage() {
    return Service<State>().heard;
}

const std::vector<AnnouncementContent2Client>& AnnouncementController::GetMessageCache() {
    return Service<State>().cache;
}
void AnnouncementController::AddCache(const AnnouncementContent2Client& announcement) {
    Service<State>().cache.push_back(announcement);
}
void AnnouncementController::ClearCache() { Service<State>().cache.clear(); }

void AnnouncementController::ConfirmMessage(const std::string& id, const std::string& useTag) {
    JsonMessageProcessingController::SendMessage(AnnouncementConfirm2Server{id, useTag});
}
