#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/TypeName.h"
#include <any>
#include <map>
#include <memory>
#include <string>
#include <vector>

class SimpleFlowManager;

/// A step of a flow, known by its class name. It calls `Finish` when it is done, perhaps much later.
class FlowItemBase : public Tracked, public std::enable_shared_from_this<FlowItemBase> {
public:
    using Paras = std::vector<std::any>;

    std::string Name() const { return TypeName(typeid(*this)); }
    void Start(const Paras& paras = {});

    bool Enable = true; // one that is not finishes as soon as it is started
    Signal<FlowItemBase&> OnStart;
    Signal<FlowItemBase&, const std::string&> OnFinished;

protected:
    virtual void OnFlowStart(const Paras&) {}
    virtual void OnFlowFinished() {}
    /// An empty text means success.
    void Finish(const std::string& error = {});
    SimpleFlowManager& Flow() const { return *m_flowManager; }

private:
    friend class SimpleFlowManager;
    void TellFinished(const std::string& error);
    SimpleFlowManager* m_flowManager = nullptr;
};

/// Steps that share variables. `RunFlowItem` runs one; the listener to `OnFinished` decides which comes next.
class SimpleFlowManager {
public:
    /// Takes the place of a step of the same class.
    template<class T> T& AddFlowItem(std::unique_ptr<T> item) {
        T& added = *item;
        Store(std::move(item));
        return added;
    }
    void RemoveFlowItem(const std::string& name);
    template<class T> T* GetFlowItem() const { return dynamic_cast<T*>(Find(TypeName<T>())); }

    void SetVariable(const std::string& key, std::any value) { m_globalVariables[key] = std::move(value); }
    /// The value's default when there is none; throws for one of another type.
    template<class T> T GetVariable(const std::string& key) const {
        const auto found = m_globalVariables.find(key);
        return found == m_globalVariables.end() ? T() : std::any_cast<T>(found->second);
    }

    /// Does nothing for the step that was run last, unless it is forced.
    void RunFlowItem(const std::string& name, bool forceRestartIfSameName = false,
                     const FlowItemBase::Paras& paras = {});
    template<class T> void RunFlowItem(bool forceRestartIfSameName = false, const FlowItemBase::Paras& paras = {}) {
        RunFlowItem(TypeName<T>(), forceRestartIfSameName, paras);
    }
    FlowItemBase* CurrentRunFlowItem() const { return m_current.Get(); }

    Signal<FlowItemBase&> OnStart;
    Signal<FlowItemBase&, const std::string&> OnFinished;

private:
    void Store(std::shared_ptr<FlowItemBase> item);
    FlowItemBase* Find(const std::string& name) const;
    std::map<std::string, std::shared_ptr<FlowItemBase>> m_allFlowItems;
    std::map<std::string, std::any> m_globalVariables;
    Ref<FlowItemBase> m_current;
};
