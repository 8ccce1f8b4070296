#pragma once
#include "engine/object/Log.h"
#include "engine/object/Ref.h"
#include "engine/object/Service.h"
#include "engine/object/TypeName.h"
#include <map>

/// The features that keep objects.
enum class FirstCategory { PlotFunc = 0, RedDot = 1, none = 9999 };

/// Says in the log what is wrong with something that is to be stored or found.
template<class T>
void LogAboutStored(LogLevel level, std::string_view what, std::string_view name, std::string_view more = "") {
    Log::Write(level, what, "\n类型为:\"", TypeName<T>(), "\"\n名称为:\"", name, "\"", more);
}

/// Whole seconds since the start of 1970, in local time.
int64_t TimeStampOfStored();

/// Assets of one kind that were loaded ahead and stay for the whole run.
template<class T> class ResScenodeStore {
public:
    struct ResItem {
        std::string name;
        std::shared_ptr<T> t;
        int64_t time = 0; // when it was stored
        int count = 0;    // copies made of it
    };

    static void Add(const std::string& name, std::shared_ptr<T> t) {
        if (!t)
            LogAboutStored<T>(LogLevel::Error, "资源未加载成功,检查一下哦", name);
        else if (ContainsKey(name))
            LogAboutStored<T>(LogLevel::Info, "资源已存在了哦", name);
        else
            Objects().emplace(name, ResItem{name, std::move(t), TimeStampOfStored()});
    }
    /// Null, after a line in the log, when there is none.
    static ResItem* GetItem(const std::string& name) {
        const auto found = Objects().find(name);
        if (found != Objects().end()) return &found->second;
        LogAboutStored<T>(LogLevel::Error, "资源不存在检查一下哦", name);
        return nullptr;
    }
    static std::shared_ptr<T> Get(const std::string& name) {
        const ResItem* item = GetItem(name);
        return item ? item->t : nullptr;
    }
    static bool ContainsKey(const std::string& name) { return Objects().contains(name); }

private:
    struct State {
        std::map<std::string, ResItem> objects;
    };
    static auto& Objects() { return Service<State>().objects; }
};

/// Scene objects or components of one kind that features find again by name. What was destroyed counts as not stored.
template<class T> class InstScenodeStore {
public:
    struct InsItem {
        Ref<T> t;
        int64_t time = 0;
    };

    /// The new object is destroyed when its name belongs to another.
    static void Add(FirstCategory featuresIns, const std::string& nowName, Ref<T> t) {
        if (!t) return LogAboutStored<T>(LogLevel::Error, "资源未加载成功,检查一下哦", nowName);
        InsItem& item = Service<State>().objects[{featuresIns, nowName}];
        if (!item.t) {
            item = {t, TimeStampOfStored()};
        } else if (item.t != t) {
            t->Destroy();
            Log::Error("换个名，这个名已经储存东西了\n就这个名:", nowName, "\n储存的类型是:", TypeName<T>());
        }
    }
    static Ref<T> Get(FirstCategory featuresIns, const std::string& nowName) {
        const auto& objects = Service<State>().objects;
        const auto found = objects.find({featuresIns, nowName});
        return found == objects.end() ? nullptr : found->second.t;
    }
    static bool ContainsKey(FirstCategory featuresIns, const std::string& nowName) {
        return static_cast<bool>(Get(featuresIns, nowName));
    }
    static void Destroy(FirstCategory featuresIns, const std::string& nowName) {
        const auto item = Service<State>().objects.extract({featuresIns, nowName});
        if (!item.empty() && item.mapped().t) item.mapped().t->Destroy();
    }

private:
    struct State {
        std::map<std::pair<FirstCategory, std::string>, InsItem> objects;
    };
};
