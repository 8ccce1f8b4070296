#pragma once
#include "client/ui/UISystemEvent.h"
#include "engine/object/Component.h"

/// Plays the animations in which windows enter and leave. The next step of the window follows even when an animation
/// fails.
class UIAnimManager : public Component {
public:
    void StartEnterAnim(UIWindowBase& window, UICallBack callBack);
    void StartExitAnim(UIWindowBase& window, UICallBack callBack);
    static void StopAnim(UIWindowBase& window);

private:
    Routine Enter(Ref<UIWindowBase> window, UICallBack callBack);
    Routine Exit(Ref<UIWindowBase> window, UICallBack callBack);
    void EndEnterAnim(UIWindowBase& window, const UICallBack& callBack);
    void EndExitAnim(UIWindowBase& window, const UICallBack& callBack);
};
