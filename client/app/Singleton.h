#pragma once
#include "engine/object/Scenode.h"
#include "engine/object/Service.h"

/// One process-wide instance of a manager, made when it is first asked for.
template<class T> class Singleton : public Tracked {
public:
    static T& Instance() {
        Slot& slot = Service<Slot>();
        if (!slot.instance) {
            slot.instance.reset(new T);
            slot.instance->Init(); // stored first: `OnInit` may ask for the instance
        }
        return *slot.instance;
    }
    static bool Exists() { return Service<Slot>().instance != nullptr; }
    void Init() { OnInit(); }

protected:
    virtual void OnInit() {}

private:
    struct Slot {
        std::unique_ptr<T> instance;
    };
};

/// The same for managers that need frame hooks or routines: a component on a scene object of its own, named after the
/// class in square brackets. One that stands in the scene already is the instance.
template<class T> class StagelSingleton : public Component {
public:
    static T& Instance() {
        Slot& slot = Service<Slot>();
        if (!slot.instance) {
            T& made = Scenode::Create("[" + TypeName<T>() + "]").template Add<T>();
            slot.instance = made;
            made.Init();
        }
        return *slot.instance;
    }
    static bool Exists() { return static_cast<bool>(Service<Slot>().instance); }
    void DestroyThis() { Node().Destroy(); }
    virtual void Init() { OnInit(); }

protected:
    virtual void OnAwake() {}
    virtual void OnInit() {}

    void OnCreate() override {
        if (!Exists()) {
            Node().SetName("[" + TypeName<T>() + "]");
            Service<Slot>().instance = static_cast<T&>(*this);
        }
        OnAwake();
    }

private:
    // A handle: once this one is destroyed the next question makes another, and a duplicate's end changes nothing.
    struct Slot {
        Ref<T> instance;
    };
};
