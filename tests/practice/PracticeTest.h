#pragma once
#include "practice/Feature.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/Scratch.h"

/// A new player in a world of its own, which stands in the morning of its first day.
class PracticeTest : public EngineTest {
protected:
    PracticeTest() { practice::EnterScene(player); }

    const Scratch folder;
    practice::World world{folder / "practice"};
    practice::Player& player = world.Enter("guest 1");
};
