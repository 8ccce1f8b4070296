#pragma once
#include "client/app/SimpleFlowManager.h"
#include "client/update/PreloadManager.h"

/// The step before the game that makes ready what the table PreloadResourcesData lists.
class PreLoadResFlowItem : public FlowItemBase {
public:
    /// These come before the table's. To be called before the step starts.
    void AddOtherPreLoadResources(std::vector<PreloadResourcesDataGenerate> resList) {
        m_otherResList = std::move(resList);
    }

    CallBack<int, int, bool> OnPreLoadProgressCallBack; // how many are ready, of how many, and whether that is all

private:
    void OnFlowStart(const Paras&) override;
    void OnFlowFinished() override;
    void PreLoadProgress(int currentNum, int count);

    std::vector<PreloadResourcesDataGenerate> m_otherResList;
};
