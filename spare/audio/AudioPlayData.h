#pragma once
#include "engine/object/Math.h"

// Plays that are described by data.

struct MusicPlayData {
    std::string name;
    float volume = 1;
    int channel = 0;
    float delay = 0, fadeTime = 1;
    bool isLoop = true;
};
DESCRIBE(MusicPlayData, name, volume, channel, delay, fadeTime, isLoop)

struct SFXPlayData {
    std::string name;
    float volume = 1, delay = 0, pitch = 1;
};
DESCRIBE(SFXPlayData, name, volume, delay, pitch)

/// One clip after the other, in order or by chance.
struct MusicRandomLoopData {
    int loopTimes = -1; // without end
    bool isRandom = false;
    std::vector<MusicPlayData> musicDatas;
};
DESCRIBE(MusicRandomLoopData, loopTimes, isRandom, musicDatas)

/// A sound effect by chance, every now and then.
struct SFXRandomLoopData {
    int loopTimes = -1; // without end
    Vec2 delayRange;    // the shortest and the longest pause, in seconds
    std::vector<SFXPlayData> SFXDatas;
};
DESCRIBE(SFXRandomLoopData, loopTimes, delayRange, SFXDatas)
