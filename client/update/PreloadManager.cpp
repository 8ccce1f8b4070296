#include "client/update/PreloadManager.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ScenodeManager.h"
#include "engine/object/Guard.h"

Signal<int, int> PreloadManager::progressCallBack;
ApplicationVoidCallback PreloadManager::completedCallBack;

namespace {
const bool s_resetWithTheRest = Services::OnReset([] {
    PreloadManager::progressCallBack.Clear();
    PreloadManager::completedCallBack.Clear();
});

void MakeReady(const PreloadResourcesDataGenerate& row) {
    if (row.m_ResType == ReloadResType::Prefab) {
        std::vector<Ref<Scenode>> made;
        for (int i = 0; i < row.m_instantiateNum; ++i)
            if (const Ref<Scenode> node = ScenodeManager::CreateScenodeByPool(row.m_key)) made.push_back(node);
        for (const Ref<Scenode>& node : made) ScenodeManager::DestroyScenodeByPool(node, !row.m_createInstanceActive);
    } else if (ResourceManager::GetResourceIsExist(row.m_key) && ResourceManager::Load(row.m_key)) {
        ResourceManager::DestoryAssetsCounter(row.m_key);
    } else {
        Log::Error("Error： 预加载失败  key：", row.m_key);
    }
}

/// One load, on an object of its own that ends with it.
class Preload : public Component {
public:
    void Add(std::vector<PreloadResourcesDataGenerate> rows) { std::ranges::move(rows, std::back_inserter(m_queue)); }
    Routine Run() {
        while (m_current < Count()) {
            const PreloadResourcesDataGenerate row = m_queue[m_current++];
            const bool loaded = Guard(row.m_key, [&] { MakeReady(row); });
            if (m_current == Count()) break;
            if (loaded) Report();
            co_await EndOfFrame();
        }
        Node().Destroy(); // before the last report, from which another load may start
        Report();
        PreloadManager::completedCallBack();
    }

private:
    int Count() const { return static_cast<int>(m_queue.size()); }
    /// Whatever its listeners do, the load comes to its end.
    void Report() const {
        Guard("preload", [this] { PreloadManager::progressCallBack(m_current, Count()); });
    }
    std::vector<PreloadResourcesDataGenerate> m_queue;
    int m_current = 0;
};

struct State {
    Ref<Preload> running;
};
}

void PreloadManager::StartLoad(std::vector<PreloadResourcesDataGenerate> more) {
    for (const auto& row : DataGenerateManager<PreloadResourcesDataGenerate>::GetAllDataList())
        if (row->m_UseLoad) more.push_back(*row);
    Ref<Preload>& running = Service<State>().running;
    if (running) return running->Add(std::move(more));
    Preload& preload = Scenode::Create("[PreloadManager]").Add<Preload>();
    running = preload;
    preload.Add(std::move(more));
    preload.StartRoutine(preload.Run());
}
