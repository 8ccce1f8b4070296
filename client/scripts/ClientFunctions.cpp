#include "client/accounts/JsonMessageProcessingController.h"
#include "client/messaging/GameNetCommand.h"
#include "client/messaging/Requests.h"
#include "client/net/AutoReconnectController.h"
#include "client/net/NetworkManager.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/SystemTipManager.h"

// What scripts may do with the services of the client. Features offer their own beside what they do.

namespace {
const ScriptFunctions s_connection{"GameNetCommand",
                                   {{"ConnectToServerNew", GameNetCommand::ConnectToServerNew},
                                    {"DisConnected", GameNetCommand::DisConnected},
                                    {"SendMsg", GameNetCommand::SendMsg}}};
const ScriptFunctions s_requests{"Requests", {{"Forbid", Requests::Forbid}}};
const ScriptFunctions s_accounts{"JsonMessageProcessingController",
                                 {{"Init", JsonMessageProcessingController::Init},
                                  {"ConnectToServer", JsonMessageProcessingController::ConnectToServer}}};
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

const ScriptFunctions s_texts{"LanguageManage", {{"GetLang", [](int32_t id) { return LanguageManage::GetLang(id); }}}};
const ScriptFunctions s_words{"CommonUtil",
                              {{"ShowTip", [](const std::string& message) { CommonUtil::ShowTip(message); }}}};

const ScriptFunctions s_tips{"SystemTipManager",
                             {{"ShowTip", [](int32_t content) { SystemTipManager::ShowTip(content); }},
                              {"ShowFailure", SystemTipManager::ShowFailure}}};
}
