#pragma once
#include "engine/render/Painter.h"

/// Paints over everything that cameras show. Its units are the screen's pixels, from the lower left corner. For `OnGui`
/// hooks: what they paint lasts for one frame.
class ScreenPainter {
public:
    static Painter& Get();
    static void Fill(Rect pixels, Color color);
};
