#include "tests/engine/Scratch.h"
#include <cstdlib>
#include <gtest/gtest.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const Scratch scratch; // no test writes where a player's records lie
    ::setenv("SDL_VIDEODRIVER", "offscreen", false);
    return RUN_ALL_TESTS();
}
