#include "engine/device/Desktop.h"
#include "engine/device/Files.h"
#include "spare/toolbox/files/DirectoryPlus.h"
#include "spare/toolbox/files/IniConfigTool.h"
#include "spare/toolbox/files/SaveRecordManager.h"
#include "tests/client/ClientTest.h"

namespace {
using StoredFilesTest = ClientTest;

struct Replay {
    std::string hero;
    std::vector<int> turns;
    bool operator==(const Replay&) const = default;
};
DESCRIBE(Replay, hero, turns)
}

TEST_F(StoredFilesTest, SaveRecordsSurviveARestart) {
    const Quiet quiet;
    const Replay replay{"12", {3, 1}};
    for (const auto form : {SaveRecordManager::Form::Json, SaveRecordManager::Form::Yaml}) {
        SaveRecordManager().SetRecordConverter(form).SetCustomDirectory("replays").SaveRecord("last", "a", replay);
        SaveRecordManager again;
        again.SetRecordConverter(form).SetCustomDirectory("replays");
        EXPECT_EQ(again.GetRecord("last", "a", Replay()), replay);
        EXPECT_EQ(again.GetRecord("last", "b", 5), 5);
        EXPECT_TRUE(quiet.Lines().empty());
    }
    EXPECT_EQ(Files::List(m_folder / "Record/replays"), (std::vector<std::string>{"last.json", "last.yaml"}));
    SaveRecordManager::Standard().DeleteAllRecord();
    EXPECT_FALSE(Files::Exists(m_folder / "Record"));
}

TEST_F(StoredFilesTest, IniFilesKeepWhatTheyDoNotKnow) {
    const Quiet quiet;
    Files::Write(m_folder / "a.ini", "# one\r\n\r\nport=80=81\r\nname=x\r\nname=y\r\nstray\r\non=True\r\n");
    const IniConfigTool ini(m_folder / "a.ini");
    EXPECT_EQ(quiet.Lines().size(), 1u) << "the second name";
    EXPECT_EQ(ini.GetInt("port", 1), 80);
    EXPECT_EQ(ini.GetBool("on", false), true);
    EXPECT_EQ(ini.Get("#0"), "# one");
    EXPECT_EQ(ini.Get("#1"), "");
    EXPECT_EQ(ini.Get("#2"), "stray");
    EXPECT_EQ(ini.GetInt("name", 5), 5);
    EXPECT_EQ(quiet.Lines().size(), 2u);
    EXPECT_EQ(ini.GetInt("gone", 5), 5);
    EXPECT_TRUE(IniConfigTool(m_folder / "b.ini").configData.empty());
}

TEST_F(StoredFilesTest, FindsFilesByKindAndFolder) {
    const std::string root = m_folder / "tree";
    DirectoryPlus::AddDirectory(root, {"a", "Resources"});
    Files::Write(root + "/icon.big.png", "");
    Files::Write(root + "/a/Resources/b/icon.png", "");
    Files::Write(root + "/a/readme.txt", "");
    EXPECT_EQ(DirectoryPlus::GetTypes(DirectoryType::All, "png", root).size(), 2u);
    EXPECT_EQ(DirectoryPlus::GetTypes(root, "png")[1].name, "icon.big");
    const std::vector<FileData> found = DirectoryPlus::GetTypes(DirectoryType::Resources, "png", root);
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0].path, root + "/a/Resources/b/icon.png");
    EXPECT_TRUE(DirectoryPlus::GetTypes(root + "/none", "png").empty());

    std::string shown;
    Desktop::ReplaceBrowser([&](const std::string& address) { shown = address; });
    DirectoryPlus::OpenFolder(root + "/new");
    Desktop::ReplaceBrowser({});
    EXPECT_EQ(shown, "file://" + root + "/new");
    EXPECT_TRUE(Files::IsFolder(root + "/new"));
}
