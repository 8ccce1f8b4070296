#include "engine/device/Device.h"
#include "engine/device/Desktop.h"
#include "engine/device/Preferences.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Scratch.h"
#include <gtest/gtest.h>

TEST(Preferences, OutlastTheProgramFromTheMomentTheyAreSet) {
    const Scratch scratch;
    EXPECT_EQ(Preferences::GetInt("Log", -1), -1);
    Preferences::SetInt("Log", 0);
    Preferences::SetText("选择服务器", "一区 \"1\"");
    Preferences::SetText("gone", "");
    Preferences::Delete("gone");

    for (const bool restarted : {false, true}) {
        if (restarted) Preferences::Reload();
        EXPECT_TRUE(Preferences::Has("Log"));
        EXPECT_EQ(Preferences::GetInt("Log", -1), 0);
        EXPECT_EQ(Preferences::GetText("选择服务器"), "一区 \"1\"");
        EXPECT_EQ(Preferences::GetInt("选择服务器", 5), 5) << "it holds no number";
        EXPECT_FALSE(Preferences::Has("gone"));
    }

    const std::string id = Device::UniqueId();
    Preferences::DeleteAll();
    Preferences::Reload();
    EXPECT_FALSE(Preferences::Has("Log"));
    EXPECT_EQ(Device::UniqueId(), id) << "a guest's account hangs on it";
    EXPECT_EQ(Files::Read(scratch / "DeviceId"), id);
}

TEST(Device, ADamagedIdIsMadeAnewAndKeptAside) {
    const Quiet quiet;
    for (const std::string& broken :
         {std::string("0123456789abcdef/123456789abcdef"), std::string("0123"), std::string(32, '\0')}) {
        const Scratch scratch;
        Files::Write(scratch / "DeviceId", broken);
        const std::string id = Device::UniqueId();
        EXPECT_EQ(id.size(), 32u);
        EXPECT_NE(id, broken);
        EXPECT_EQ(Files::Read(scratch / "DeviceId"), id);
        EXPECT_EQ(Files::Read(scratch / "DeviceId.broken"), broken);
    }
}

TEST(Preferences, AnUnreadableFileIsKeptAside) {
    const Scratch scratch;
    const Quiet quiet;
    for (const char* broken : {"{\"PLAYER_NAME\": \"gu", "[1, 2]"}) {
        Files::Write(scratch / "Preferences.json", broken);
        Preferences::Reload();
        EXPECT_FALSE(Preferences::Has("PLAYER_NAME"));
        Preferences::SetInt("Log", 1);
        EXPECT_EQ(Files::Read(scratch / "Preferences.json.broken"), broken);
    }
    EXPECT_EQ(quiet.Lines().size(), 2u);
}

TEST(Preferences, WhatDoesNotReachTheFileIsNotSet) {
    const Scratch scratch;
    const std::string path = scratch / "Preferences.json";
    Preferences::SetInt("Log", 1);
    Files::Delete(path);
    Files::CreateFolder(path);
    for (int attempt = 0; attempt < 2; ++attempt) EXPECT_THROW(Preferences::SetInt("Log", 2), std::runtime_error);
    Files::Delete(path);
    Preferences::SetInt("Log", 2);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("Log"), 2);
}

TEST(Launch, OptionsComeFromTheCommandLineOrTheEnvironment) {
    const char* arguments[] = {"game", "--platform", "Android", "stray", "--quick", "--size=640x360", "--dark"};
    Launch::Read(std::size(arguments), arguments);
    ::setenv("GAME_HOME_PAGE", "x", 1);
    ::setenv("GAME_SIZE", "1x1", 1);
    const std::pair<const char*, std::optional<std::string>> cases[] = {
        {"platform", "Android"}, {"quick", ""}, {"size", "640x360"}, {"dark", ""}, {"home-page", "x"}, {"stray", {}}};
    for (const auto& [name, value] : cases) {
        EXPECT_EQ(Launch::Option(name), value) << name;
        Launch::SetOption(name, std::nullopt);
    }
}

TEST(Desktop, OpensNothingButWebAddresses) {
    std::vector<std::string> opened;
    Desktop::ReplaceBrowser([&](const std::string& address) { opened.push_back(address); });
    for (const char* address :
         {"file:///etc/passwd", "javascript:alert(1)", "", "http", "--help", "https://a b", "https://a\n"})
        EXPECT_THROW(Desktop::OpenAddress(address), std::runtime_error) << address;
    Desktop::OpenAddress("HTTPS://example.com/隐私?a=1&b=$(x)");
    EXPECT_EQ(opened, std::vector<std::string>{"HTTPS://example.com/隐私?a=1&b=$(x)"});
    Desktop::ReplaceBrowser({});
}
