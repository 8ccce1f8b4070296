/*
 * Three layouts that size their own rectangle: SizeFitter to what it holds, AspectFitter to a
 * ratio, SafeArea to the part of the screen that isn't hidden. Setters and signals only call
 * Request; the sizes are worked out in Arrange.
 */
#include "engine/device/Screen.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

COMPONENT(SizeFitter)
COMPONENT(AspectFitter)
COMPONENT(SafeArea)

void SizeFitter::Tell(const Scenode& node) {
    if (const Ref<SizeFitter> fitter = node.Get<SizeFitter>()) fitter->Request();
}

void SizeFitter::Arrange() {
    // The first match below decides, so a group goes before a picture or text on the same node.
    // With no match the present size stays, up to m_most.
    Vec2 wanted = Area().Size();
    if (const Ref<GroupLayout> group = Node().Get<GroupLayout>())
        wanted = group->PreferredSize();
    else if (const Ref<ScrollView> view = Node().Get<ScrollView>(); view && view->Content())
        wanted = wanted - view->Viewport().Size() + view->Content()->Size();
    else if (const Ref<Image> image = Node().Get<Image>())
        wanted = image->PreferredSize();
    else if (const Ref<RawImage> raw = Node().Get<RawImage>())
        wanted = raw->PreferredSize();
    else if (const Ref<Text> text = Node().Get<Text>())
        wanted = text->PreferredSize(m_width ? 0 : wanted.x);
    const Vec2 now = Area().Size();
    Area().SetSize({m_width ? std::min(wanted.x, m_most.x) : now.x, m_height ? std::min(wanted.y, m_most.y) : now.y});
}

void AspectFitter::SetRatio(float ratio) {
    m_ratio = ratio;
    Request();
}

void AspectFitter::Arrange() {
    // Put this way, it turns away NaN as well as 0 and less.
    if (!(m_ratio > 0)) return;
    const Vec2 size = Area().Size();
    if (m_mode == Mode::WidthRules) return Area().SetSize({size.x, size.x / m_ratio});
    if (m_mode == Mode::HeightRules) return Area().SetSize({size.y * m_ratio, size.y});
    const Ref<Scenode> parent = Node().Parent();
    const UIRect* outer = parent ? UIRect::Of(*parent) : nullptr;
    if (!outer) return;
    const Vec2 room = outer->Size();
    // In a room of 400 × 300 a ratio of 2 gives 400 × 200 inside; the remaining mode takes the
    // full height and gives 600 × 300, which covers the room.
    const bool fullWidth = (room.x / room.y < m_ratio) == (m_mode == Mode::Inside);
    Area().SetAnchors({0, 0}, {1, 1}); // so that it hears when the parent changes
    Area().SetAnchoredPosition({0, 0});
    Area().SetSize(fullWidth ? Vec2{room.x, room.x / m_ratio} : Vec2{room.y * m_ratio, room.y});
}

void SafeArea::OnEnable() {
    // OnDisable has to name the same object and method to take this off again.
    Screen::Changed().Add(static_cast<Layout&>(*this), &Layout::Request);
    Request();
}

void SafeArea::OnDisable() { Screen::Changed().Remove(static_cast<Layout&>(*this), &Layout::Request); }

void SafeArea::Arrange() {
    const ScreenFacts& screen = Screen::Facts();
    const Ref<Canvas> canvas = Canvas::Above(Node());
    // A canvas 1920 wide on a screen of 960 pixels has 2 units for a pixel, so 50 hidden pixels
    // become 100 units.
    const float unit = canvas ? canvas->Size().x / static_cast<float>(screen.width) : 1; // of the canvas, for a pixel
    Area().SetAnchors({0, 0}, {1, 1});
    Area().SetOffsets(Vec2{screen.hiddenLeft, screen.hiddenBottom} * unit,
                      Vec2{-screen.hiddenRight, -screen.hiddenTop} * unit);
}
