#pragma once
#include "client/events/Callbacks.h"
#include "client/ui/ScreenWindow.h"

/// The buttons of a prompt: none, one that only closes it, or a choice.
enum class PromptPopType { nil, one, two };

/// Tells the player something, or asks.
///
///     UIPromptPopWindow::Ask("是否删除该好友", {this, [this] { Delete(); }});
class UIPromptPopWindow : public ScreenWindow<UIPromptPopWindow, class UIPromptPopCtrl> {
public:
    /// Opens a prompt. Either of two buttons closes it first and then runs its action.
    static void Ask(std::string txt, CallBack<> actionOk = {}, CallBack<> actionNo = {},
                    PromptPopType type = PromptPopType::two);
    /// Asks in these words what the game server has asked last, and sends it the answer.
    static void AskForServer(std::string txt);
    void ChangePop(std::string txt, CallBack<> actionOk, CallBack<> actionNo, PromptPopType type);
};
