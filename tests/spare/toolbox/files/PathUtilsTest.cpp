#include "spare/toolbox/files/PathUtils.h"
#include "engine/device/Files.h"
#include "spare/toolbox/files/FileUtils.h"
#include "spare/toolbox/files/ToolFile.h"
#include "tests/client/ClientTest.h"

namespace {
using PathUtilsTest = ClientTest;
}

TEST_F(PathUtilsTest, CutsPaths) {
    EXPECT_EQ(PathUtils::GetFileName("a\\b\\c.txt"), "c.txt");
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

TEST_F(PathUtilsTest, ListsFoldersWithoutEndings) {
    for (const char* file : {"z.txt", "a/b.txt", "a/c.md"}) Files::Write(m_folder / file, "x");
    EXPECT_EQ(PathUtils::GetDirectoryFileNames(m_folder / "", {".txt"}, false), (std::vector<std::string>{"b", "z"}));
}

TEST_F(PathUtilsTest, WhatGoesToWhereItIsStays) {
    const std::string file = m_folder / "a/b.txt";
    Files::Write(file, "x");
    FileUtils::MoveFile(file, m_folder / "a/../a/b.txt", true);
    ToolFile::CopyAllFiles(m_folder / "a", m_folder / "", true);
    EXPECT_EQ(Files::Read(file), "x");
}

TEST_F(PathUtilsTest, ReadsAndReplacesFiles) {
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
