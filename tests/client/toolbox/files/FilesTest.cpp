#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/toolbox/files/FileTool.h"
#include "client/toolbox/files/FileUtils.h"
#include "client/toolbox/files/PathUtils.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"

namespace {
using FileToolTest = ClientTest;
}

TEST_F(FileToolTest, CutsPaths) {
    struct Case {
        std::string path, name, upper, extension, without;
    };
    for (const Case& c : std::initializer_list<Case>{{"a/b.tar.gz", "b.tar.gz", "a", ".gz", "a/b.tar"},
                                                     {"a.b/c", "c", "a.b", "", "a.b/c"},
                                                     {"c", "c", "", "", "c"}}) {
        EXPECT_EQ(FileTool::GetFileNameByPath(c.path), c.name);
        EXPECT_EQ(FileTool::GetUpperPath(c.path), c.upper);
        EXPECT_EQ(FileTool::GetExpandName(c.path), c.extension);
        EXPECT_EQ(FileTool::RemoveExpandName(c.path), c.without);
    }
    EXPECT_EQ(PathUtils::GetFileName("a\\b\\c.txt"), "c.txt");
    EXPECT_EQ(PathTool::GetRelativelyPath("Data", "item", "txt"), "Data/item.txt");
    EXPECT_EQ(PathTool::GetDirectoryRelativePath("D:\\game", "D:\\game\\Data\\item.txt"), "/Data/item.txt");

    const std::string path = "a\\Assets\\b\\c.txt";
    EXPECT_EQ(PathUtils::CutPath(path, "Assets"), "b/c.txt");
    EXPECT_EQ(PathUtils::CutPath(path, "Assets", true, true), "Assets/b/c.txt");
    EXPECT_EQ(PathUtils::CutPath(path, "Assets", false), "a");
    EXPECT_EQ(PathUtils::CutPath(path, "Assets", false, true), "a/Assets");
    EXPECT_EQ(PathUtils::CutPath(path, "a", false), "");
    EXPECT_EQ(PathUtils::CutPath(path, "Ass"), "a/Assets/b/c.txt");
    EXPECT_EQ(PathUtils::CreatePlatformPath("/a//b/"), "a/b");
    EXPECT_EQ(PathUtils::GetSpecialPath("b.txt", SpecialPathType::Persistent), m_folder / "b.txt");
}

TEST_F(FileToolTest, WalksAndCopiesFolders) {
    const std::string from = m_folder / "from", to = m_folder / "to";
    for (const char* file : {"/z.txt", "/a/b.txt", "/a/c.md", "/a/README"}) Files::Write(from + file, "x");
    std::string walked;
    FileTool::RecursionFileExecute(from, "txt", [&](const std::string& file) { walked += file.substr(from.size()); });
    EXPECT_EQ(walked, "/z.txt/a/b.txt");
    EXPECT_EQ(FileTool::GetAllFileNamesByPath(from, std::vector<std::string>{}), std::vector{from + "/a/README"});
    EXPECT_EQ(PathUtils::GetDirectoryFileNames(from, {".txt"}, false), (std::vector<std::string>{"b", "z"}));

    FileTool::CopyDirectory(from, to);
    EXPECT_THROW(FileTool::CopyDirectory(from, to), std::exception);
    FileTool::SafeCopyDirectory(from, to);
    EXPECT_EQ(Files::ListAll(to).size(), 4u);
    FileTool::SafeDeleteDirectory(to);
    FileTool::DeleteDirectory(from);
    EXPECT_TRUE(Files::IsFolder(to) && Files::ListAll(to).empty() && Files::ListAll(from).empty());
}

TEST_F(FileToolTest, TellsEncodingsApart) {
    EXPECT_TRUE(FileTool::IsUTF8Bytes("plain 帮助"));
    EXPECT_FALSE(FileTool::IsUTF8Bytes("\x80"));
    EXPECT_FALSE(FileTool::IsUTF8Bytes("\xC3("));
    EXPECT_THROW(FileTool::IsUTF8Bytes("\xC3"), std::runtime_error);
    EXPECT_EQ(FileTool::GetEncodingType(std::string_view("\xFE\xFF\0A", 4)), TextEncoding::UTF16BE);
    EXPECT_EQ(FileTool::GetEncodingType(std::string_view("\xFF\xFE\x41\0", 4)), TextEncoding::UTF16LE);

    const std::string file = m_folder / "text";
    Files::Write(file, "A帮");
    FileTool::ConvertFileEncoding(file, "", TextEncoding::UTF16LE);
    EXPECT_EQ(Files::Read(file), std::string("A\0\x2E\x5E", 4));
}

TEST_F(FileToolTest, ReadsAndReplacesFiles) {
    const std::string file = m_folder / "below/notes.txt";
    EXPECT_EQ(FileUtils::LoadTextFileLineByPath(file), std::nullopt);
    EXPECT_TRUE(FileUtils::CreateTextFile(file, "old"));
    EXPECT_TRUE(FileUtils::CreateTextFile(file, "one\r\n\ntwo\n"));
    EXPECT_EQ(FileUtils::LoadTextFileLineByPath(file), (std::vector<std::string>{"one", "", "two"}));
    FileUtils::MoveFile(file, m_folder / "moved/notes.txt");
    EXPECT_EQ(FileUtils::LoadTextFileByPath(file), "");

    Files::Write(file, "a");
    EXPECT_EQ(FileUtils::GetFileMD5(file), "cc175b9c0f1b6a831c399e269772661") << "0c loses its zero";
    EXPECT_EQ(FileUtils::GetFileMD5(m_folder / "nothing"), "");
    const Quiet quiet;
    EXPECT_FALSE(FileUtils::CreateTextFile(file + "/below", "a file is no folder"));
    EXPECT_FALSE(FileUtils::CreateTextFile("", ""));
}

TEST_F(FileToolTest, LoadsOverSeveralFrames) {
    Files::Write(m_folder / "one", Bundle::Pack({{"a.txt", "a"}}));
    Web::ReplaceNetwork([](const WebAsk&) { return "page"; });
    const Quiet quiet;
    std::string told;
    const auto tell = [&](const LoadState& state, const std::shared_ptr<const Bundle>& bundle) {
        told += bundle ? bundle->Paths().front() : state.isDone ? "none" : "...";
    };
    ResourceIOTool::AssetsBundleLoadAsync(m_folder / "one", tell);
    Engine::Step(0.01f);
    ResourceIOTool::AssetsBundleLoadAsync(m_folder / "two", tell);
    Engine::Step(0.01f);
    EXPECT_EQ(told, "...a.txt...none");

    ResourceIOTool::WWWLoadAsync("http://here", [&](const LoadState& state, const std::shared_ptr<WebRequest>& page) {
        if (state.isDone) told = page->Body();
    });
    Engine::Step(0.01f);
    EXPECT_EQ(told, "page");
    Web::ReplaceNetwork(nullptr);
}
