#include "game/login/MainLoginWindow.h"
#include "client/app/ApplicationManager.h"
#include "client/audio/AudioPlayManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/platform/phone/SDKManagerQZ.h"
#include "client/scripts/LuaEntry.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/texts/LanguageManage.h"
#include "client/time/DelayManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/components/GetMobileType.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "game/accounts/PrivacyWindow.h"
#include "game/guide/GuideManager.h"
#include "game/login/LoginEvents.h"
#include "game/login/MainControl.h"
#include "game/login/servers/GameServers.h"
#include "game/main/Main01Window.h"
#include "game/main/main02Window.h"
#include "game/notices/AnnouncementWindow.h"
#include "message/proto/player_message_desc.pb.h"
#include <random>

using namespace proto;

COMPONENT(MainLoginWindow)

namespace {
constexpr int StartText = 10008, WaitingText = 77012;

// The window also opens without the client, to look at it.
bool UsesSdk() { return ApplicationManager::Exists() && ApplicationManager::Instance().settings.useSDK; }
bool IsForDevelopers() { return ApplicationManager::Exists() && ApplicationManager::Mode() != AppMode::Release; }

void Bury(std::string_view mark, const char* attribute, const char* value) {
    BuryManager::Send("game_event", mark, {{attribute, value}});
}

/// A server's description is its name, a colon, and what people say of it.
std::pair<std::string, std::string> NameAndLine(const std::string& description) {
    constexpr std::string_view Colon = "：";
    const size_t at = description.find(Colon);
    if (at == description.npos) return {description, ""};
    return {description.substr(0, at), description.substr(at + Colon.size())};
}

/// A number that nobody can guess.
std::string CreateGUID() {
    std::random_device chance;
    return Str(static_cast<int64_t>(uint64_t{chance()} << 32 | chance()));
}

void StartGame() {
    if (const auto window = UIManager::GetUI<MainLoginWindow>()) window->GameStart();
}
void ShowWaiting(bool isWaiting) {
    if (const auto window = UIManager::GetUI<MainLoginWindow>()) window->ShowWaiting(isWaiting);
}
const ScriptFunctions s_functions{
    "MainLoginWindow", {{"IpPort", GameServers::Address}, {"GameStart", StartGame}, {"ShowWaiting", ShowWaiting}}};

/// The phone answers to an object of that name.
void StartPlatformLogin() {
    constexpr const char* Phone = "MainControl";
    if (!Scenode::FindActive(Phone)) Scenode::Create(Phone).Add<MainControl>();
    SDKManagerQZ::OnSDKLogin();
}
}

void MainLoginWindow::OnInit() {
    FadingWindow::OnInit();
    WireMusic();
    Get<Button>("start_btn").AddListenerOne([this] { LoginRun(); });
    Get<Button>("account_btn").AddListenerOne(SDKManagerQZ::OpenPerson);
    Get<Button>("annoucement_btn").AddListenerOne([] { AnnouncementWindow::OpenWindow(); });
    Get<Dropdown>("Server_dlist").Changed.Add([this](int index) {
        GameServers::ChooseForDevelopers(index);
        ShowServer();
    });
    SetActive("account_btn", UsesSdk());
    SetActive("Server_dlist", IsForDevelopers());
    SetActive("server_img", !IsForDevelopers());

    NetEventCenter::AddListener(MessageId<GCSceneInfoBuf>(), {*this, &MainLoginWindow::GcSceneInfoRun});
    NetEventCenter::AddListener(MessageId<GCEnterSceneBuf>(), {*this, &MainLoginWindow::GcEnterSceneRun});
    if (UsesSdk()) StartPlatformLogin();
    ShowNotices();
    PrivacyWindow::OpenOnFirstStart();
    // The notices come with the token.
    EventFactoryClass::AddListener(OP_SDK_LOGIN_TOKEN_BACK, {*this, &MainLoginWindow::ShowNotices});
}

void MainLoginWindow::ShowNotices() {
    const bool hasNotices = !ApplicationManager::NoticeList().empty();
    SetActive("annoucement_btn", hasNotices);
    const bool isPlaying = windowStatus == WindowStatus::Close; // and has taken another account on the phone
    if (hasNotices && !isPlaying) AnnouncementWindow::OpenWindow();
}

