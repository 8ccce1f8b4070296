#include "client/accounts/AccountAnswer.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/messaging/GameNetCommand.h"
#include "client/messaging/Requests.h"
#include "client/net/AutoReconnectController.h"
#include "client/net/NetworkManager.h"
#include "client/scripts/LuaEntry.h"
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

namespace {
const ScriptFunctions s_connection{"GameNetCommand",
                                   {{"ConnectToServerNew", GameNetCommand::ConnectToServerNew},
                                    {"DisConnected", GameNetCommand::DisConnected},
                                    {"SendMsg", GameNetCommand::SendMsg}}};
const ScriptFunctions s_requests{"Requests", {{"Forbid", Requests::Forbid}}};

/// The function gets the code and the words of every answer that has them.
void HearCodes(const std::string& function) {
    GlobalEvent::AddEvent(JsonMessageProcessingController::ErrorCodeMessage,
                          [tell = LuaEntry::Function<const CodeMessageBase&>(function)](const EventArgs& args) {
                              tell(*std::any_cast<const CodeMessageBase*>(args.at(0)));
                          });
}
const ScriptFunctions s_accounts{"JsonMessageProcessingController",
                                 {{"Init", JsonMessageProcessingController::Init},
                                  {"ConnectToServer", JsonMessageProcessingController::ConnectToServer},
                                  {"ErrorCodeMessage", HearCodes}}};
const ScriptFunctions s_reconnection{"AutoReconnectController", {{"Init", AutoReconnectController::Init}}};
const ScriptFunctions s_network{
    "NetworkManager", {{"InitHeartBeat", NetworkManager::InitHeartBeat}, {"IsConnect", NetworkManager::IsConnect}}};

const ScriptFunctions s_windows{"UIManager",
                                {{"OpenGameUI", [](const std::string& name) { UIManager::OpenGameUI(name); }},
                                 {"CloseGameUI",
                                  [](const std::string& name) {
                                      if (const Ref<UIWindowBase> window = UIManager::GetUI(name))
                                          UIManager::CloseUIWindow(window);
                                  }},
                                 {"CloseAllUI", [] { UIManager::CloseAllUI(); }}}};

/// Scripts know a window and what stands in it by their names.
UIWindowBase& OpenWindow(const std::string& name) {
    if (const Ref<UIWindowBase> window = UIManager::GetUI(name)) return *window;
    throw std::runtime_error(Str("no window \"", name, "\" is open"));
}
/// Until the window closes. The function gets the button's name.
void AddOnClickListener(const std::string& window, const std::string& button, const std::string& function) {
    OpenWindow(window).AddOnClickListener(
        button, [button, tell = LuaEntry::Function<const std::string&>(function)] { tell(button); });
}
/// Of an input, what the player has typed.
std::string GetText(const std::string& window, const std::string& name) {
    const UIWindowBase& around = OpenWindow(window);
    const Ref<InputField> input = around.GetScenode(name).Get<InputField>();
    return input ? input->GetText() : around.Get<Text>(name).GetText();
}
const ScriptFunctions s_ownWindows{
    "UIWindowLuaHelper",
    {{"AddOnClickListener", AddOnClickListener},
     {"GetText", GetText},
     {"SetText", [](const std::string& window, const std::string& name,
                    const std::string& content) { OpenWindow(window).SetText(name, content); }},
     {"SetImageSprite", [](const std::string& window, const std::string& name,
                           const std::string& sprite) { OpenWindow(window).SetImageSprite(name, sprite); }},
     {"SetActive", [](const std::string& window, const std::string& name, bool isShow) {
          OpenWindow(window).SetActive(name, isShow);
      }}}};

void EnterStatus(const std::string& name, bool isFade) { ApplicationStatusManager::EnterStatus(name, isFade); }
void OnStatusChange(const std::string& function) {
    ApplicationStatusManager::OnStatusChangeCallBack.Add(
        [tell = LuaEntry::Function<const std::string&>(function)] { tell(ApplicationStatusManager::CurrentName()); });
}
const ScriptFunctions s_states{"ApplicationStatusManager",
                               {{"EnterStatus", EnterStatus}, {"OnStatusChangeCallBack", OnStatusChange}}};

/// Scripts know an object by its name or path.
Scenode& Named(const std::string& path) {
    if (const Ref<Scenode> object = ScenodeLuaHelper::Find(path)) return *object;
    throw std::runtime_error(Str("there is no object \"", path, "\""));
}
const ScriptFunctions s_objects{
    "ScenodeLuaHelper",
    {{"Find", [](const std::string& path) { return static_cast<bool>(ScenodeLuaHelper::Find(path)); }},
     {"Destroy", [](const std::string& path) { ScenodeLuaHelper::Destroy(Named(path)); }},
     {"DeleteAllChild", [](const std::string& path) { ScenodeLuaHelper::DeleteAllChild(Named(path)); }}}};
const ScriptFunctions s_layers{
    "LayerLuaHelper",
    {{"SetLayer",
      [](const std::string& path, const std::string& layer) { LayerLuaHelper::SetLayer(Named(path), layer); }},
     {"SetScreenPos", [](const std::string& own, const std::string& target, float offX, float offY) {
          LayerLuaHelper::SetScreenPos(Named(own), Named(target), offX, offY);
      }}}};

const ScriptFunctions s_texts{"LanguageManage", {{"GetLang", [](int32_t id) { return LanguageManage::GetLang(id); }}}};
const ScriptFunctions s_words{"CommonUtil",
                              {{"ShowTip", [](const std::string& message) { CommonUtil::ShowTip(message); }}}};

const ScriptFunctions s_tips{"SystemTipManager",
                             {{"ShowTip", [](int32_t content) { SystemTipManager::ShowTip(content); }},
                              {"ShowFailure", SystemTipManager::ShowFailure}}};
}
