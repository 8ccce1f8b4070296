#pragma once
#include "client/states/IApplicationStatus.h"

/// Brings the client from one state to the next, at once or behind a dark screen. States are known by their class
/// names; each is made once and kept. The last request counts, also while the screen is still getting dark.
class ApplicationStatusManager {
public:
    static void Init();

    /// Does nothing when that state is the present one. Without a present state there is nothing to fade from.
    static void EnterStatus(const std::string& statusName, bool isFade = false);
    template<class T> static void EnterStatus(bool isFade = false) { EnterStatus(TypeName<T>(), isFade); }
    /// Leaves and enters it again, when it is the present one.
    static void ForceEnterStatus(const std::string& statusName, bool isFade = false);
    template<class T> static void ForceEnterStatus(bool isFade = false) { ForceEnterStatus(TypeName<T>(), isFade); }
    /// Enters a state directly, for developers. Failures are not caught, and `CurrentName` doesn't change.
    static void EnterTestModel(const std::string& statusName);
    template<class T> static void EnterTestModel() { EnterTestModel(TypeName<T>()); }

    static IApplicationStatus* Current();
    static const std::string& CurrentName();
    static IApplicationStatus& GetStatus(const std::string& statusName);
    template<class T> static T& GetStatus() { return dynamic_cast<T&>(GetStatus(TypeName<T>())); }

    static void SetFadeTime(float fadeInTime, float afterInDelayTime, float fadeOutTime);

    /// With the new state, after every switch.
    static Signal<IApplicationStatus&> OnStatusChangeCallBack;
};
