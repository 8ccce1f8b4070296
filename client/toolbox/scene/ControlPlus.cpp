#include "client/toolbox/scene/ControlPlus.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Service.h"

namespace {
/// One sprite for all, so that areas of colour are drawn together.
struct PlainWhite {
    PlainWhite() {
        auto pixel = std::make_shared<Texture>(1, 1);
        pixel->Write(0, 0, 1, 1, std::array<uint8_t, 4>{255, 255, 255, 255});
        sprite = Sprite::Whole(std::move(pixel));
    }
    std::shared_ptr<Sprite> sprite;
};
}

Image& ImagePlus::GetImage(Ref<Scenode> parent, std::string name) {
    Scenode& node = UIRectPlus::GetScenodeUI(std::move(name), std::move(parent)).Node();
    node.SetLocalPosition({}); // the parent's pivot, which need not be its middle
    return node.Add<Image>();
}
Image& ImagePlus::GetImage(Ref<Scenode> parent, std::string name, std::shared_ptr<Sprite> sprite) {
    Image& image = GetImage(std::move(parent), std::move(name));
    image.SetPicture(std::move(sprite));
    return image;
}
Image& ImagePlus::GetImage(Ref<Scenode> parent, std::string name, Color color) {
    Image& image = GetImage(std::move(parent), std::move(name), Service<PlainWhite>().sprite);
    image.SetTint(color);
    return image;
}

Text& TextPlus::GetText(Ref<Scenode> parent, std::string_view words) {
    Text& text = UIRectPlus::GetScenodeUI("Text", std::move(parent)).Node().Add<Text>();
    TextStyle style;
    style.font = Font::Installed("Arial");
    style.size = 14;
    text.SetStyle(style);
    text.SetTint({0, 0, 0});
    text.SetText(words);
    return text;
}

Text& TextPlus::GetArtText(Ref<Scenode> parent, std::string_view words) {
    Text& text = GetText(std::move(parent), words);
    TextStyle style = text.Style();
    style.font = OrNone([] { return ResourceManager::Load<Font>("ArtCrit_font"); });
    text.SetStyle(style);
    text.SetTint({}); // the characters have colours of their own
    return text;
}

Button& ButtonPlus::GetButton(std::string name, std::string_view words) {
    Scenode& node = ImagePlus::GetImage({}, std::move(name)).Node();
    TextPlus::GetText(node, words);
    return node.Add<Button>();
}

void ButtonPlus::ChangeButton(Button& button, Ref<Scenode> parent, Vec2 position, Vec2 size,
                              std::shared_ptr<Sprite> sprite) {
    Scenode& node = button.Node();
    node.SetParent(std::move(parent), false);
    node.SetLocalPosition(position);
    UIRect::Get(node).SetSize(size);
    if (const Ref<Image> image = node.Get<Image>()) image->SetPicture(std::move(sprite));
}

void UIEventPlus::AddEvent(const Ref<Scenode>& object, std::function<void()> action, PointerAct eventType) {
    if (!object || !action) return;
    object->GetOrAdd<EventTrigger>().Add(eventType, [action = std::move(action)](const PointerEvent&) { action(); });
}

void UIEventPlus::ClearEvent(const Ref<Scenode>& object) {
    if (const Ref<EventTrigger> trigger = object ? object->Get<EventTrigger>() : nullptr) trigger->Clear();
}
