#include "client/assets/AssetsManifestManager.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/Content.h"
#include "client/states/UseFetchedContent.h"
#include "engine/assets/Bundle.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "tests/client/ClientTest.h"
#include "tests/client/assets/References.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"
#include "tools/pack/Packer.h"

namespace {
struct Label : Component {
    std::shared_ptr<Sprite> m_sprite;
    std::shared_ptr<Template> m_cell;
    SETTINGS(Label, m_sprite, m_cell)
};
COMPONENT(Label)

/// A window that shows a cell, which shows a sprite: three bundles, each of which needs the next.
class AssetBundleTest : public ClientTest {
protected:
    AssetBundleTest() {
        Launch::SetOption("package", m_folder / "package");
        Pack();
    }
    ~AssetBundleTest() override { Launch::SetOption("package", std::nullopt); }

    void Pack() const { PackBundles(std::make_shared<MemorySource>(m_content), m_folder / "package/bundles"); }
    /// Leaves newer content behind, as an update does.
    void Fetch(const std::string& path, std::string bytes) const {
        MemorySource::Files content = m_content;
        content[path] = std::move(bytes);
        PackBundles(std::make_shared<MemorySource>(std::move(content)), m_folder / "server");
        const SignedManifest state = SignedManifest::Open(m_folder / "server/PackageAssets");
        for (const auto& [name, entry] : state.manifest.bundles)
            Files::Write(Content::FileOf(name, entry.hash), *Files::Read(m_folder / "server/" + name));
        Content::Choose(state);
    }
    static bool IsOpen(std::string_view name) {
        return ResourceManager::GetLoadAssetsController()
                   .GetLoadAssets()
                   .at(ResourcesConfigManager::GetResourcePath(name))
                   ->assetBundle != nullptr;
    }

    MemorySource::Files m_content{
        {"windows/Bag.yaml", "with: { Label: { cell: Cell } }"},
        {"cells/Cell.yaml", "with: { Label: { sprite: panel } }"},
        {"art/Kit.png", Png(32, 32)},
        {"art/Kit.sheet.json", R"({"sprites": {"panel": {"rect": [0, 0, 8, 8]}, "bar": {"rect": [8, 8, 8, 4]}}})"},
        {"Help.txt", "帮助"},
        {"Version.json", R"({"LargeVersion": 1, "SmallVerson": 0})"}};
    const Quiet m_quiet;
};
}

TEST_F(AssetBundleTest, LoadsWhatANameHoldsWithAllThatItNeeds) {
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    const auto window = ResourceManager::loadScenode("bag");
    EXPECT_EQ(References("Bag"), 1);
    EXPECT_EQ(References("Cell"), 1);
    EXPECT_EQ(References("Kit"), 1);
    const auto panel = ResourceManager::loadSprite("PANEL");
    EXPECT_EQ(References("Kit"), 2);
    EXPECT_EQ(window->Tree().Get<Label>()->m_cell->Tree().Get<Label>()->m_sprite, panel) << "one object for all";
    EXPECT_EQ(ResourceManager::loadSprite("bar")->Name(), "bar");
    EXPECT_EQ(ResourceManager::LoadByPath<Sprite>(ResourcesConfigManager::GetLoadPath("bar"))->Name(), "bar");
    EXPECT_EQ(ResourceManager::loadSpriteAll("kit").size(), 2u);
    EXPECT_EQ(ResourceManager::Load<Texture>("kit")->Width(), 32);
    EXPECT_EQ(ResourceManager::LoadText("help"), "帮助");

    ResourceManager::DestoryAssetsCounter("kit", 5);
    ResourceManager::DestoryAssetsCounter("bag");
    for (const std::string_view name : {"Bag", "Cell", "Kit"}) EXPECT_EQ(References(name), 0);
    EXPECT_EQ(m_quiet.Lines().size(), 0u);
}

TEST_F(AssetBundleTest, ClosesFilesThatNoOtherBundleNeeds) {
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    const auto tick = [](float seconds) {
        Engine::Step(seconds);
        AssetsUnloadHandler::LateUpdate();
    };
    ResourceManager::Load("bag");
    tick(3);
    ResourceManager::Load("bag");
    Clock::SetScale(0);
    tick(100);
    Clock::SetScale(1);
    tick(4.5f);
    EXPECT_TRUE(IsOpen("bag"));
    tick(0.5f);
    EXPECT_FALSE(IsOpen("bag"));
    EXPECT_TRUE(IsOpen("cell"));
    EXPECT_EQ(ResourceManager::Load("bag")->Name(), "Bag") << "its objects stay";
}

