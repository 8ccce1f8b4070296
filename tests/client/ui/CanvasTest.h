#pragma once
#include "engine/ui/Canvas.h"
#include "tests/client/ui/WindowTest.h"

/// Tests of what stands on a canvas. A unit of it is a pixel, and its middle is that of the screen.
class CanvasTest : public WindowTest {
protected:
    using WindowTest::WindowTest;

    Scenode& Add(Vec2 at, Vec2 size) const {
        Scenode& node = Scenode::Create("node", m_canvas->Node());
        UIRect& rect = node.Add<UIRect>();
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition(at);
        return node;
    }

    const Ref<Canvas> m_canvas = Canvas::Create("canvas");
};
