#pragma once
#include "engine/object/Signal.h"
#include "engine/render/Painter.h"
#include <optional>

/// Paints over everything that cameras show. Its units are the screen's pixels, from the lower left corner. For `OnGui`
/// hooks: what they paint lasts for one frame.
class ScreenPainter {
public:
    /// Takes everything and shows nothing while there is no renderer.
    static Painter& Get();
    static void Fill(Rect pixels, Color color);
    /// What is painted from here on shows only inside of this rectangle; none shows everything again.
    static void ClipTo(std::optional<Rect> pixels);
    /// For what lies even over all that those hooks paint.
    static Signal<>& Last();
};
