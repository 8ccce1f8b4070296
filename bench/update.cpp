#include "bench/Figure.h"
#include "client/app/ApplicationManager.h"
#include "client/update/HotUpdateManager.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "engine/object/Engine.h"
#include "engine/object/Log.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Scratch.h"
#include "tests/engine/TestServer.h"
#include "tools/pack/Packer.h"

// How long players wait for an update of many small bundles, from a server on this machine.

namespace {
constexpr int Count = 3000;

void Pack(const std::string& folder, int version) {
    MemorySource::Files files{{"Version.json", Str(R"({"LargeVersion": 1, "SmallVerson": )", version, "}")}};
    for (int i = 0; i < Count; ++i) files[Str("texts/text_", i, ".txt")] = Str(std::string(2000, 'a'), version, i);
    PackBundles(std::make_shared<MemorySource>(std::move(files)), folder);
}

/// As the game does it, frame after frame.
bool Update(const std::string& address) {
    std::optional<HotUpdateStatusEnum> end;
    HotUpdateManager::StartHotUpdate(address, [&](const HotUpdateStatusInfo& info) {
        if (info.m_status <= HotUpdateStatusEnum::UpdateSuccess) end = info.m_status;
    });
    while (!end) {
        const auto frame = std::chrono::steady_clock::now() + std::chrono::microseconds(16667);
        Engine::Step(1 / 60.0f);
        std::this_thread::sleep_until(frame);
    }
    return end == HotUpdateStatusEnum::UpdateSuccess;
}
}

int main() {
    Log::SetPrinting(false);
    const Scratch folder;
    Launch::SetOption("package", folder / "package");
    Pack(folder / "package/bundles", 0);
    Pack(folder / "server", 1);
    const TestServer server([&](const std::string& request) {
        const size_t name = request.find("/1.0/") + 5;
        const std::string bytes =
            Files::Read(folder / ("server/" + request.substr(name, request.find(' ', name) - name))).value();
        return Str("HTTP/1.1 200 OK\r\nContent-Length: ", bytes.size(), "\r\n\r\n", bytes);
    });

    ApplicationManager::Start(ApplicationSettings{.m_useAssetsBundle = true});
    bool isDone = false;
    const double time = Milliseconds([&] { isDone = Update(server.Address("")); }, 1) / 1000;
    Report("an update of 3,000 small bundles", isDone ? time : 1e9, 15, "s");
    Engine::Reset();
    return s_figuresOver > 0;
}
