#pragma once
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "tests/engine/EngineTest.h"

/// A canvas on a screen of 1920 × 1080 pixels, so that a canvas unit is a pixel and its middle lies at 960, 540.
class UITest : public EngineTest {
protected:
    UITest() {
        Camera::SetScreenSize({1920, 1080});
        canvas = Canvas::Create("canvas");
    }

    /// A rectangle by its middle and size, from the parent's middle.
    Scenode& Add(std::string name, Vec2 at, Vec2 size, Ref<Scenode> parent = {}) {
        Scenode& node = Scenode::Create(std::move(name), parent ? parent : canvas->Node());
        UIRect& rect = node.Add<UIRect>();
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition(at);
        return node;
    }
    /// The same with a picture, which pointers meet.
    Scenode& AddImage(std::string name, Vec2 at, Vec2 size, Ref<Scenode> parent = {}) {
        Scenode& node = Add(std::move(name), at, size, parent);
        node.Add<Image>();
        return node;
    }

    // What a pointer does at a point of the canvas; each takes a frame.
    void Push(PointerInput::Kind kind, Vec2 at, int pointer = 0) {
        Pointers::Push({kind, at + Vec2{960, 540}, pointer});
        Engine::Step(0.02f);
    }
    void Click(Vec2 at) {
        Push(PointerInput::Down, at);
        Push(PointerInput::Up, at);
    }

    Ref<Canvas> canvas;
};
