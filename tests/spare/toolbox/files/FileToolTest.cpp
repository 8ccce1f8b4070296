#include "spare/toolbox/files/FileTool.h"
#include "engine/device/Files.h"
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
}

TEST_F(FileToolTest, WalksAndCopiesFolders) {
    const std::string from = m_folder / "from", to = m_folder / "to";
    for (const char* file : {"/z.txt", "/a/b.txt", "/a/c.md", "/a/README"}) Files::Write(from + file, "x");
    std::string walked;
    FileTool::RecursionFileExecute(from, "txt", [&](const std::string& file) { walked += file.substr(from.size()); });
    EXPECT_EQ(walked, "/z.txt/a/b.txt");
    EXPECT_EQ(FileTool::GetAllFileNamesByPath(from, std::vector<std::string>{}), std::vector{from + "/a/README"});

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
