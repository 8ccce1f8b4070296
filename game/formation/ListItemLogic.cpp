/*
 * Flips its mark at a click, tints the picture to match, and then tells the listeners its
 * `heroIndex`.
 */
#include "game/formation/ListItemLogic.h"
#include "engine/ui/Image.h"

COMPONENT(ListItemLogic)

void ListItemLogic::SetClicked(bool isClicked) {
    m_isClicked = isClicked;
    if (const Ref<Image> img = Node().Get<Image>()) img->SetTint(isClicked ? Color{0.5f, 0.5f, 0.5f, 1} : Color());
}

void ListItemLogic::OnPointer(const PointerEvent&) {
    SetClicked(!m_isClicked);
    onClick(heroIndex);
}
