#pragma once
#include "client/toolbox/scene/UIRectPlus.h"
#include "engine/input/EventTrigger.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

// Controls made and wired in code, for what no template has. A button's one listener is `Button::AddListenerOne`.

namespace ImagePlus {
/// A new one, on the parent's pivot; it shows nothing yet.
Image& GetImage(Ref<Scenode> parent = {}, std::string name = "Image");
Image& GetImage(Ref<Scenode> parent, std::string name, std::shared_ptr<Sprite> sprite);
/// An area of one colour.
Image& GetImage(Ref<Scenode> parent, std::string name, Color color);
/// Lays it along an edge of its parent, or over all of it.
inline void SetAnchorPoint(const Image& image, UIRectPlus::Edge edge) {
    UIRectPlus::SetAnchorPoint(UIRect::Get(image.Node()), edge, 0);
}
}

namespace TextPlus {
/// Small and black.
Text& GetText(Ref<Scenode> parent, std::string_view words);
/// In the golden characters of critical hits: numbers and their signs.
Text& GetArtText(Ref<Scenode> parent, std::string_view words);
}

namespace ButtonPlus {
/// A picture with a text on it; it stands nowhere yet.
Button& GetButton(std::string name, std::string_view words);
void ChangeButton(Button& button, Ref<Scenode> parent, Vec2 position, Vec2 size, std::shared_ptr<Sprite> sprite);
}

/// What pointers do to any object. Listeners add up until they are cleared.
namespace UIEventPlus {
void AddEvent(const Ref<Scenode>& object, std::function<void()> action, PointerAct eventType);
inline void AddOnCilck(const Ref<Scenode>& object, std::function<void()> action) {
    AddEvent(object, std::move(action), PointerAct::Click);
}
void ClearEvent(const Ref<Scenode>& object);
}
