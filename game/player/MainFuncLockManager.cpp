#include "game/player/MainFuncLockManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "engine/object/Log.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/func_message_desc.pb.h"
#include "tables/appbutton.h"
#include "tables/func.h"
#include <algorithm>

using namespace proto;

namespace {
/// This button is open as soon as any other is.
constexpr int FreeButton = 0;

constexpr struct {
    int window, button;
} Buttons[] = {
    {2, 104},         {3, 107},         {4, 101},         {5, 111},         {6, 105},
    {7, 103},         {12, 110},        {13, 110},        {14, FreeButton}, {15, 112},
    {19, FreeButton}, {20, FreeButton}, {35, FreeButton}, {36, FreeButton}, {37, FreeButton},
};

bool Has(const std::vector<int>& list, int id) { return std::ranges::find(list, id) != list.end(); }
void AddOnce(std::vector<int>& list, int id) {
    if (!Has(list, id)) list.push_back(id);
}

template<class Message> std::vector<int> TypesOf(const Message& message) {
    std::vector<int> types;
    for (const FuncShowInfo& info : message.funcinfolist()) types.push_back(info.functype());
    return types;
}
const ServerMessages s_messages{[] {
    On<GCFuncListBuf>(
        [](const GCFuncListBuf& list) { MainFuncLockManager::Instance().ReceiveFuncListMsg(TypesOf(list)); });
    On<GCFuncUpdateBuf>([](const GCFuncUpdateBuf& update) {
        MainFuncLockManager::Instance().ReceiveFuncUpdateMsg(TypesOf(update));
        EventFactoryClass::Broadcast(OP_MAINBTN_UPDATE);
    });
}};
}

bool MainFuncLockManager::IsOpen(int funcType) { return Has(Instance().m_funcOpenList, funcType); }

std::optional<int> MainFuncLockManager::GetButtonId(int winId) {
    for (const auto& [window, button] : Buttons)
        if (window == winId) return button;
    return std::nullopt;
}

bool MainFuncLockManager::ChenckButtonState(int buttonId) {
    const std::vector<int>& open = Instance().m_funcList;
    return Has(open, buttonId) || (buttonId == FreeButton && !open.empty());
}

MainFuncLockManager::Locked MainFuncLockManager::ChenckButton(int buttonId) {
    const auto row = DataBasePlus::GetDicInt<appbuttonCSVData>().Find(buttonId);
    if (!row) return Locked::Unchanged;
    return row->part == 1 ? Locked::Grey : row->part == 2 ? Locked::Hidden : Locked::Unchanged;
}

std::string MainFuncLockManager::GetLockNoticeString(int buttonId) {
    const auto row = DataBasePlus::GetDicInt<appbuttonCSVData>().Find(buttonId);
    return row ? LanguageManage::GetLang(row->lock_notice) : "";
}

void MainFuncLockManager::ReceiveFuncListMsg(const std::vector<int>& funcTypes) {
    m_funcList.clear();
    ReceiveFuncUpdateMsg(funcTypes);
}

void MainFuncLockManager::ReceiveFuncUpdateMsg(const std::vector<int>& funcTypes) {
    const auto functions = DataBasePlus::GetDicInt<funcCSVData>();
    for (const int type : funcTypes) {
        if (const funcCSVData* row = functions.Find(type)) {
            AddOnce(m_funcList, row->button_id);
            AddOnce(m_funcOpenList, type);
        } else {
            Log::Error("the table func has no function ", type); // a newer server's
        }
    }
}
