#include "client/toolbox/scene/ResLoadManage.h"
#include "client/toolbox/scene/ControlPlus.h"
#include "engine/device/WallClock.h"
#include "engine/scene/Template.h"
#include <algorithm>
#include <cmath>

int64_t TimeStampOfStored() {
    using namespace std::chrono;
    const WallClock::Time now = WallClock::Now();
    const LocalTime here = WallClock::Local(now);
    const sys_days day = year(here.year) / here.month / here.day;
    const seconds whole = day.time_since_epoch() + hours(here.hour) + minutes(here.minute) + seconds(here.second);
    const duration<double> rest = now - floor<seconds>(now);
    return std::llrint(static_cast<double>(whole.count()) + rest.count()); // a half goes to the even neighbour
}

std::vector<std::string> ResLoadManage::DeDuplication(const std::vector<std::string>& names) {
    std::vector<std::string> once;
    for (const std::string& name : names)
        if (std::ranges::find(once, name) == once.end()) once.push_back(name);
    return once;
}

void ResLoadManage::Start(ResLoadType type, std::vector<std::string> names, LoadName load) {
    const int index = m_loadIndex++;
    m_loads.insert(index);
    if (type == ResLoadType::Coroutine) {
        StartRoutine(AsynchronousLoad(index, std::move(names), load));
    } else {
        for (const std::string& name : names) load(name);
        RemoveLoad(index);
    }
}

Routine ResLoadManage::AsynchronousLoad(int index, std::vector<std::string> names, LoadName load) {
    for (const std::string& name : names)
        if (load(name)) co_await NextFrame();
    RemoveLoad(index);
}

void ResLoadManage::RemoveLoad(int index) {
    if (m_loads.erase(index)) Log::Warning("移除了", index);
}

Ref<Scenode> ResLoadManage::CreateInst(FirstCategory featuresIns, const std::string& path, const std::string& nowName) {
    ResScenodeStore<Template>::ResItem* const item = ResScenodeStore<Template>::GetItem(path);
    if (!item || InstScenodeStore<Scenode>::ContainsKey(featuresIns, nowName)) return nullptr;
    Scenode& copy = item->t->Create();
    ++item->count;
    InstScenodeStore<Scenode>::Add(featuresIns, nowName, copy);
    return copy;
}

Ref<Image> ResLoadManage::GetImage(FirstCategory featuresIns, const std::string& path, const std::string& name) {
    if (const Ref<Image> stored = InstScenodeStore<Image>::Get(featuresIns, name)) return stored;
    const std::shared_ptr<Sprite> picture = GetRes<Sprite>(path);
    if (!picture) return nullptr;
    Image& image = ImagePlus::GetImage({}, name);
    image.SetPicture(picture);
    image.SetNativeSize();
    InstScenodeStore<Image>::Add(featuresIns, name, image);
    return image;
}
