#include "client/assets/Content.h"
#include "client/assets/ResourceManager.h"
#include "client/values/ZipUtils.h"
#include "engine/device/Web.h"
#include "engine/object/Value.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "spare/toolbox/bundles/HotUpdateManagerQz.h"
#include "spare/toolbox/bundles/PartPackageManager.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Png.h"
#include "tools/pack/Packer.h"

namespace {
/// A server whose files lie in memory.
class OtherUpdatesTest : public ClientTest {
protected:
    OtherUpdatesTest() {
        Launch::SetOption("package", m_folder / "package");
        Web::ReplaceNetwork([this](const WebAsk& ask) {
            const auto found = m_server.find(ask.address.substr(ask.address.rfind('/') + 1));
            if (found == m_server.end()) throw std::runtime_error("404");
            ++m_asked;
            return found->second;
        });
    }
    ~OtherUpdatesTest() override {
        Web::ReplaceNetwork(nullptr);
        Launch::SetOption("package", std::nullopt);
        Assets::SetSource(nullptr); // what was found in that package ends with it
    }

    void Pack(std::string_view folder, MemorySource::Files files) const {
        PackBundles(std::make_shared<MemorySource>(std::move(files)), m_folder / folder);
    }
    static void Steps() {
        for (int i = 0; i < 30; ++i) Engine::Step(0.01f);
    }
    template<class Test> static void StepUntil(Test test) {
        while (!test()) Engine::Step(0.01f);
    }
    static std::string VersionText(int number, std::initializer_list<std::pair<std::string, std::string>> files) {
        VersionClass version{.versionNum = number, .resDic = {}};
        for (const auto& [name, bytes] : files)
            version.resDic.emplace_back(name, ResQz{name, Hash128::Of(bytes).Text()});
        return WriteJson(ToValue(version));
    }

    void Publish(const std::string& versionText) {
        const std::string file = m_folder / "serverVersion.txt.draft";
        Files::Write(file, versionText);
        Sign(file);
        m_server["serverVersion.txt"] = versionText;
        m_server["serverVersion.txt.signature"] = *Files::Read(Publisher::SignatureOf(file));
    }

    std::map<std::string, std::string> m_server;
    int m_asked = 0;
    const Quiet m_quiet;
};
}

TEST_F(OtherUpdatesTest, VersionTextsListSingleFiles) {
    Files::Write(m_folder / "localVersion.txt", VersionText(1, {{"a", "old"}, {"b", "same"}}));
    m_server = {{"a", "new"}, {"b", "same"}};
    Publish(VersionText(2, {{"a", "new"}, {"b", "same"}, {"more/c d", "more"}}));
    HotUpdateManagerQz& update = Scenode::Create("update").Add<HotUpdateManagerQz>();
    const auto check = [&] {
        update.downLoadComplete = false;
        update.DownLoadVersionFile("http://here/serverVersion.txt");
        Steps();
        return update.downLoadComplete;
    };

    m_server["c%20d"] = "<html>";
    EXPECT_FALSE(check());
    EXPECT_FALSE(Files::Exists(m_folder / "c d"));
    EXPECT_FALSE(Files::Exists(m_folder / "a")) << "new and old files may not fit together";
    m_server["c%20d"] = "more";
    m_server["a"] = "it is here already";
    EXPECT_TRUE(check());
    EXPECT_EQ(Files::Read(m_folder / "c d"), "more");
    EXPECT_EQ(Files::Read(m_folder / "a"), "new");
    EXPECT_FALSE(Files::Exists(m_folder / "b")) << "it had not changed";
    EXPECT_EQ(Files::Read(m_folder / "localVersion.txt"), m_server["serverVersion.txt"]);

    Publish(VersionText(3, {{"a", "new"}}));
    EXPECT_TRUE(check()) << "a higher number and no other file";
    m_server["a"] = "a stranger's";
    m_server["serverVersion.txt"] = VersionText(4, {{"a", "a stranger's"}});
    EXPECT_FALSE(check());
    EXPECT_EQ(Files::Read(m_folder / "a"), "new");
    m_server["serverVersion.txt"] = "<html>";
    EXPECT_FALSE(check());
}

