#include "client/app/ApplicationManager.h"
#include "client/app/RunLog.h"
#include "client/assets/ResourceManager.h"
#include "client/remote/ServerConsoleControllerStarter.h"
#include "client/remote/services/AppInfoCollecter.h"
#include "client/scripts/LuaEntry.h"
#include "client/ui/UIManager.h"
#include "client/values/Fill.h"
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Heap.h"
#include "engine/device/Launch.h"
#include "engine/device/Preferences.h"
#include "engine/device/Terminal.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/render/Display.h"
#include "engine/render/Window.h"
#include "engine/render/null/NullRenderer.h"
#include "engine/scene/Template.h"
#include "engine/sound/AudioDevice.h"
#include "engine/ui/Canvas.h"
#include "game/accounts/PrivacyWindow.h"
#include "game/login/MainLoginWindow.h"
#include "game/login/servers/PracticeServer.h"
#include "game/main/InterfaceJump.h"
#include <SDL_hints.h>
#include <SDL_timer.h>
#include <unistd.h>

namespace {
constexpr const char* Title = "月海燈語";
constexpr float FrameTime = 1 / 60.0f, HiddenFrameTime = 0.1f; // for the network, while the window is hidden

constexpr struct {
    std::string_view name, value, says;
} Options[] = {
    {"help", "", "says this"},
    {"size", "WIDTHxHEIGHT", "of the window; 1280x720 when not said"},
    {"servers", "ADDRESS", "of a list of servers; without one the game starts its own to practise with"},
    {"country", "CODE", "where the device is, instead of asking services on the internet"},
    {"mode", "MODE", "Release, QA or Developing, which has sample windows at its left edge"},
    {"panel", "TITLE", "of a developers' panel that is open from the start, in those two modes"},
    {"console", "KEY:PASSWORD", "lets in who knows both; safer as GAME_CONSOLE in the environment"},
    {"console-at", "ADDRESS:PORT", "where developers' tools find the game, instead of port 9123 everywhere"},
    {"language", "LANGUAGE", "as if the device spoke it: English, ChineseTraditional"},
    {"platform", "PLATFORM", "as if the device were one: Android"},
    {"phone", "FOLDER", "whose files answer for that phone's stores, logins and properties"},
    {"accounts", "ADDRESS:PORT", "of the account server"},
    {"auth", "ADDRESS", "that knows the players of the phone's platform"},
    {"network", "KIND", "as if the device were connected so"},
    {"open", "NAME", "of a template to look at: a window opens as for a guest who has played for a while"},
    {"shot", "FILE.png", "writes a picture and ends; needs no screen"},
    {"frames", "COUNT", "that pass before the shot; 15 when not said"},
    {"every", "COUNT", "frames another shot on the way: FILE.png.0012.png"},
    {"renderer", "null", "draws nothing"},
    {"assets", "FOLDER:FOLDER", "where the content lies"},
    {"bundles", "", "plays from packed content"},
    {"updates", "FOLDER", "of bundles that the server to practise with has for the game"},
    {"package", "FOLDER", "what came with the game"},
    {"persistent", "FOLDER", "where the game keeps what it remembers"},
    {"temporary", "FOLDER", "where it keeps what may be gone at the next start"},
};

void Help() {
    for (const auto& [name, value, says] : Options)
        std::printf("  --%-28s%s\n", Str(name, " ", value).c_str(), std::string(says).c_str());
}

/// Whether all given options exist.
bool Understands(const std::vector<std::string>& given) {
    for (const std::string& name : given) {
        if (std::ranges::any_of(Options, [&](const auto& option) { return option.name == name; })) continue;
        std::fprintf(stderr, "\"%s\" is no option; --help lists them.\n", name.c_str());
        return false;
    }
    return true;
}

void OpenWindow(const std::string& size) {
    int width = 0, height = 0;
    if (std::sscanf(size.c_str(), "%dx%d", &width, &height) != 2 || width < 1 || height < 1)
        throw std::runtime_error("--size is written like 1280x720");
    if (Launch::Option("renderer") == "null") {
        Display::Use(std::make_unique<NullRenderer>());
        Camera::SetScreenSize({static_cast<float>(width), static_cast<float>(height)});
    } else {
        Window::Open(Title, width, height);
    }
}

/// Folders that may have changed since the build listed their names.
class LooseFolders : public FolderSource {
public:
    using FolderSource::FolderSource;
    std::optional<std::string> Read(std::string_view path) const override {
        return path == NameTable::FileName ? std::nullopt : FolderSource::Read(path);
    }
};

void ReadAssetsFrom(std::string folders) {
    std::vector<std::string> list;
    for (size_t colon; (colon = folders.find(':')) != folders.npos; folders.erase(0, colon + 1))
        list.push_back(folders.substr(0, colon));
    list.push_back(folders);
    Assets::SetSource(std::make_shared<LooseFolders>(std::move(list)));
}

/// The terminal shows only failures; the logs of the latest runs have everything.
void LogForPlayers() {
    constexpr size_t runs = 10;
    Terminal::ShowFailuresOnly();
    if (!Preferences::Has("Log")) Preferences::SetInt("Log", 1);
    const std::vector<std::string> logs = RunLog::GetLogFileNameList();
    for (size_t i = 0; i + runs < logs.size(); ++i) Files::Delete(RunLog::GetPath(logs[i]));
}

/// What needs no window yet, so that none opens where the game can't start.
ApplicationSettings Prepare(std::optional<PracticeServer>& server, const std::string& settledGuest) {
    LogForPlayers();
    ApplicationSettings settings = ApplicationManager::ReadSettings();
    if (!Launch::Option("servers")) {
        if (settings.servers.empty())
            server.emplace(settledGuest);
        else
            Launch::SetOption("servers", settings.servers);
    }
    return settings;
}

/// For shots, faster than on a screen. Servers need some time to answer.
void PassFrame() {
    SDL_Delay(5);
    Engine::Step(FrameTime);
}

void StartGame(ApplicationSettings settings) {
    Scenode::Create("RemoteConsole").Add<VeskRemoteConsole::ServerConsoleControllerStarter>();
    VeskRemoteConsole::AppInfoCollecter::AddVeskInfoValue("Vesk", "Target Frame Rate", Str(std::lround(1 / FrameTime)));
    ApplicationManager::Start(std::move(settings));
}

/// The guest for whom a single window opens. He has a folder of his own, so that the player whom this device remembers
/// stays as he is.
class Visitor {
public:
    static constexpr const char* Number = "1";

