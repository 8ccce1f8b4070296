#include "engine/device/Device.h"
#include "spare/toolbox/bundles/AssetLoadRequest.h"
#include "spare/toolbox/bundles/ResourceLoader.h"
#include "spare/toolbox/files/ToolZip.h"
#include "tests/client/ClientTest.h"
#include <zip.h>

namespace {
using BundleState = BundleObject::BundleState;

/// Bundles of one text each: "a" and "b" need "common", and "x" and "y" need each other.
class BundleModuleTest : public ClientTest {
protected:
    BundleModuleTest() : m_platform(std::exchange(Device::Facts().platform, "Android")) {
        FrameworkSetting::AssetLoadType() = EAssetLoadType::Runtime;
        const AssetFolder folder = DefineFullPath::Persistent();
        BundleManifest manifest;
        LSerializeBundleMap map;
        for (const std::string name : {"a", "b", "common", "x", "y"}) {
            Files::Write(AssetFolder::Join(folder.Bundle(), name + ".b"), Bundle::Pack({{name + ".txt", name}}));
            manifest.bundles[name + ".b"];
            map.mMaps.push_back({name, name + ".b"});
        }
        map.mMaps.push_back({"a", "b.b"});
        map.mMaps.push_back({"missing", "missing.b"});
        manifest.bundles["a.b"].dependencies = manifest.bundles["b.b"].dependencies = {"common.b"};
        manifest.bundles["x.b"].dependencies = {"y.b"};
        manifest.bundles["y.b"].dependencies = {"x.b"};
        Files::Write(AssetFolder::Join(folder.Bundle(), "bundle.b"), manifest.Pack());
        LSerialize::Save(map, folder.BundleMapFilePath(), true);

        ModuleResource& module = ModuleResource::instance();
        module.StartRoutine(module.AssetsPrepare());
        Steps();
    }
    ~BundleModuleTest() override { Device::Facts().platform = m_platform; }

    static void Steps() {
        for (int i = 0; i < 5; ++i) Engine::Step(0.01f);
    }
    static std::string TextOf(AssetLoadRequest& request) {
        for (int i = 0; i < 10 && request.keepWaiting(); ++i) Engine::Step(0.01f);
        const std::shared_ptr<TextAsset> text = request.LoadAsset<TextAsset>();
        return text ? text->text : "";
    }
    static std::string Refs(const std::string& name) {
        return ModuleResource::instance().GetBundleObject(name)->GetRefInfo();
    }

    const std::string m_platform;
    const Quiet m_quiet;
};
}

TEST_F(BundleModuleTest, KeepsABundleWhileACallerOrAnotherBundleNeedsIt) {
    ModuleResource& module = ModuleResource::instance();
    const auto a = ModuleResource::LoadAssetAsync("a", true), b = ModuleResource::LoadAssetAsync("b", true);
    EXPECT_TRUE(a->keepWaiting());
    EXPECT_EQ(a->LoadAsset<TextAsset>(), nullptr) << "not there yet";
    EXPECT_EQ(TextOf(*a), "a");
    EXPECT_EQ(TextOf(*b), "b");
    EXPECT_EQ(ModuleResource::LoadAssetAsync("a", false)->Code, RequestState::OK) << "loaded already";
    EXPECT_EQ(Refs("common.b"), "[D = 000] [Din = 002]  common.b");

    module.ReleaseAsset("a");
    EXPECT_EQ(TextOf(*a), "") << "the bundle is gone";
    EXPECT_EQ(Refs("common.b"), "[D = 000] [Din = 001]  common.b");
    ModuleResource::LoadAssetAsync("common", true);
    module.ReleaseAsset("b");
    EXPECT_EQ(Refs("common.b"), "[D = 001] [Din = 000]  common.b");
    EXPECT_EQ(module.GetBundleObject("common.b")->state, BundleState::Done);
    const size_t before = m_quiet.Lines().size();
    module.ReleaseAsset("common");
    module.ReleaseAsset("common");
    EXPECT_EQ(m_quiet.Lines().size(), before);
}

TEST_F(BundleModuleTest, AFileThatComesTooLateHelpsNobody) {
    const auto a = ModuleResource::LoadAssetAsync("a", true);
    a->keepWaiting();
    Engine::Step(0.01f);
    a->keepWaiting(); // what it needs is there, its own file is on the way
    ModuleResource::instance().ReleaseAsset("a");
    const auto x = ModuleResource::LoadAssetAsync("x", true);
    EXPECT_EQ(TextOf(*x), "x") << "though its bundles need each other";
    EXPECT_FALSE(a->keepWaiting());
    EXPECT_EQ(a->Code, RequestState::IOError);
    EXPECT_EQ(TextOf(*a), "");
}

TEST_F(BundleModuleTest, SaysWhatIsMissing) {
    EXPECT_EQ(ModuleResource::LoadAssetAsync("nobody", true)->Code, RequestState::IOError);
    const auto missing = ModuleResource::LoadAssetAsync("missing", true);
    EXPECT_EQ(TextOf(*missing), "");
    EXPECT_EQ(missing->Code, RequestState::OK);
}

TEST_F(BundleModuleTest, ALoaderGivesBackWhatItHoldsWithItsObject) {
    ResourceLoader& loader = Scenode::Create("loader").Add<ResourceLoader>();
    loader.SetParseAssetPath([](int id) { return std::string(id == 1 ? "a" : "b"); });
    loader.LoadAsset(1);
    EXPECT_EQ(TextOf(*loader.LoadAsset("a")), "a");
    loader.LoadAsset(2);
    EXPECT_EQ(Refs("a.b"), "[D = 001] [Din = 000]  a.b");
    const std::shared_ptr<BundleObject> common = ModuleResource::instance().GetBundleObject("common.b");
    loader.Node().Destroy();
    Steps();
    EXPECT_EQ(common->state, BundleState::None);
}

TEST_F(BundleModuleTest, ZipsFolders) {
    for (const char* file : {"a.txt", "deep/里.txt", "a.meta"}) Files::Write(m_folder / "from/" + file, file);
    ToolZip::Compress(m_folder / "from/", m_folder / "all.zip");
    EXPECT_THROW(ToolZip::Compress(m_folder / "form", m_folder / "all.zip"), std::runtime_error);
    float progress = 0;
    ToolZip::OnDecompress() = [&](float part) { progress = part; };
    const auto unpack = [&](const std::string& archive) {
        ModuleResource::instance().StartRoutine(ToolZip::Decompress(m_folder / archive, m_folder / "to"));
    };
    unpack("all.zip");
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(Files::ListAll(m_folder / "to"), (std::vector<std::string>{"a.txt", "deep/里.txt"}));
    EXPECT_EQ(Files::Read(m_folder / "to/deep/里.txt"), "deep/里.txt");

    zip_t* const evil = zip_open((m_folder / "evil.zip").c_str(), ZIP_CREATE, nullptr);
    zip_dir_add(evil, "empty", 0);
    zip_file_add(evil, "../out.txt", zip_source_buffer(evil, "x", 1, 0), 0);
    zip_close(evil);
    const size_t before = m_quiet.Lines().size();
    unpack("evil.zip");
    EXPECT_TRUE(Files::IsFolder(m_folder / "to/empty"));
    EXPECT_FALSE(Files::Exists(m_folder / "out.txt"));
    EXPECT_EQ(m_quiet.Lines().size(), before + 1);
}
