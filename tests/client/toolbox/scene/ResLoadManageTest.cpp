#include "client/toolbox/scene/ResLoadManage.h"
#include "engine/device/WallClock.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "tests/client/ClientTest.h"
#include "tests/client/assets/References.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"

namespace {
class ResLoadManageTest : public ClientTest {
protected:
    ResLoadManageTest() { ResourceManager::Initialize(AssetsLoadType::Resources, true); }

    const MemoryAssets m_assets{{"a.yaml", "{}"}, {"b.yaml", "{}"}, {"c.yaml", "{}"}, {"photo.png", Png(2, 1)}};
    const Quiet m_quiet;
};
}

TEST_F(ResLoadManageTest, LoadsEachNameOnce) {
    ResLoadManage& manager = ResLoadManage::Instance();
    EXPECT_EQ(manager.Node().Name(), "ResourceLoad");
    manager.ResLoad(ResLoadType::LoadWithOut, {"a", "b", "a"});
    EXPECT_EQ(References("a"), 1);
    EXPECT_EQ(m_quiet.Lines().back(), "移除了0");

    manager.ResLoad(ResLoadType::Coroutine, {"a", "c", "b", "photo"});
    EXPECT_EQ(ResLoadManage::GetRes("c")->Name(), "c");
    EXPECT_EQ(m_quiet.Lines().size(), 1u) << "still at it";
    Engine::Step(0.01f);
    EXPECT_NE(m_quiet.Lines().back().find("资源未加载成功"), std::string::npos) << "a picture is no template";
    Engine::Step(0.01f);
    EXPECT_EQ(m_quiet.Lines().back(), "移除了1");
}

TEST_F(ResLoadManageTest, KeepsObjectsByFeatureAndName) {
    ResLoadManage& manager = ResLoadManage::Instance();
    manager.ResLoad(ResLoadType::LoadWithOut, {"a"});
    manager.ResLoad<Sprite>(ResLoadType::LoadWithOut, {"photo"});
    const Ref<Scenode> first = ResLoadManage::CreateInst(FirstCategory::PlotFunc, "a", "hero");
    EXPECT_EQ(ResLoadManage::CreateInst(FirstCategory::PlotFunc, "a", "hero"), nullptr);
    EXPECT_EQ(ResScenodeStore<Template>::GetItem("a")->count, 1);
    EXPECT_EQ(ResLoadManage::GetIns<Scenode>(FirstCategory::PlotFunc, "hero"), first);
    EXPECT_EQ(ResLoadManage::GetIns<Scenode>(FirstCategory::RedDot, "hero"), nullptr);

    ResLoadManage::Add(FirstCategory::PlotFunc, "hero", first);
    EXPECT_TRUE(first) << "the same object again";
    const Ref<Scenode> second = Scenode::Create("second");
    ResLoadManage::Add(FirstCategory::PlotFunc, "hero", second);
    EXPECT_FALSE(second) << "the name is taken";
    first->Destroy();
    EXPECT_TRUE(ResLoadManage::CreateInst(FirstCategory::PlotFunc, "a", "hero")) << "and free again";

    const Ref<Image> image = ResLoadManage::GetImage(FirstCategory::PlotFunc, "photo", "face");
    EXPECT_EQ(image->Node().Name(), "face");
    EXPECT_EQ(ResLoadManage::GetImage(FirstCategory::PlotFunc, "photo", "face"), image);
    image->Node().Destroy();
    EXPECT_TRUE(ResLoadManage::GetImage(FirstCategory::PlotFunc, "photo", "face"));
}

TEST_F(ResLoadManageTest, StampsWholeSecondsOfTheLocalClock) {
    using namespace std::chrono;
    const LocalTime here = WallClock::Local(WallClock::Time{});
    const seconds shift =
        sys_days(year(here.year) / here.month / here.day).time_since_epoch() + hours(here.hour) + minutes(here.minute);
    for (const auto& [time, stamp] : {std::pair{1400ms, 1}, {1500ms, 2}, {2500ms, 2}, {2600ms, 3}}) {
        WallClock::Replace([&, time = time] { return WallClock::Time(time - shift); });
        EXPECT_EQ(ResLoadManage::GetTimeStampLong(), stamp);
    }
    WallClock::Replace([&] { return WallClock::Time(2500s - shift); });
    EXPECT_EQ(ResLoadManage::PassedSecond(0), 2);
    WallClock::Replace(nullptr);
}
