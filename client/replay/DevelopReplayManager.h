#pragma once
#include "client/events/Callbacks.h"
#include <string>

/// Every build but a release starts through this. It begins to record all input and all random numbers, or to play a
/// recording back, and then starts the game.
class DevelopReplayManager {
public:
    /// The rest of the game's start. It runs once, when it is settled whether this run records or replays.
    static void SetOnLunchCallBack(CallBack<> callback);
    /// Records at once when both the caller and the developer want no menu; else the menu asks, and time stands still.
    static void Init(bool isQuickLunch);
    /// A recording that can't be read changes nothing; the log says what is wrong with it.
    static void ChoseReplayMode(bool isReplay, const std::string& replayFileName = "");
    static bool IsReplay();

    /// Whether the developer wants no menu, kept from run to run.
    static bool IsQuickLunch();
    static void SetQuickLunch(bool isQuick);

    /// What of the recording is yet to come.
    static size_t InputsLeft();
};
