#include "client/core/SimpleFlowManager.h"
#include "engine/object/Log.h"

void FlowItemBase::Start(const Paras& paras) {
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

void SimpleFlowManager::RemoveFlowItem(const std::string& name) { m_allFlowItems.erase(name); }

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
