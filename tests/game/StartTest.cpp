#include "client/audio/AudioPlayManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "engine/device/Files.h"
#include "engine/panels/Panels.h"
#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/engine/Wait.h"
#include <regex>

namespace {
/// The game as it is sent out, from its first frame.
class StartTest : public ClientTest {
protected:
    static std::string StateAfter(float seconds) {
        Wait(seconds);
        return ApplicationManager::Instance().currentStatus;
    }
    static Scenode& LoginScreen(std::string_view path) {
        return UIManager::GetUI("MainLoginWindow")->m_uiRoot->Get(path);
    }

    const ContentAssets m_assets;
};
}

TEST_F(StartTest, ShowsItsNameThenTheLoginScreenAndRemembersTheVolume) {
    ApplicationManager::Start();
    EXPECT_EQ(StateAfter(1), "LogoStatus");
    EXPECT_EQ(StateAfter(3), "DemoStatus");
    EXPECT_FALSE(UIManager::GetUI("LogoWindow"));
    EXPECT_EQ(LoginScreen("title_txt").Get<Text>()->GetText(), LanguageManage::GetLang(10037));

    const Ref<AudioAsset> music = AudioPlayManager::a2DPlayer().GetMusic(0);
    ASSERT_TRUE(music);
    EXPECT_TRUE(music->IsPlay());
    LoginScreen("music_panel/music_slider").Get<Slider>()->SetValue(0.25f);
    StateAfter(1);
    EXPECT_FLOAT_EQ(music->Volume(), 0.25f);

    Engine::Reset();
    ApplicationManager::Start();
    StateAfter(4);
    EXPECT_EQ(LoginScreen("music_panel/music_slider").Get<Slider>()->Value(), 0.25f);
    EXPECT_FLOAT_EQ(AudioPlayManager::a2DPlayer().GetMusic(0)->Volume(), 0.25f);
}

TEST_F(StartTest, OnlyDevelopersSeeTheirTools) {
    for (const AppMode mode : {AppMode::Release, AppMode::QA, AppMode::Developing}) {
        Engine::Reset();
        ApplicationSettings settings = ApplicationManager::ReadSettings();
        settings.m_AppMode = mode;
        ApplicationManager::Start(settings);
        StateAfter(1);
        EXPECT_EQ(Panels::AreShown(), mode != AppMode::Release) << EnumName(mode);
        EXPECT_EQ(static_cast<bool>(UIManager::GetUI("SampleMenuWindow")), mode != AppMode::Release) << EnumName(mode);
    }
}

TEST(LaunchOptionsTest, WhateverTheGameReadsCanBeSaidToIt) {
    const std::string known = Files::Read("game/Main.cpp").value();
    const std::regex use(R"re(Launch::Option\("(\w+)"\))re");
    int count = 0;
    for (const std::string wing : {"engine/", "client/", "game/"})
        for (const std::string& file : Files::ListAll(wing)) {
            const std::string source = Files::Read(wing + file).value();
            for (std::sregex_iterator found(source.begin(), source.end(), use), end; found != end; ++found, ++count)
                EXPECT_NE(known.find(Str("{\"", found->str(1), "\", ")), known.npos) << found->str() << " in " << file;
        }
    EXPECT_GT(count, 0);
}
