/*
 * Runs the enter or exit animation of a window as a routine and then moves the window to its next
 * status. Each start method dispatches its event and starts the routine, which awaits the window's
 * own animation and logs what that throws. The matching end method then dispatches the completion
 * event, calls the window's hook, sets the status and calls the callback last.
 */
#include "client/ui/UIAnimManager.h"
#include "client/ui/UIWindowBase.h"
#include "engine/object/Guard.h"

COMPONENT(UIAnimManager)

void UIAnimManager::StartEnterAnim(UIWindowBase& window, UICallBack callBack) {
    UISystemEvent::Dispatch(window, UIEvent::OnStartEnterAnim);
    const RunningRoutine anim = StartRoutine(Enter(window, std::move(callBack)));
    // The first step of the animation may have closed the window, which then has another animation.
    if (window.windowStatus == WindowStatus::OpenAnim) window.m_anim = anim;
}

void UIAnimManager::StartExitAnim(UIWindowBase& window, UICallBack callBack) {
    UISystemEvent::Dispatch(window, UIEvent::OnStartExitAnim);
    const RunningRoutine anim = StartRoutine(Exit(window, std::move(callBack)));
    if (window.windowStatus == WindowStatus::CloseAnim) window.m_anim = anim;
}

void UIAnimManager::StopAnim(UIWindowBase& window) { window.m_anim.Stop(); }

Routine UIAnimManager::Enter(Ref<UIWindowBase> window, UICallBack callBack) {
    try {
        Routine anim = window->EnterAnim();
        co_await anim;
    } catch (const std::exception& failure) {
        Log::Error(window->UIName(), " EnterAnim Exception: ", failure.what());
    }
    // The window may have been destroyed while the animation ran, so the reference is tested
    // again.
    if (window) EndEnterAnim(*window, callBack);
}

Routine UIAnimManager::Exit(Ref<UIWindowBase> window, UICallBack callBack) {
    try {
        Routine anim = window->ExitAnim();
        co_await anim;
    } catch (const std::exception& failure) {
        Log::Error(window->UIName(), " ExitAnim Exception: ", failure.what());
    }
    if (window) EndExitAnim(*window, callBack);
}

void UIAnimManager::EndEnterAnim(UIWindowBase& window, const UICallBack& callBack) {
    // A window that was closed while it entered has its status from the exit by now; its enter
    // callback is dropped.
    if (window.windowStatus == WindowStatus::Close || window.windowStatus == WindowStatus::CloseAnim) return;
    UISystemEvent::Dispatch(window, UIEvent::OnCompleteEnterAnim);
    Guard(window.UIName() + " OnCompleteEnterAnim Exception", [&] { window.OnCompleteEnterAnim(); });
    // The event or the hook may have closed the window, and that newer status must stay.
    if (window.windowStatus == WindowStatus::OpenAnim) window.windowStatus = WindowStatus::Open;
    Guard("animation callback", [&] { callBack(window); });
}

void UIAnimManager::EndExitAnim(UIWindowBase& window, const UICallBack& callBack) {
    UISystemEvent::Dispatch(window, UIEvent::OnCompleteExitAnim);
    Guard(window.UIName() + " OnCompleteExitAnim Exception", [&] { window.OnCompleteExitAnim(); });
    // Set before the callback, which thus finds the window closed.
    window.windowStatus = WindowStatus::Close;
    Guard("animation callback", [&] { callBack(window); });
}
