#pragma once
#include "client/app/ApplicationManager.h"
#include "engine/device/Preferences.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/Scratch.h"

/// Every test starts with an empty scene, fresh services and a persistent folder of its own.
class ClientTest : public EngineTest {
protected:
    ClientTest() { Preferences::Reload(); }
    ~ClientTest() override {
        Engine::Reset();
        ApplicationManager::s_launch = m_launch;
    }

    const Scratch m_folder;

private:
    void (*const m_launch)(ApplicationManager&) = ApplicationManager::s_launch; // some tests start without the services
};
