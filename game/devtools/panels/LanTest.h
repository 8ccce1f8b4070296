#pragma once
#include <string>

/// What the test server and the test client for the local network have in common.
struct LanTest {
    static constexpr const char *ConnectionKey = "lan test", *Port = "6666";
};
