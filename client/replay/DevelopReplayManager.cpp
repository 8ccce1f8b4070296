#include "client/replay/DevelopReplayManager.h"
#include "client/app/ApplicationManager.h"
#include "client/app/RunLog.h"
#include "client/files/RecordManager.h"
#include "client/input/InputManager.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/NetworkManager.h"
#include "client/replay/DevelopControls.h"
#include "client/replay/DevelopMenu.h"
#include "client/replay/InputPointerEvent.h"
#include "client/replay/RandomService.h"
#include "client/replay/ReplayFiles.h"
#include "client/replay/ReplayPanels.h"
#include "engine/object/Guard.h"

namespace {
constexpr const char *c_recordName = "DevelopReplay", *c_qucikLunchKey = "qucikLunch";

struct State {
    CallBack<> onLunchCallBack;
    bool isReplay = false;
    std::unique_ptr<ReplayWriter> writer;
    double recordingBegan = 0;
    std::vector<std::unique_ptr<IInputEventBase>> eventStream; // what is yet to be replayed
};

void OnEveryEvent(const std::string&, const IInputEventBase& inputEvent) {
    if (const auto& writer = Service<State>().writer) writer->WriteInputEvent(inputEvent);
}
void OnGetRandom(int random) { Service<State>().writer->WriteRandomRecord(random); }

void OnRecordUpdate() {
    DevelopControls::DevelopHotKeyLogic();
    InputManager::SetRecordingTime(static_cast<float>(Clock::Time() - Service<State>().recordingBegan));
}

/// Whether it reports a connection that isn't there yet in this run. The messages that the game then sends would be
/// lost.
bool IsEarly(const IInputEventBase& inputEvent) {
    const auto* const news = dynamic_cast<const InputNetworkConnectStatusEvent*>(&inputEvent);
    if (!news || news->m_status != NetworkState::Connected) return false;
    const Link* const link = NetworkManager::Find(news->m_server);
    return link && !link->IsConnect();
}

void OnReplayUpdate() {
    DevelopControls::DevelopHotKeyLogic();
    // Times were written as floats, and are compared as such.
    const auto now = static_cast<float>(Clock::Time());
    std::erase_if(Service<State>().eventStream, [now](const std::unique_ptr<IInputEventBase>& inputEvent) {
        if (!(inputEvent->m_t < now) || IsEarly(*inputEvent)) return false;
        Guard("replay", [&] { InputManager::Dispatch(inputEvent->ClassName(), *inputEvent); });
        return true;
    });
}

void Record() {
    RunLog::Init(true);
    ApplicationManager::s_OnApplicationUpdate.Add(&OnRecordUpdate);
    State& state = Service<State>();
    state.recordingBegan = Clock::Time();
    if (!ApplicationManager::Instance().settings.m_recordInput) return;
    state.writer = std::make_unique<ReplayWriter>();
    RandomService::OnRandomCreat().Add(&OnGetRandom);
    InputPointerEvent::Record();
}

void PlayBack(const std::string& fileName) {
    ReplayText replay = ReplayFiles::Load(fileName);
    Service<State>().eventStream = std::move(replay.events);
    RandomService::SetRandomList(std::move(replay.randoms));
    IInputProxyBase::SetActive(false);
    InputPointerEvent::PlayBack();
    ApplicationManager::s_OnApplicationUpdate.Add(&OnReplayUpdate);
}
}

void DevelopReplayManager::SetOnLunchCallBack(CallBack<> callback) {
    Service<State>().onLunchCallBack = std::move(callback);
}

void DevelopReplayManager::Init(bool isQuickLunch) {
    // Before anything else listens, because events whose dispatcher exists already are not recorded, and much starts
    // while the menu is open.
    if (ApplicationManager::Instance().settings.m_recordInput) InputManager::OnEveryEventDispatch().Add(&OnEveryEvent);
    if (isQuickLunch && IsQuickLunch()) return ChoseReplayMode(false);
    Clock::SetScale(0);
    DevelopMenu::Open();
}

void DevelopReplayManager::ChoseReplayMode(bool isReplay, const std::string& replayFileName) {
    State& state = Service<State>();
    state.isReplay = isReplay;
    try {
        isReplay ? PlayBack(replayFileName) : Record();
    } catch (const std::exception& failure) {
        return Log::Error(replayFileName, ": ", failure.what());
    }
    ReplayPanels::Add(isReplay);
    DevelopMenu::Close();
    Clock::SetScale(1);
    Guard("launch", std::exchange(state.onLunchCallBack, nullptr));
}

bool DevelopReplayManager::IsReplay() { return Service<State>().isReplay; }
size_t DevelopReplayManager::InputsLeft() { return Service<State>().eventStream.size(); }

bool DevelopReplayManager::IsQuickLunch() { return RecordManager::GetBoolRecord(c_recordName, c_qucikLunchKey, true); }
void DevelopReplayManager::SetQuickLunch(bool isQuick) {
    RecordManager::SaveRecord(c_recordName, c_qucikLunchKey, isQuick);
}
