#pragma once
#include "client/resources/ResourceManager.h"
#include "client/ui/UIManager.h"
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

    const ContentAssets m_assets;
};