    Visitor() {
        Launch::SetOption("persistent", m_folder);
        Preferences::SetInt(PrivacyWindow::Agreed, 1);
        Preferences::SetText(MainLoginWindow::GuestNumber, Number);
    }
    ~Visitor() { Files::Delete(m_folder); }
    Visitor(const Visitor&) = delete;
    Visitor& operator=(const Visitor&) = delete;

    /// Logs in and opens the window. Each on the way has the time to enter.
    static void GoTo(const std::string& window) {
        WaitFor("MainLoginWindow");
        if (UIManager::GetUI(window)) return;
        LuaEntry::CallLuaFuntion("OnGameStart", "");
        WaitFor("main02Window");
        if (!UIManager::GetUI(window)) InterfaceJump::JumpUI(window);
        WaitFor(window);
    }

private:
    static void WaitFor(const std::string& window) {
        constexpr float Patience = 60, Entrance = 1;
        float waited = 0, shown = 0; // seconds
        while (shown < Entrance && !Engine::IsQuitting()) {
            if (waited > Patience)
                throw std::runtime_error(window + " doesn't stay open: the game has nothing to show in it");
            Window::TakeEvents();
            PassFrame();
            (UIManager::GetUI(window) ? shown : waited) += FrameTime;
        }
    }

    const std::string m_folder = Str(Folders::Temporary(), "/visitor-", getpid());
};

/// Throws for an unknown name, and lists those that contain it.
bool IsWindow(const std::string& name) {
    if (Assets::Has<Template>(name)) return bool(Assets::Load<Template>(name)->Tree().Get<UIWindowBase>());
    std::string message = Str("there is no template \"", name, "\"");
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (const std::string& file : Assets::Names().Files()) {
        const std::string_view other = AssetPath(file).name;
        if (Assets::Has<Template>(other) && !std::ranges::search(other, name, isSame).empty())
            message += Str("\n  ", other);
    }
    throw std::runtime_error(message);
}

void ShowTemplate(const std::string& name) {
    if (Launch::Option("bundles")) ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    Scenode& shown = Assets::Load<Template>(name)->Create(Canvas::Create("UI").Node());
    if (!UIRect::Of(shown)) shown.SetLocalScale(shown.LocalScale() * CanvasPerWorld); // an effect for the world
}

void Shoot(const std::string& file, const std::string& frames) {
    const std::optional<int> count = ParseNumber<int>(frames);
    if (!count || *count < 1) throw std::runtime_error("--frames is a number from 1 on");
    const int every = ParseNumber<int>(Launch::Option("every").value_or("")).value_or(0);
    for (int i = 1; i <= *count; ++i) {
        PassFrame();
        if (every > 0 && i % every == 0) Files::Write(Fill("{0}.{1}.png", file, i), Display::Shoot().ToPng());
    }
    Files::Write(file, Display::Shoot().ToPng());
}

void Run() {
    uint64_t last = SDL_GetPerformanceCounter();
    float untouched = 0; // seconds
    while (!Engine::IsQuitting()) {
        if (Window::TakeEvents()) untouched = 0;
        Display::Rest(untouched > 3);
        const auto passed = [&] {
            return static_cast<float>(SDL_GetPerformanceCounter() - last) /
                   static_cast<float>(SDL_GetPerformanceFrequency());
        };
        // A frame in which nothing changes is over at once.
        const float rest = (Window::IsHidden() ? HiddenFrameTime : FrameTime) - passed();
        if (rest > 0) SDL_Delay(static_cast<uint32_t>(rest * 1000));
        const float seconds = passed();
        untouched += seconds;
        last = SDL_GetPerformanceCounter();
        Engine::Step(std::min(seconds, 0.25f));
    }
    Engine::Quitting();
}
}

