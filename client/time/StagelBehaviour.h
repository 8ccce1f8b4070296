#pragma once
#include "client/app/Singleton.h"
#include "client/events/Callbacks.h"

/// Frame calls and routines for code that is no component itself:
///
///     StagelBehaviourRuntime::Instance().StartRoutine(Download(address));
class StagelBehaviourRuntime : public StagelSingleton<StagelBehaviourRuntime> {
public:
    ApplicationVoidCallback OnUpdate;
    Signal<float> OnUpdateExpend; // after `OnUpdate`, with the seconds that the frame covers
    ApplicationVoidCallback OnFixedUpdate, OnLateUpdate, OnGUIUpdate;
    ApplicationVoidCallback OnDrawGizmosUpdate; // for an editor's drawing pass; the game has none and never calls it
    ApplicationVoidCallback OnApplicationExit;

private:
    void OnAwake() override;
    void OnFrame() override;
    void OnFixedFrame() override { OnFixedUpdate(); }
    void OnLateFrame() override { OnLateUpdate(); }
    void OnGui() override { OnGUIUpdate(); }
};

/// A component whose frame calls come from one central list in the order of their levels, the lowest first. It is in
/// the list from its first enabling until it is destroyed, also while it is disabled.
class StagelBehaviourExtend : public Component {
public:
    int32_t callLevel = 1;

    virtual void OnUpdate() {}
    virtual void OnFixedUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnGUIUpdate() {}

protected:
    void OnEnable() override;
};

/// That list. A component that joins while the list is called comes last; one that leaves doesn't affect the others.
class StagelBehaviourManager {
public:
    static void Add(StagelBehaviourExtend& component);
    static void Remove(StagelBehaviourExtend& component);
};
