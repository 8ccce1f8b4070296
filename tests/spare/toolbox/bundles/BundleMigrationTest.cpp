#include "spare/toolbox/bundles/BundleMigration.h"
#include "client/assets/Content.h"
#include "client/assets/ResourceManager.h"
#include "client/time/StagelBehaviour.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tools/pack/Packer.h"

namespace {
class BundleMigrationTest : public ClientTest {
protected:
    BundleMigrationTest() {
        Launch::SetOption("package", m_folder / "package");
        const MemorySource::Files content{
            {"Help.txt", "帮助"}, {"Hint.txt", "提示"}, {"Version.json", R"({"LargeVersion": 1, "SmallVerson": 0})"}};
        PackBundles(std::make_shared<MemorySource>(content), m_folder / "package/bundles");
    }
    ~BundleMigrationTest() override { Launch::SetOption("package", std::nullopt); }

    const Quiet m_quiet;
};
}

TEST_F(BundleMigrationTest, MovesToTheFolderOfFetchedBundles) {
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    Files::Write(m_folder / "Resources", "in the way");
    BundleMigration::MoveResourceFromSToPCatlog();
    EXPECT_FALSE(Content::Newest()->IsFetched()) << "nothing could be copied";
    Files::Delete(m_folder / "Resources");
    BundleMigration::MoveResourceFromSToPCatlog();
    Files::Delete(m_folder / "package/bundles/help");
    EXPECT_EQ(ResourceManager::LoadText("help"), "帮助");
}

TEST_F(BundleMigrationTest, FetchesAllBundlesOnce) {
    ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    std::string spoilt = "hint";
    size_t asked = 0;
    Web::ReplaceNetwork([&](const WebAsk& ask) {
        ++asked;
        const std::string name = ask.address.substr(ask.address.rfind('/') + 1);
        return name == spoilt ? "<html>" : *Files::Read(m_folder / "package/bundles/" + name);
    });
    const auto fetch = [&] {
        asked = 0;
        const RunningRoutine work =
            StagelBehaviourRuntime::Instance().StartRoutine(BundleMigration::DownLoadFile("http://here/Win/1.0/"));
        while (!work.IsDone()) Engine::Step(0.01f);
        return asked;
    };
    EXPECT_EQ(fetch(), Content::Installed()->Manifest().bundles.size());
    EXPECT_EQ(ResourceManager::LoadText("help"), "帮助");
    spoilt.clear();
    EXPECT_EQ(fetch(), 1u) << "only what was missing";
    EXPECT_EQ(fetch(), 0u);
    Web::ReplaceNetwork(nullptr);
}