int main(int count, char** arguments) {
    UseLargePages();
    if (!Understands(Launch::Read(count, arguments))) return 2;
    if (Launch::Option("help")) return Help(), 0;
    const std::optional<std::string> shot = Launch::Option("shot"), assets = Launch::Option("assets"),
                                     open = Launch::Option("open");
    if (shot) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // so that a signal ends it at once
    }
    std::optional<Visitor> visitor;
    std::optional<PracticeServer> server;
    std::optional<ApplicationSettings> settings;
    const bool ended = Guard("the game ends", [&] {
        if (assets) ReadAssetsFrom(*assets);
        if (open && IsWindow(*open)) visitor.emplace();
        if (!open || visitor) settings = Prepare(server, visitor ? Visitor::Number : "");
        OpenWindow(Launch::Option("size").value_or("1280x720"));
        if (!shot) AudioDevice::Use(AudioDevice::OpenLoudspeakers());
        if (settings)
            StartGame(std::move(*settings));
        else
            ShowTemplate(*open);
        if (visitor) {
            Display::Hide(true); // nobody needs to see the way there, and it is shorter so
            Visitor::GoTo(*open);
            Display::Hide(false);
        }
        if (shot)
            Shoot(*shot, Launch::Option("frames").value_or("15"));
        else
            Run();
    });
    Engine::Reset();
    AudioDevice::Use(nullptr);
    Window::Close();
    return ended ? 0 : 1;
}
