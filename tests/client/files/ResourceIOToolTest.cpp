/*
 * Checks how paths are joined and cut, then loads a bundle and a web page whose callbacks report
 * progress and outcome while Engine::Step runs the frames.
 */
#include "client/files/ResourceIOTool.h"
#include "client/files/PathTool.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"

namespace {
using ResourceIOToolTest = ClientTest;
}

TEST_F(ResourceIOToolTest, PathsBeginInOneOfTheGamesFolders) {
    EXPECT_EQ(PathTool::GetRelativelyPath("Data", "item", "txt"), "Data/item.txt");
    // Backslashes become slashes, and the slash after the removed folder stays.
    EXPECT_EQ(PathTool::GetDirectoryRelativePath("D:\\game", "D:\\game\\Data\\item.txt"), "/Data/item.txt");
}

TEST_F(ResourceIOToolTest, LoadsOverSeveralFrames) {
    Files::Write(m_folder / "one", Bundle::Pack({{"a.txt", "a"}}));
    Web::ReplaceNetwork([](const WebAsk&) { return "page"; });
    const Quiet quiet;
    std::string told;
    const auto tell = [&](const LoadState& state, const std::shared_ptr<const Bundle>& bundle) {
        // Three cases: a bundle has arrived, loading ended without one, or loading still goes on.
        told += bundle ? bundle->Paths().front() : state.isDone ? "none" : "...";
    };
    ResourceIOTool::AssetsBundleLoadAsync(m_folder / "one", tell);
    Engine::Step(0.01f);
    ResourceIOTool::AssetsBundleLoadAsync(m_folder / "two", tell);
    Engine::Step(0.01f);
    // Both loads report progress before their outcome. Nothing was written to two, so it ends with
    // none.
    EXPECT_EQ(told, "...a.txt...none");

    const auto read = [&](const LoadState& state, const std::shared_ptr<WebRequest>& page) {
        if (state.isDone) told = page->Body();
    };
    ResourceIOTool::WWWLoadAsync("http://here", 4, read);
    Engine::Step(0.01f);
    EXPECT_EQ(told, "page");
    Web::ReplaceNetwork(nullptr);
}
