#pragma once
#include "engine/object/Engine.h"
#include "engine/object/Scenode.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

/// Every test starts with an empty scene and a clock at zero.
class EngineTest : public testing::Test {
protected:
    EngineTest() { Engine::Reset(); }
    ~EngineTest() override { Engine::Reset(); }
};
