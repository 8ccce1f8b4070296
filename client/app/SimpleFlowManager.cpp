#include "client/app/SimpleFlowManager.h"
#include "engine/object/Log.h"

// A listener to a step's start or end may replace the step, which then lives until its call has returned.

void FlowItemBase::Start(const Paras& paras) {
    const std::shared_ptr<FlowItemBase> held = shared_from_this();
    Log::Info("FlowItemBase.start:", Name());
    if (!Enable) {
        TellFinished({});
        return;
    }
    OnFlowStart(paras);
    OnStart(*this);
    m_flowManager->OnStart(*this);
}

void FlowItemBase::Finish(const std::string& error) {
    const std::shared_ptr<FlowItemBase> held = shared_from_this();
    Log::Info("FlowItemBase.Finish:", Name(), " error:", error);
    OnFlowFinished();
    TellFinished(error);
}

void FlowItemBase::TellFinished(const std::string& error) {
    OnFinished(*this, error);
    m_flowManager->OnFinished(*this, error);
}

FlowItemBase* SimpleFlowManager::Find(const std::string& name) const {
    const auto found = m_allFlowItems.find(name);
    return found == m_allFlowItems.end() ? nullptr : found->second.get();
}

void SimpleFlowManager::Store(std::shared_ptr<FlowItemBase> item) {
    item->m_flowManager = this;
    const std::string name = item->Name();
    RemoveFlowItem(name);
    m_allFlowItems[name] = std::move(item);
}

void SimpleFlowManager::RemoveFlowItem(const std::string& name) {
    if (m_current && m_current->Name() == name) m_current = nullptr;
    m_allFlowItems.erase(name);
}

void SimpleFlowManager::RunFlowItem(const std::string& name, bool forceRestartIfSameName,
                                    const FlowItemBase::Paras& paras) {
    FlowItemBase* item = Find(name);
    if (!item) {
        Log::Error("No Flow Item：", name);
        return;
    }
    if (m_current && m_current->Name() == name && !forceRestartIfSameName) return;
    m_current = item;
    item->Start(paras);
}
