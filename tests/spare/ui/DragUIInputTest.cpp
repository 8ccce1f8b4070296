#include "spare/ui/DragUIInput.h"
#include "client/ui/components/Covers.h"
#include "client/ui/components/EventTriggerListener.h"
#include "tests/client/ui/CanvasTest.h"

namespace {
using DragUIInputTest = CanvasTest;

class Handle : public MouseDownUp {
public:
    std::string heard;
    void OnMouseDownEvent(const InputUIOnMouseEvent&) override { heard += "down "; }
    void OnMouseUpEvent(const InputUIOnMouseEvent&) override { heard += "up "; }
};

class Tray : public DragUIInput {
public:
    std::string heard;
    void OnBeginDragEvent(const InputUIOnBeginDragEvent&) override { heard += "begin "; }
    void OnDragEvent(const InputUIOnDragEvent&) override { heard += "drag "; }
    void OnEndDragEvent(const InputUIOnEndDragEvent&) override { heard += "end "; }
    void OnMouseDownEvent(const InputUIOnMouseEvent&) override { heard += "down "; }
    void OnMouseUpEvent(const InputUIOnMouseEvent&) override { heard += "up "; }
};
}

TEST_F(DragUIInputTest, PointersReachTheirListeners) {
    Scenode& node = Add({0, 0}, {100, 100});
    node.Add<Empty4Raycast>();
    std::string heard;
    EventTriggerListener::Get(node).onDown = [&](Scenode& own) { heard += own.Name() + " down "; };
    EventTriggerListener::Get(node).onClick = [&](Scenode&) { heard += "click "; };
    Handle& handle = node.Add<Handle>();
    handle.InitEvent("Bag@0");
    Tap({0, 0});
    Tap({200, 0});
    EXPECT_EQ(heard, "node down click ");
    EXPECT_EQ(handle.heard, "down up ");
    handle.DisposeEvent();
    Tap({0, 0});
    EXPECT_EQ(handle.heard, "down up ");
}

TEST_F(DragUIInputTest, WindowsAreDraggedAsAWhole) {
    Scenode& node = Add({0, 0}, {100, 100});
    node.Add<Empty4Raycast>();
    Tray& tray = node.Add<Tray>();
    tray.InitEvent("Tray@0");
    tray.InitEvent("Tray@0"); // hears everything once all the same
    Pointers::Push({PointerInput::Down, {960, 540}});
    Pointers::Push({PointerInput::Move, {980, 540}});
    Pointers::Push({PointerInput::Up, {980, 540}});
    Engine::Step(0);
    EXPECT_EQ(tray.heard, "down begin drag up end ");
}
