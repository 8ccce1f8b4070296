#include "client/assets/ResourceManager.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "tests/client/ClientTest.h"
#include "tests/client/assets/References.h"
#include "tests/engine/Failure.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"

namespace {
class ResourceManagerTest : public ClientTest {
protected:
    const MemoryAssets m_assets{
        {"art/Bag.png", Png(5, 3)},
        {"art/kit.png", Png(32, 32)},
        {"art/kit.sheet.json", R"({"sprites": {"panel": {"rect": [0, 0, 8, 8]}, "bar": {"rect": [8, 8, 8, 4]}}})"},
        {"texts/Help.txt", "帮助"},
        {"windows/BagWindow.yaml", "close_btn: {}"},
        {"windows/Broken.yaml", "with: { Nothing: }"}};
    const Quiet m_quiet;
};
}

TEST_F(ResourceManagerTest, GivesWhatANameHoldsByExactKind) {
    for (const bool useCache : {true, false}) {
        ResourceManager::Initialize(AssetsLoadType::Resources, useCache);
        EXPECT_EQ(ResourceManager::Load<Texture>("bag")->Width(), 5);
        EXPECT_EQ(ResourceManager::Load<Sprite>("BAG")->size, (Vec2{5, 3}));
        EXPECT_EQ(ResourceManager::loadSprite("panel")->Name(), "panel");
        EXPECT_EQ(ResourceManager::loadSprite("kit")->Name(), "panel") << "a sheet's first";
        EXPECT_EQ(ResourceManager::LoadText("help"), "帮助");
        EXPECT_EQ(ResourceManager::loadScenode("BagWindow")->Name(), "BagWindow");
        EXPECT_EQ(ResourceManager::Load("bagwindow")->Name(), "BagWindow");

        const auto all = ResourceManager::loadSpriteAll("kit");
        ASSERT_EQ(all.size(), 2u);
        EXPECT_EQ(all[0]->Name() + all[1]->Name(), "panelbar");
        EXPECT_EQ(m_quiet.Lines().size(), 0u);
    }

    EXPECT_EQ(ResourceManager::Load<Texture>("help"), nullptr);
    EXPECT_EQ(ResourceManager::loadScenode("broken"), nullptr);
    EXPECT_EQ(ResourceManager::LoadText("bag"), "");
    EXPECT_NE(m_quiet.Lines()[3].find("windows/Broken.yaml:1"), std::string::npos) << "says why";
    EXPECT_EQ(Failure([] { ResourceManager::Load("Nobody"); }), "RecourcesConfigManager can't find ->nobody<-");
}

TEST_F(ResourceManagerTest, CountsReferencesAndFreesWhatHasNone) {
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    const std::weak_ptr<Texture> texture = ResourceManager::Load<Texture>("bag");
    ResourceManager::Load<Sprite>("bag");
    EXPECT_EQ(References("bag"), 2);
    ResourceManager::DestoryAssetsCounter("bag", 0);
    ResourceManager::Release("bag");
    AssetsUnloadHandler::UnloadOne();
    EXPECT_EQ(References("bag"), 1) << "somebody needs it";

    ResourceManager::DestoryAssetsCounter("Bag", -3);
    EXPECT_EQ(References("bag"), 0);
    EXPECT_FALSE(texture.expired()) << "until memory is short";
    ResourceManager::DestoryAssetsCounter("bag");
    EXPECT_EQ(m_quiet.Lines().back(), "资源引用计数错误：(-1) art/Bag");
    EXPECT_EQ(References("bag"), 0);
    AssetsUnloadHandler::UnloadAll();
    EXPECT_EQ(References("bag"), NotLoaded);
    EXPECT_TRUE(texture.expired());

    const size_t lines = m_quiet.Lines().size();
    ResourceManager::DestoryAssetsCounter("nobody");
    EXPECT_EQ(m_quiet.Lines().size(), lines);
    ResourceManager::DestoryAssetsCounter("help");
    EXPECT_EQ(m_quiet.Lines().back(), "未加载资源，不能Destroy ：texts/Help");
}

TEST_F(ResourceManagerTest, FreesFirstWhatIsLongUnusedAndRare) {
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    const auto use = [](std::string_view name, int times) {
        for (int i = 0; i < times; ++i) ResourceManager::Load(name);
        ResourceManager::DestoryAssetsCounter(name, times);
    };
    use("bag", 1);
    Engine::Step(1);
    use("help", 4);
    Engine::Step(8);
    use("panel", 1);
    for (const std::string_view name : {"bag", "help", "panel"}) {
        EXPECT_EQ(References(name), 0);
        AssetsUnloadHandler::UnloadOne();
        EXPECT_EQ(References(name), NotLoaded) << name;
    }
    AssetsUnloadHandler::UnloadOne();
}

TEST_F(ResourceManagerTest, LoadsOverSeveralFrames) {
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    std::string got;
    const auto note = [&](const std::shared_ptr<Asset>& asset) { got += asset ? asset->Name() : "none"; };
    ResourceManager::LoadAsync("bagwindow", note);
    ResourceManager::LoadAsync<Template>("bagwindow", note);
    ResourceManager::LoadAsync<Texture>("help", note);
    EXPECT_EQ(got, "");
    for (int i = 0; i < 4; ++i) Engine::Step(0.01f);
    EXPECT_EQ(got, "BagWindowBagWindownone");
    EXPECT_EQ(References("BagWindow"), 2);
    ResourceManager::LoadAsync("bagwindow", note);
    EXPECT_EQ(got, "BagWindowBagWindownoneBagWindow") << "known already";

    got.clear();
    ResourceManager::LoadAsync("kit", note);
    ResourceManager::Initialize(AssetsLoadType::Resources, true);
    for (int i = 0; i < 4; ++i) Engine::Step(0.01f);
    EXPECT_EQ(got, "kit") << "also when everything starts anew meanwhile";
}
