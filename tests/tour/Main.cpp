#include "engine/device/Launch.h"
#include "engine/object/Engine.h"
#include "engine/object/Log.h"
#include "engine/object/RealTime.h"
#include "engine/render/Display.h"
#include "engine/render/Window.h"
#include "engine/render/gl/GlRenderer.h"
#include "tests/tour/Wander.h"
#include <SDL_video.h>
#include <cstdlib>
#include <gtest/gtest.h>
#include <random>

namespace {
/// Most frames are looked at by nobody: only those are drawn that a picture is taken of.
class DrawsOnDemand final : public Renderer {
    void Draw(std::span<const Pass> passes) override { m_passes = passes; }
    void Show() override {}
    Picture Read() override {
        m_screen.Draw(m_passes);
        return m_screen.Read();
    }

    std::span<const Pass> m_passes;
    GlRenderer m_screen{SDL_GL_GetCurrentWindow()};
};
}

// Without a screen. `--size 1920x1080` takes larger pictures.

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    Launch::Read(argc, argv);
    int width = 0, height = 0;
    if (std::sscanf(Launch::Option("size").value_or("1280x720").c_str(), "%dx%d", &width, &height) != 2) return 2;
    ::setenv("SDL_VIDEODRIVER", "offscreen", false);
    Window::Open("tour", width, height);
    Display::Use(std::make_unique<DrawsOnDemand>());
    Log::SetPrinting(false);
    RealTime::Stop();
    const std::optional<std::string> minutes = Launch::Option("wander"), seed = Launch::Option("seed");
    const int result = !minutes ? RUN_ALL_TESTS()
                       : Wander(ParseNumber<float>(*minutes).value_or(10),
                                ParseNumber<uint32_t>(seed.value_or("")).value_or(std::random_device()()))
                           ? 0
                           : 1;
    Engine::Reset();
    Window::Close();
    return result;
}
