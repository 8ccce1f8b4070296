#include "client/update/PreLoadResFlowItem.h"
#include "engine/object/Guard.h"

void PreLoadResFlowItem::OnFlowStart(const Paras&) {
    Log::Info("开始预加载");
    PreloadManager::progressCallBack.Add(*this, &PreLoadResFlowItem::PreLoadProgress);
    PreloadManager::StartLoad(m_otherResList);
}

void PreLoadResFlowItem::PreLoadProgress(int currentNum, int count) {
    const bool isDone = currentNum >= count;
    Guard("OnPreLoadProgressCallBack", [&] { OnPreLoadProgressCallBack(currentNum, count, isDone); });
    if (isDone) Finish();
}

void PreLoadResFlowItem::OnFlowFinished() {
    PreloadManager::progressCallBack.Remove(*this, &PreLoadResFlowItem::PreLoadProgress);
}
