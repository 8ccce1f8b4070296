#pragma once
#include "client/assets/ResourceManager.h"
#include "client/ui/UIManager.h"
#include "engine/input/Pointers.h"
#include "engine/scene/Camera.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

/// Tests of windows: the game's content, and templates that only the test has.
class WindowTest : public ClientTest {
protected:
    explicit WindowTest(std::initializer_list<MemorySource::Files::value_type> files = {}) : m_assets(files) {
        Camera::SetScreenSize({1920, 1080});
        ResourceManager::Initialize(AssetsLoadType::Resources, true);
    }
    /// At a point from the middle of the screen.
    static void Tap(Vec2 at) {
        for (const auto kind : {PointerInput::Down, PointerInput::Up}) {
            Pointers::Push({kind, at + Vec2{960, 540}});
            Engine::Step(0.1f);
        }
    }

    const ContentAssets m_assets;
};
