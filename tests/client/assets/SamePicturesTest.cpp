#include "client/assets/ScenodeManager.h"
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Folders.h"
#include "engine/render/Display.h"
#include "engine/render/Window.h"
#include "engine/ui/Canvas.h"
#include "tests/client/ClientTest.h"
#include "tools/pack/Packer.h"

namespace {
constexpr std::string_view Sample = R"(
fill: true
veil_img: { sprite: main_far, fill: true }
gold_btn: { sprite: button_gold, size: [600, 300], at: [-300, 0] }
head_img: { sprite: hero_01_part_cape, size: [500, 500], at: [400, 0] }
)";

class SamePicturesTest : public ClientTest {
protected:
    static void SetUpTestSuite() { Window::Open("test", 480, 270); }
    static void TearDownTestSuite() { Window::Close(); }

    /// What templates from all over the content look like, by their names. All of them would take minutes.
    static std::map<std::string, std::vector<uint8_t>> Shoot(bool fromBundles) {
        ApplicationManager::Start(ApplicationSettings{.m_useAssetsBundle = fromBundles});
        Canvas& canvas = Canvas::Create("canvas");
        std::vector<std::string> templates = Assets::Names().Files();
        std::erase_if(templates, [](const std::string& file) { return AssetPath(file).extension != ".yaml"; });
        std::map<std::string, std::vector<uint8_t>> pictures;
        for (size_t i = 0; i < templates.size(); i += templates.size() / 16 + 1) {
            const std::string name(AssetPath(templates[i]).name);
            const Ref<Scenode> node = ScenodeManager::CreateScenode(name, canvas.Node());
            Engine::Step(0.02f);
            pictures[name] = Display::Shoot().pixels;
            ScenodeManager::DestroyScenode(node);
        }
        Engine::Reset();
        return pictures;
    }
};
}

TEST_F(SamePicturesTest, FromLooseFilesAndFromBundles) {
    Files::Write(m_folder / "content/Sample.yaml", Sample);
    const std::string package = Folders::Package();
    const auto content = std::make_shared<FolderSource>(
        std::vector{m_folder / "content", package + "/content", package + "/build/content"});
    std::vector<std::string> problems; // the build's own list of names knows no sample
    Files::Write(m_folder / "content/ResourcesManifest.txt", NameTable::Scan(*content, problems).Write());
    PackBundles(content, m_folder / "package/bundles");

    Assets::SetSource(content);
    const auto loose = Shoot(false);
    Assets::SetSource(nullptr);
    Launch::SetOption("package", m_folder / "package");
    const auto bundled = Shoot(true);
    Launch::SetOption("package", std::nullopt);

    ASSERT_TRUE(loose.contains("Sample"));
    ASSERT_EQ(loose.size(), bundled.size());
    for (const auto& [name, picture] : loose) EXPECT_TRUE(picture == bundled.at(name)) << name;
}
