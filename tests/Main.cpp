#include "tests/engine/Scratch.h"
#include <gtest/gtest.h>

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    const Scratch scratch; // no test writes where a player's records lie
    return RUN_ALL_TESTS();
}
