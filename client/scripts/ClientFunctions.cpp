#include "client/accounts/JsonMessageProcessingController.h"
#include "client/messaging/GameNetCommand.h"
#include "client/messaging/Requests.h"
#include "client/net/AutoReconnectController.h"
#include "client/net/NetworkManager.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/states/ApplicationStatusManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/SystemTipManager.h"
#include "client/ui/components/ScenodeLuaHelper.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"

// What scripts may do with the services of the client. Features offer their own beside what they do.

/// A state's name stands for it.
static Value MakeValue(const IApplicationStatus&) { return ApplicationStatusManager::CurrentName(); }

namespace {
using Name = const std::string&;

SCRIPT_FUNCTIONS(GameNetCommand, ConnectToServerNew, DisConnected, SendMsg)
SCRIPT_FUNCTIONS(Requests, Forbid)
SCRIPT_FUNCTIONS(AutoReconnectController, Init)
SCRIPT_FUNCTIONS(NetworkManager, InitHeartBeat, IsConnect)
SCRIPT_FUNCTIONS(JsonMessageProcessingController, Init, ConnectToServer)
const ScriptFunctions s_codes{"JsonMessageProcessingController",
                              {{"ErrorCodeMessage", GlobalEvent::TypeEvent<CodeMessageBase>}}};

void EnterStatus(Name name, bool isFade) { ApplicationStatusManager::EnterStatus(name, isFade); }
Signal<IApplicationStatus&>& StatusChange() { return ApplicationStatusManager::OnStatusChangeCallBack; }
const ScriptFunctions s_states{"ApplicationStatusManager",
                               {{"EnterStatus", EnterStatus}, {"OnStatusChangeCallBack", StatusChange}}};

const ScriptFunctions s_windows{"UIManager",
                                {{"OpenGameUI", [](Name name) { UIManager::OpenGameUI(name); }},
                                 {"CloseGameUI", [](Name name) { UIManager::CloseGameUI(name); }},
                                 {"CloseAllUI", [] { UIManager::CloseAllUI(); }}}};

UIWindowBase& OpenWindow(Name name) {
    if (const Ref<UIWindowBase> window = UIManager::GetUI(name)) return *window;
    throw std::runtime_error(Str("no window \"", name, "\" is open"));
}
/// Until the window closes. The function gets the button's name.
void AddOnClickListener(Name window, Name button, Name function) {
    const auto tell = LuaEntry::Function<Name>(function);
    const auto click = [button, tell] { tell(button); };
    OpenWindow(window).AddOnClickListener(button, click, function);
}
/// Of an input, what the player has typed.
std::string GetText(Name window, Name text) {
    const Ref<InputField> input = OpenWindow(window).GetScenode(text).Get<InputField>();
    return input ? input->GetText() : OpenWindow(window).Get<Text>(text).GetText();
}
const ScriptFunctions s_contents{
    "UIWindowLuaHelper",
    {{"AddOnClickListener", AddOnClickListener},
     {"GetText", GetText},
     {"SetText", [](Name window, Name text, Name content) { OpenWindow(window).SetText(text, content); }},
     {"SetImageSprite", [](Name window, Name image, Name sprite) { OpenWindow(window).SetImageSprite(image, sprite); }},
     {"SetActive", [](Name window, Name object, bool isShow) { OpenWindow(window).SetActive(object, isShow); }}}};

Scenode& ObjectAt(Name path) {
    if (const Ref<Scenode> object = ScenodeLuaHelper::Find(path)) return *object;
    throw std::runtime_error(Str("there is no object \"", path, "\""));
}
const ScriptFunctions s_objects{
    "ScenodeLuaHelper",
    {{"Find", [](Name path) { return static_cast<bool>(ScenodeLuaHelper::Find(path)); }},
     {"Destroy", [](Name path) { ScenodeLuaHelper::Destroy(ObjectAt(path)); }},
     {"DeleteAllChild", [](Name path) { ScenodeLuaHelper::DeleteAllChild(ObjectAt(path)); }}}};
void SetScreenPos(Name own, Name target, float offX, float offY) {
    LayerLuaHelper::SetScreenPos(ObjectAt(own), ObjectAt(target), offX, offY);
}
const ScriptFunctions s_layers{
    "LayerLuaHelper",
    {{"SetLayer", [](Name path, Name layer) { LayerLuaHelper::SetLayer(ObjectAt(path), layer); }},
     {"SetScreenPos", SetScreenPos}}};

const ScriptFunctions s_texts{"LanguageManage", {{"GetLang", [](int32_t id) { return LanguageManage::GetLang(id); }}}};
const ScriptFunctions s_words{"CommonUtil", {{"ShowTip", [](Name message) { CommonUtil::ShowTip(message); }}}};
const ScriptFunctions s_tips{"SystemTipManager",
                             {{"ShowTip", [](int32_t content) { SystemTipManager::ShowTip(content); }},
                              {"ShowFailure", SystemTipManager::ShowFailure}}};
}