void MainLoginWindow::WireMusic() {
    Get<Slider>("music_slider").Changed.Add([](float volume) {
        if (volume == AudioPlayManager::MusicVolume()) return; // it only shows what is set
        AudioPlayManager::SetMusicVolume(volume);
        // Saved when the slider rests, not at every step of it.
        constexpr const char* SaveTag = "SaveVolume";
        DelayManager::Cancel(SaveTag);
        DelayManager::Call(SaveTag, Seconds(0.3f), AudioPlayManager::SaveVolume);
    });
}

void MainLoginWindow::OnOpen() {
    UIManagerExpand::OnOpenAction(*this);
    ShowWaiting(false);
    Get<Slider>("music_slider").SetValue(AudioPlayManager::MusicVolume());
    if (IsForDevelopers()) {
        std::vector<std::string> names;
        for (const SelectNetworkData& server : GameServers::ForDevelopers())
            names.push_back(NameAndLine(server.m_description).first);
        const int choice = GameServers::DeveloperChoice();
        Get<Dropdown>("Server_dlist").SetOptions(std::move(names));
        Get<Dropdown>("Server_dlist").SetValue(choice);
        GameServers::ChooseForDevelopers(choice);
    }
    if (!GameServers::Chosen().m_key.empty()) ShowServer();
}

void MainLoginWindow::ShowServer() {
    const auto [name, line] = NameAndLine(GameServers::Chosen().m_description);
    SetText("name_txt", name);
    SetText("line_txt", line);
}

void MainLoginWindow::ShowWaiting(bool isWaiting) {
    Get<Button>("start_btn").SetInteractable(!isWaiting);
    SetText("start_txt", LanguageManage::GetLang(isWaiting ? WaitingText : StartText));
    if (isWaiting || !UsesSdk() || m_logins < 2) return;
    m_logins = 0;
    StartPlatformLogin();
}

void MainLoginWindow::LoginRun() {
    Bury("game_login_landing", "action", "click");
    if (UsesSdk() && ApplicationManager::Token().empty())
        StartPlatformLogin();
    else
        LuaEntry::CallLuaFuntion("OnGameStart", "");
}

void MainLoginWindow::GameStart() {
    if (m_login.IsDone()) m_login = StartRoutine(Login());
}

Routine MainLoginWindow::Login() {
    const std::function<bool()> isConnected = NetworkManager::IsConnect;
    co_await Until(isConnected);
    CGPlayerCookieLoginBuf login;
    login.set_timestamp(1);
    login.set_tokenvalue(UsesSdk() ? ApplicationManager::Token() : GetBIOSSerialNumber());
    (*login.mutable_terminalinfos())["auth"] = UsesSdk() ? "user" : "guest";
    if (!UsesSdk()) ApplicationManager::AgeToken() = login.tokenvalue(); // guests are known by nothing else
    ++m_logins;
    NetworkManager::Send(login);
}

std::string MainLoginWindow::GetBIOSSerialNumber() const {
    if (HaveObject("guest_inputf")) return Get<InputField>("guest_inputf").GetText();
    std::string guest = Preferences::GetText(GuestNumber);
    if (guest.empty()) Preferences::SetText(GuestNumber, guest = CreateGUID());
    return guest;
}

/// `LoginMessages` sends this as well, whatever window is open: while this window exists, servers get it twice.
void MainLoginWindow::GcSceneInfoRun() {
    Log::Warning("游客登陆成功,正在进入场景");
    CGEnterSceneBuf enter;
    enter.set_timestamp(1);
    NetworkManager::Send(enter);
}

void MainLoginWindow::GcEnterSceneRun() {
    m_logins = 0;
    if (windowStatus == WindowStatus::Close) return; // he was inside, and is let in anew
    Bury("game_login_loading", "action", "begin");
    Bury("game_login_landing", "status", "success");
    if (!UIManager::GetUI<Main01Window>() && !UIManager::GetUI<main02Window>()) {
        const GetMobileType& screen = GetMobileType::Instance();
        UIManager::GetCamera("perspectiveUI")
            .Node()
            .SetLocalPosition({static_cast<float>(screen.GetOffsetX()), 0, static_cast<float>(screen.GetOffsetZ())});
        UIWIndowBaseExpand::Close();
        UIManager::CloseGameUI<MainLoginWindow>();
    }
    GuideManager::Instance().Enter();
    Bury("game_login_loading", "action", "end");
    Log::Warning("场景进入成功");
}
