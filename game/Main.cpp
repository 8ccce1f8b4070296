#include "client/app/ApplicationManager.h"
#include "client/assets/ResourceManager.h"
#include "client/ui/UIManager.h"
#include "engine/assets/FolderSource.h"
#include "engine/assets/NameTable.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Heap.h"
#include "engine/device/Launch.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/render/Display.h"
#include "engine/render/Window.h"
#include "engine/render/null/NullRenderer.h"
#include "engine/scene/Template.h"
#include "engine/sound/AudioDevice.h"
#include "engine/ui/Canvas.h"
#include <SDL_hints.h>
#include <SDL_timer.h>

// The game, and a look at a single template of it:
//
//     game [--open NAME] [--shot FILE.png [--frames N]] [--size 1280x720] [--assets FOLDER[:FOLDER…] | --bundles]
//          [--mode Developing] [--servers ADDRESS] [--renderer null]
//
// A shot needs no screen. Outside the mode `Release` a tab at the left edge opens the sample windows. With the address
// of a list of servers, the game updates itself before the login.

namespace {
constexpr float FrameTime = 1 / 60.0f;

void OpenWindow(const std::string& size) {
    int width = 0, height = 0;
    if (std::sscanf(size.c_str(), "%dx%d", &width, &height) != 2 || width < 1 || height < 1)
        throw std::runtime_error("--size is written like 1280x720");
    if (Launch::Option("renderer") == "null") {
        Display::Use(std::make_unique<NullRenderer>());
        Camera::SetScreenSize({static_cast<float>(width), static_cast<float>(height)});
    } else {
        Window::Open(Device::Facts().productName, width, height);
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

void Open(const std::string& name) {
    if (Launch::Option("bundles")) ResourceManager::Initialize(AssetsLoadType::AssetBundle);
    const std::shared_ptr<Template> wanted = Assets::Load<Template>(name);
    if (wanted->Tree().Get<UIWindowBase>()) return (void)UIManager::OpenUIWindow(name);
    Scenode& shown = wanted->Create(Canvas::Create("UI").Node());
    if (!UIRect::Of(shown)) shown.SetLocalScale(shown.LocalScale() * CanvasPerWorld); // an effect for the world
}

void Shoot(const std::string& file, const std::string& frames) {
    const std::optional<int> count = ParseNumber<int>(frames);
    if (!count || *count < 1) throw std::runtime_error("--frames is a number from 1 on");
    for (int i = 0; i < *count; ++i) Engine::Step(FrameTime);
    Files::Write(file, Display::Shoot().ToPng());
}

void Run() {
    uint64_t last = SDL_GetPerformanceCounter();
    while (!Engine::IsQuitting()) {
        Window::TakeEvents();
        const auto passed = [&] {
            return static_cast<float>(SDL_GetPerformanceCounter() - last) /
                   static_cast<float>(SDL_GetPerformanceFrequency());
        };
        // A frame in which nothing changes is over at once.
        if (const float rest = FrameTime - passed(); rest > 0) SDL_Delay(static_cast<uint32_t>(rest * 1000));
        const float seconds = passed();
        last = SDL_GetPerformanceCounter();
        Engine::Step(std::min(seconds, 0.25f));
    }
    Engine::Quitting();
}
}

int main(int count, char** arguments) {
    UseLargePages();
    Launch::Read(count, arguments);
    const std::optional<std::string> shot = Launch::Option("shot"), assets = Launch::Option("assets"),
                                     open = Launch::Option("open");
    if (shot) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    const bool ended = Guard("the game ends", [&] {
        if (assets) ReadAssetsFrom(*assets);
        OpenWindow(Launch::Option("size").value_or("1280x720"));
        if (!shot) AudioDevice::Use(AudioDevice::OpenLoudspeakers());
        if (open)
            Open(*open);
        else
            ApplicationManager::Start();
        if (shot)
            Shoot(*shot, Launch::Option("frames").value_or("3"));
        else
            Run();
    });
    Engine::Reset();
    AudioDevice::Use(nullptr);
    Window::Close();
    return ended ? 0 : 1;
}
