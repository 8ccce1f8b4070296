#include "client/update/PreloadManager.h"
#include "client/assets/ScenodeManager.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
const std::string Columns = "key\tinstantiateNum\tdescription\tcreateInstanceActive\tResType\tUseLoad\n"
                            "default\t0\tnull\tFalse\tTextAsset\tTrue\n";

class PreloadManagerTest : public ClientTest {
protected:
    PreloadManagerTest() {
        PreloadManager::progressCallBack.Add([this](int done, int all) { m_told += Str(done, "/", all, " "); });
        PreloadManager::completedCallBack.Add([this] { m_told += "done "; });
    }
    std::string m_told;
};
}

TEST_F(PreloadManagerTest, LoadsOneAssetAFrame) {
    const Quiet quiet;
    const MemoryAssets assets{{"PreloadResourcesData.txt", Columns + "card\t2\t\t\tPrefab\t\nnote\t\t\t\t\t\n"
                                                                     "off\t\t\t\t\tFalse\ngone\t\t\t\t\t\n"},
                              {"card.yaml", "with: { LanguageComponent: }"},
                              {"note.txt", "hello"}};
    PreloadResourcesDataGenerate more;
    more.m_key = "note";
    more.m_ResType = ReloadResType::TextAsset;
    PreloadManager::StartLoad({more});
    EXPECT_EQ(m_told, "1/4 ");
    Engine::Step(0.1f);
    EXPECT_TRUE(ScenodeManager::IsExist("card"));
    Engine::Step(0.1f);
    Engine::Step(0.1f);
    EXPECT_EQ(m_told, "1/4 2/4 3/4 4/4 done ");
    EXPECT_EQ(quiet.Lines().size(), 1u) << "the missing one";
}

TEST_F(PreloadManagerTest, AnotherLoadJoinsOrBeginsAnew) {
    const MemoryAssets assets{
        {"PreloadResourcesData.txt", Columns + "a\t\t\t\t\t\nb\t\t\t\t\t\n"}, {"a.txt", "a"}, {"b.txt", "b"}};
    const Quiet quiet;
    PreloadManager::progressCallBack.Add([] { throw std::runtime_error("a listener's own trouble"); });
    bool again = true;
    PreloadManager::completedCallBack.Add([&] {
        if (std::exchange(again, false)) PreloadManager::StartLoad();
    });
    PreloadManager::StartLoad();
    PreloadManager::StartLoad();
    for (int frame = 0; frame < 6; ++frame) Engine::Step(0.1f);
    EXPECT_EQ(m_told, "1/2 2/4 3/4 4/4 done 1/2 2/2 done ");
}

TEST_F(PreloadManagerTest, NothingToLoadIsDoneAtOnce) {
    MemoryAssets assets{{"other.txt", ""}};
    EXPECT_THROW(PreloadManager::StartLoad(), std::runtime_error) << "there is no table";
    assets.Set({{"PreloadResourcesData.txt", Columns}});
    PreloadManager::StartLoad();
    EXPECT_EQ(m_told, "0/0 done ");
}
