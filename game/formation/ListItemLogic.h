#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Signal.h"

/// A cell that is marked by a click, and freed by the next one. Its picture is darker meanwhile.
class ListItemLogic : public Component, public PointerTarget {
public:
    int heroIndex = 0;
    Signal<int> onClick; // with that index

    bool IsClicked() const { return m_isClicked; }
    void SetClicked(bool isClicked);

    bool Wants(PointerAct act) const override { return act == PointerAct::Click; }
    void OnPointer(const PointerEvent& event) override;

private:
    bool m_isClicked = false;
};