TEST_F(OtherUpdatesTest, ResourcesComeWithWhatTheirBundlesNeed) {
    Pack("", {{"windows/Bag.yaml", "with: { Image: { sprite: panel } }"},
              {"art/Kit.png", Png(8, 8)},
              {"art/Kit.sheet.json", R"({"sprites": {"panel": {"rect": [0, 0, 8, 8]}}})"}});
    Files::Write(m_folder / "package/BundleResList.txt", R"({"Bag": "bag"})");
    HotUpdateManagerQz& bundles = Scenode::Create("update").Add<HotUpdateManagerQz>();
    bundles.ParseResBundleFile();
    bundles.InitAb();
    EXPECT_EQ(bundles.GetRes<Template>("Bag")->Tree().Get<Image>()->Picture()->Name(), "panel");
    EXPECT_EQ(bundles.GetRes<Sprite>("Bag"), nullptr);
    EXPECT_THROW(bundles.GetRes<Template>("Kit"), std::runtime_error);
    EXPECT_FALSE(Assets::Has("Bag")) << "the game itself knows nothing of it";
    Files::Write(m_folder / "PackageAssets", BundleManifest().Pack());
    EXPECT_THROW(bundles.InitAb(), std::runtime_error) << "nobody has signed it";
}

TEST_F(OtherUpdatesTest, ThePartPackageIsFetchedOnce) {
    const MemorySource::Files content{{"Version.json", R"({"LargeVersion": 1, "SmallVerson": 0})"},
                                      {"Help.txt", "help"}};
    Pack("package/bundles", content);
    MemorySource::Files more = content;
    more["Story.txt"] = "story";
    Pack("server", more);
    for (const std::string& name : Files::List(m_folder / "server"))
        m_server[name] = Files::Read(m_folder / "server/" + name).value();
    ApplicationManager::Start(ApplicationSettings{.m_useAssetsBundle = true});

    const std::string story = std::exchange(m_server["story"], "<html>");
    const size_t lines = m_quiet.Lines().size();
    PartPackageManager::Init();
    StepUntil([&] { return m_quiet.Lines().size() > lines; }); // that it failed
    EXPECT_FALSE(PartPackageManager::CheckNeedDownLoadPartPackage());
    EXPECT_FALSE(Content::Newest()->IsFetched());
    m_server["story"] = story;
    int before = m_asked;
    for (int i = 0; i < 2; ++i) PartPackageManager::Init();
    StepUntil(PartPackageManager::CheckNeedDownLoadPartPackage);
    EXPECT_LE(m_asked, before + 1 + static_cast<int>(m_server.size())) << "once";
    EXPECT_TRUE(PartPackageManager::CheckNeedDownLoadPartPackage());
    EXPECT_EQ(ResourceManager::LoadText("story"), "story");
    EXPECT_EQ(ApplicationManager::Version(), "1.0.1.0") << "the package's own, for want of another";

    before = m_asked;
    PartPackageManager::Init();
    Steps();
    EXPECT_EQ(m_asked, before);
}

TEST(ZipUtilsTest, PacksBytesAndTexts) {
    const std::string text = "花开花落 " + std::string(10000, 'x');
    EXPECT_LT(ZipUtils::CompressBytes(text).size(), 100u);
    EXPECT_EQ(ZipUtils::DecompressBytes(ZipUtils::CompressBytes(text)), text);
    for (const std::string& one : {std::string(), std::string("a"), std::string("ab"), text})
        EXPECT_EQ(ZipUtils::DecompressString(ZipUtils::CompressString(one)), one);
    const std::string packed = ZipUtils::CompressBytes(text);
    for (const std::string& broken : {std::string("<html>"), packed.substr(0, packed.size() - 9)})
        EXPECT_THROW(ZipUtils::DecompressBytes(broken), std::runtime_error);
    EXPECT_THROW(ZipUtils::DecompressString("~~~~"), std::runtime_error);
}
