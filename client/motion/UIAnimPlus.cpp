/*
 * Shorthands that start interface tweens from a component instead of a node. Most of them write
 * their own arguments into `more`, over what the caller put there, and pass it to `AnimSystem`.
 * Shaking needs memory between calls, so `Shake` keeps the resting place in a `Shaken` component
 * on the element. `UIAnimExpression` shows a sprite on a child image and lets it pop.
 */
#include "client/motion/UIAnimPlus.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Guard.h"
#include "engine/ui/Image.h"

namespace {
/// Where an element belongs that shakes, or is on its way back.
struct Shaken : Component {
    Vec3 home;
    Ref<AnimData> anim;
};

void Shake(Ref<const Component> c, Seconds pass, int repeatCount, Vec2 from, Vec2 to, Tween<Vec3> more) {
    const Ref<Shaken> shaken = c->Node().GetOrAdd<Shaken>();
    // While a tween of the last shake runs, the element is out of place, so the stored `home`
    // stays valid and isn't read again. Otherwise repeated shakes would make it wander off.
    if (shaken->anim)
        AnimSystem::StopAnim(shaken->anim);
    else
        shaken->home = UIRect::Get(c->Node()).AnchoredPosition3D();
    const Vec3 start = shaken->home;
    more.target = c->Node();
    // Both offsets count away from home, in opposite directions: at x = 100 with 5 and 5 it swings
    // between 105 and 95.
    more.from = start + from;
    more.to = start - to;
    more.time = pass;
    more.repeat = RepeatType::PingPang;
    more.count = repeatCount;
    // It comes back after the last pass, or when it is stopped before: then its handle is empty already.
    more.done = [shaken, unscaled = pass.unscaled, left = repeatCount == 0 ? 1 : repeatCount]() mutable {
        // Called after each pass. With a count of 3, `left` falls to 2 and 1, and the third call
        // sends the element home. A negative count never gets there by counting, and 0 is taken as
        // one pass.
        if (shaken->anim && (left < 0 || --left > 0)) return;
        shaken->anim = AnimSystem::WixelMove({.target = shaken->Node(), .to = shaken->home, .time = {0.05f, unscaled}});
    };
    shaken->anim = AnimSystem::WixelMove(std::move(more));
}
}

void UIAnimPlus::UIAnimAlpha(Ref<const Component> c, float now, float next, Seconds time, Tween<float> more) {
    more.target = c->Node();
    more.from = now;
    more.to = next;
    more.time = time;
    AnimSystem::WixelAlpha(std::move(more));
}

void UIAnimPlus::UIAnimMove(Ref<const Component> c, Vec3 next, Seconds time, Tween<Vec3> more) {
    more.target = c->Node();
    more.to = next;
    more.time = time;
    AnimSystem::WixelMove(std::move(more));
}

void UIAnimPlus::UIAnimSize(Ref<const Component> c, Vec2 size, Seconds time, Tween<Vec2> more) {
    more.target = c->Node();
    more.to = size;
    more.time = time;
    AnimSystem::WixelSizeDelta(std::move(more));
}

void UIAnimPlus::UIAnimSize(Ref<const Component> c, float multiple, Seconds time, Tween<Vec2> more) {
    const UIRect& rect = UIRect::Get(c->Node());
    // The growth is measured on the full size but added to the part beyond the anchors. A size of
    // 200 with a delta of 20 and a multiple of 1.5 gives a delta of 120, thus a size of 300.
    UIAnimSize(c, rect.SizeDelta() + rect.Size() * (multiple - 1), time, std::move(more));
}

void UIAnimPlus::UIAnimScale(Ref<const Component> c, std::optional<Vec3> from, Vec3 to, Seconds time,
                             Tween<Vec3> more) {
    more.target = c->Node();
    more.from = from;
    more.to = to;
    more.time = time;
    AnimSystem::Scale(std::move(more));
}

void UIAnimPlus::UIAnimPingPangX(Ref<const Component> c, Seconds time, int repeatCount, float from, float to,
                                 Tween<Vec3> more) {
    // `time` isn't the whole length: each pass takes a twentieth of it, so 1 second and ten passes
    // last half a second.
    Shake(c, {time.seconds / 20, time.unscaled}, repeatCount, {from, 0}, {to, 0}, std::move(more));
}

void UIAnimPlus::UIAnimPingPangY(Ref<const Component> c, Seconds time, int repeatCount, float from, float to,
                                 Tween<Vec3> more) {
    // Passes here take a tenth of `time`, twice as long as those along x.
    Shake(c, {time.seconds / 10, time.unscaled}, repeatCount, {0, from}, {0, to}, std::move(more));
}

void UIAnimPlus::UIAnimExpression(Ref<const Component> c, std::string_view sprName, Vec2 position, Vec2 scale) {
    Scenode& element = c->Node();
    // The first child is used again for each expression; an empty name only hides it.
    Ref<Image> image = element.ChildCount() > 0 ? element.Child(0).Get<Image>() : nullptr;
    if (sprName.empty()) {
        if (image) image->Node().SetActive(false);
        return;
    }
    if (!image) {
        if (element.ChildCount() > 0) return; // its first child is something else
        Scenode& made = Scenode::Create({}, element);
        made.Add<UIRect>();
        image = made.Add<Image>();
    }
    Scenode& node = image->Node();
    node.SetName(std::string(sprName));
    node.SetActive(true);
    node.SetLocalScale({scale.x, scale.y, 1});
    node.SetLocalPosition(position);
    image->SetTint(Color());
    Guard("expression", [&] { image->SetPicture(ResourceManager::Hold<Sprite>(sprName)); });
    image->SetNativeSize();

    constexpr float PopTime = 0.3f;
    AnimSystem::StopAnim(node); // the one before may still be growing
    // Measured after `SetNativeSize`, so it is the size of the new sprite. The image grows to 1.25
    // times that and then shrinks back, 0.3 seconds each way.
    const Vec2 size = UIRect::Get(node).Size();
    UIAnimSize(image, 1.25f, PopTime, {.done = [image, size] { UIAnimSize(image, size, PopTime); }});
}
