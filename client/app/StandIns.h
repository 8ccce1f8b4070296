#pragma once
#include "client/events/Callbacks.h"
#include "client/platform/phone/BuryManager.h"
#include <optional>
#include <string>
#include <vector>

// What the start asks of parts of the client that are yet to come. Each class moves out of here, under the same name,
// when its own part is built.

/// The record and replay tool: nobody chooses, the game goes on at once.
struct DevelopReplayManager {
    static void SetOnLunchCallBack(CallBack<> callback);
    static void Init(bool isQuickLunch);
    /// Seconds since the recording began.
    static float CurrentTime() { return 0; }
};
