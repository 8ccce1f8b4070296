#pragma once
#include "engine/render/Renderer.h"

/// Shows the scene: paints what the cameras see, frame by frame, and hands it to the renderer when something changed.
/// Nothing is painted while the application is paused or hidden, because nobody sees it.
class Display {
public:
    /// From now on frames are drawn; null stops that.
    static void Use(std::unique_ptr<Renderer> renderer);
    /// Counts the frames that differed from the one before; all others cost nothing.
    static int64_t FramesShown();
    /// What the renderer gets for a frame, for measurements.
    static std::span<const Pass> Passes();
    /// Shows the next frame whether or not it differs: for when the window has lost its picture.
    static void Refresh();
    /// Whether nobody looks at the next frames.
    static void Hide(bool hidden);
    /// Whether every second frame is enough while only `Scenery` moves, so that a phone stays cool.
    static void Rest(bool resting);
    /// Draws the present frame again and takes its picture.
    static Picture Shoot();
};
