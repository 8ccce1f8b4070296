/*
 * The setters call Touch only for a value that differs, so controls may set the same shade again
 * and again.
 */
#include "engine/ui/Graphic.h"

void Graphic::SetTint(Color color) {
    if (m_color == color) return;
    m_color = color;
    Touch();
}

void Graphic::SetGrey(bool grey) {
    if (m_grey == grey) return;
    m_grey = grey;
    Touch();
}

void Graphic::SetShade(float shade) {
    if (m_shade == shade) return;
    m_shade = shade;
    Touch();
}

Rect Graphic::Area() const {
    const UIRect* rect = UIRect::Of(Node());
    return rect ? rect->Area() : Rect();
}
