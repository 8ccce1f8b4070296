#pragma once
#include "client/app/SimpleFlowManager.h"
#include "client/data/DataGenerate.h"
#include "client/update/HotUpdateManager.h"

/// Where the players of one channel find updates; the key is the channel's name. The table lies on the server, beside
/// the list of regions.
struct HotUpdatePathData : DataGenerateBase {
    std::string m_HotupdatePath;
    std::string m_Description;
};
DESCRIBE(HotUpdatePathData, m_HotupdatePath, m_Description)

/// The step before the game that updates its content. When a new installation is needed, it never finishes: the
/// listener to `OnHotUpdateStatus` has to tell the player.
class HotupdateFlowItem : public FlowItemBase {
public:
    HotUpdateCallBack OnHotUpdateStatus; // told first

private:
    void OnFlowStart(const Paras&) override;
    void GetHotUpdatePath(const std::vector<HotUpdatePathData>& datas);
    void ReceviceUpdateStatus(const HotUpdateStatusInfo& info);
};
