#include "client/toolbox/files/PersistentFileManager.h"
#include "engine/device/Files.h"
#include "tests/client/ClientTest.h"

using PersistentFileManagerTest = ClientTest;

TEST_F(PersistentFileManagerTest, NamedTextsAreListed) {
    EXPECT_TRUE(PersistentFileManager::GetFileList().empty());
    EXPECT_TRUE(Files::IsFolder(m_folder / "PersistentFile"));
    PersistentFileManager::SaveData("log.1", "text");
    EXPECT_EQ(PersistentFileManager::GetFileList(), std::vector<std::string>{"log.1"});
    EXPECT_EQ(PersistentFileManager::GetData("log.1"), "text");
    EXPECT_EQ(PersistentFileManager::GetData("log.2"), "");
}