TEST_F(AssetBundleTest, FetchedCopiesGoFirst) {
    Fetch("cells/Cell.yaml", "with: { Label: { sprite: bar } }");
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    EXPECT_EQ(ResourcesConfigManager::GetLoadPath("CELL"), m_folder / "package/bundles/cell");
    UseFetchedContent();
    EXPECT_EQ(ResourcesConfigManager::GetLoadPath("CELL"), Content::FileOf("cell", *Content::Newest()->HashOf("cell")));

    EXPECT_EQ(ResourceManager::loadScenode("cell")->Tree().Get<Label>()->m_sprite->Name(), "bar");
    ResourceManager::Load("bag");
    EXPECT_EQ(References("cell"), 2);
    EXPECT_EQ(References("kit"), 2);
    EXPECT_EQ(m_quiet.Lines().size(), 0u);
}

TEST_F(AssetBundleTest, WhatWasLoadedBeforeAnUpdateIsGivenBackAfterIt) {
    Fetch("windows/Bag.yaml", "with: { Label: { cell: cell } }");
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    for (int i = 0; i < 2; ++i) ResourceManager::Load("bag");
    AssetsManifestManager::Use(Content::Newest());
    ResourceManager::DestoryAssetsCounter("bag");
    EXPECT_EQ(References("bag"), 1) << "its new copy has come, the old one is in use";
    EXPECT_EQ(References("kit"), 1);

    ResourceManager::ReleaseAll();
    ResourceManager::Load("bag");
    ResourceManager::DestoryAssetsCounter("bag", 2);
    EXPECT_EQ(References("bag"), 0);
    EXPECT_EQ(m_quiet.Lines().size(), 0u);
    ResourceManager::DestoryAssetsCounter("bag");
    EXPECT_EQ(m_quiet.Lines().size(), 3u) << "one too many, with what it needs";
}

TEST_F(AssetBundleTest, CirclesAreCutWhereTheyClose) {
    const std::string file = m_folder / "package/bundles/PackageAssets";
    BundleManifest manifest = BundleManifest::Read(*Bundle::Open(file));
    manifest.bundles["kit"].dependencies = {"bag"};
    Files::Write(file, manifest.Pack());
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);

    ResourceManager::Load("bag");
    ResourceManager::Load("kit");
    ResourceManager::LoadAsync("cell", nullptr);
    for (int i = 0; i < 10; ++i) Engine::Step(0.01f);
    for (const std::string_view name : {"bag", "cell", "kit"}) EXPECT_EQ(References(name), 3) << name;
    for (const std::string_view name : {"bag", "cell", "kit"}) ResourceManager::DestoryAssetsCounter(name);
    for (const std::string_view name : {"bag", "cell", "kit"}) EXPECT_EQ(References(name), 0) << name;
}

TEST_F(AssetBundleTest, BrokenBundlesGiveNothing) {
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    Files::Write(m_folder / "package/bundles/kit", "<html>");
    Files::Delete(m_folder / "package/bundles/help");
    EXPECT_EQ(ResourceManager::loadSprite("panel"), nullptr);
    EXPECT_EQ(ResourceManager::LoadText("help"), "");
    EXPECT_NE(m_quiet.Lines()[0].find("Load Sources failed! path: "), std::string::npos);

    Files::Write(m_folder / "package/bundles/resourcesmanifest", "<html>");
    ResourcesConfigManager::LoadResourceConfig();
    EXPECT_FALSE(ResourceManager::GetResourceIsExist("cell"));
}

TEST_F(AssetBundleTest, ThePackerTakesOldBundlesAwayAndNothingElse) {
    m_content.erase("Help.txt");
    Files::Write(m_folder / "package/bundles/notes.txt", "mine");
    Pack();
    EXPECT_FALSE(Files::Exists(m_folder / "package/bundles/help"));
    EXPECT_TRUE(Files::Exists(m_folder / "package/bundles/notes.txt"));
    m_content["windows/Broken.yaml"] = "with: { Nobody: }";
    EXPECT_THROW(Pack(), std::runtime_error);
    m_content["windows/Broken.yaml"] = "with: { Label: { cell: Broken } }";
    EXPECT_THROW(Pack(), std::runtime_error);
}
