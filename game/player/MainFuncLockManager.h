#pragma once
#include "client/messaging/Login.h"
#include <optional>
#include <string>
#include <vector>

/// Which functions of the game are open to the player, by their ids in the table "func", and so which buttons of the
/// main screens work. The server says so at the login and each time one opens; then comes OP_MAINBTN_UPDATE.
class MainFuncLockManager : public OfLogin<MainFuncLockManager> {
public:
    /// Stays true once it was.
    static bool IsOpen(int funcType);
    static bool CheckIsOpenBag() { return IsOpen(106); }
    static bool CheckIsOpenTask() { return IsOpen(302); }
    static bool CheckIsOpenEmail() { return IsOpen(303); }

    // The buttons, by their ids in the table "appbutton".

    /// The button that leads to the window; none for windows that nothing locks.
    static std::optional<int> GetButtonId(int winId);
    static bool ChenckButtonState(int buttonId);
    /// How it looks while it is locked.
    enum class Locked { Unchanged, Grey, Hidden };
    static Locked ChenckButton(int buttonId);
    /// The message for a player who presses it while it is locked.
    static std::string GetLockNoticeString(int buttonId);

    // What the server sends.
    void ReceiveFuncListMsg(const std::vector<int>& funcTypes);
    void ReceiveFuncUpdateMsg(const std::vector<int>& funcTypes);

private:
    std::vector<int> m_funcList; // buttons
    std::vector<int> m_funcOpenList;
};
