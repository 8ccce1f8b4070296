#pragma once
#include "client/app/Singleton.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/toolbox/scene/NamedStores.h"
#include <set>

class Image;

/// How a batch of names is loaded.
enum class ResLoadType {
    LoadWithOut = 0, // at once
    Coroutine = 1    // one name a frame
};

/// Loads batches of assets ahead, for features that want them at hand, and keeps them for the whole run.
class ResLoadManage : public StagelSingleton<ResLoadManage> {
public:
    /// An unlisted name throws out of a batch that is loaded at once, and ends one that is not.
    template<class T = Template> void ResLoad(ResLoadType type, const std::vector<std::string>& names) {
        Start(type, DeDuplication(names), [](const std::string& name) { return LoadOne<T>(name); });
    }
    /// None, after a line in the log, for a name that was not loaded ahead.
    template<class T = Template> static std::shared_ptr<T> GetRes(const std::string& name) {
        return ResScenodeStore<T>::Get(name);
    }

    /// A copy of a template that was loaded ahead, stored under a name of its own. None when that name is taken.
    static Ref<Scenode> CreateInst(FirstCategory featuresIns, const std::string& path, const std::string& nowName);
    template<class T> static Ref<T> GetIns(FirstCategory featuresIns, const std::string& name) {
        return InstScenodeStore<T>::Get(featuresIns, name);
    }
    template<class T> static void Add(FirstCategory featuresIns, const std::string& nowName, Ref<T> t) {
        InstScenodeStore<T>::Add(featuresIns, nowName, std::move(t));
    }
    /// The picture of that name, else a new one with the sprite that was loaded ahead as `path`.
    static Ref<Image> GetImage(FirstCategory featuresIns, const std::string& path, const std::string& name);

    static int64_t GetTimeStampLong() { return TimeStampOfStored(); }
    static std::string GetTimeStamp() { return Str(GetTimeStampLong()); }
    /// Despite its name in seconds.
    static int64_t PassedMilliSecond(int64_t lastTime) { return GetTimeStampLong() - lastTime; }
    /// A thousandth of that.
    static int64_t PassedSecond(int64_t lastTime) { return PassedMilliSecond(lastTime) / 1000; }

private:
    using LoadName = bool (*)(const std::string& name); // returns whether it took a load

    static std::vector<std::string> DeDuplication(const std::vector<std::string>& names);
    template<class T> static bool LoadOne(const std::string& name) {
        if (ResScenodeStore<T>::ContainsKey(name)) {
            LogAboutStored<T>(LogLevel::Info, "资源已存在了哦", name);
            return false;
        }
        std::shared_ptr<T> asset = ResourceManager::Load<T>(name);
        if (!asset)
            LogAboutStored<T>(LogLevel::Error, "资源加载失败了哦", name,
                              Str("\n路径为:\"", ResourcesConfigManager::GetLoadPath(name), "\""));
        ResScenodeStore<T>::Add(name, std::move(asset));
        return true;
    }
    void Start(ResLoadType type, std::vector<std::string> names, LoadName load);
    Routine AsynchronousLoad(int index, std::vector<std::string> names, LoadName load);
    void RemoveLoad(int index);
    void OnInit() override { Node().SetName("ResourceLoad"); }

    std::set<int> m_loads; // numbers of the batches that are not done
    int m_loadIndex = 0;
};

/// The same, as the story and the badges call it.
using ResLoadManageAssist = ResLoadManage;
