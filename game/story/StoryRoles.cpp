#include "game/story/StoryRoles.h"
#include "client/motion/UIAnimPlus.h"
#include "engine/object/Log.h"
#include "engine/object/Scenode.h"
#include "game/story/StoryTables.h"
#include "tables/img_role.h"
#include "tables/img_role_exp_facial.h"
#include "tables/img_role_exp_special.h"

namespace {
constexpr Color Shade{0.5f, 0.5f, 0.5f, 1};
constexpr Vec2 Feet{0.5f, 0};
constexpr int Eyes = 1; // follows a figure's number in the id of its eyes' frames

/// Places 2 to 6 stand on the stage, 1 and 7 beside it. There are no others.
std::optional<float> PlaceOf(int slot, float scale) {
    if (slot == 1) return -1920 - scale;
    if (slot == 7) return 1920 + scale;
    if (slot < 1 || slot > 7) return {};
    return static_cast<float>((slot - 1) * 320 - 960);
}

void Walk(Image& role, const func_roleCSVData& row, int slot) {
    UIRect& rect = UIRect::Get(role.Node());
    const auto place = PlaceOf(slot, role.Node().LocalScale().x);
    if (!place) return;
    const Vec2 offset = row.next_anchor_private_position;
    const Vec2 target{*place + offset.x, rect.AnchoredPosition().y + offset.y};
    if (row.moving_time != 0)
        UIAnimPlus::UIAnimMove(role, target, row.moving_time);
    else
        rect.SetAnchoredPosition(target);
}

Ref<Image> MakeRole(const func_roleCSVData& row, const Ref<Scenode>& stage) {
    const auto picture = HoldStoryAsset<img_roleCSVData, Sprite>(row.photo_id);
    if (!picture) {
        Log::Error("角色不存在哦\nID为:", row.photo_id);
        return nullptr;
    }
    Scenode& made = Scenode::Create(Str(StoryAsset<img_roleCSVData>(row.photo_id), row.photo_id), stage);
    UIRect& rect = made.Add<UIRect>();
    rect.SetAnchors(Feet, Feet);
    rect.SetPivot(Feet);
    rect.SetAnchoredPosition({});
    Image& role = made.Add<Image>();
    role.SetHitTarget(false);
    role.SetPicture(picture);
    role.SetNativeSize();
    made.SetLocalScale({row.photo_size, 0});
    made.SetActive(false);
    if (const auto place = PlaceOf(row.starting_point, row.photo_size.x)) rect.SetAnchoredPosition({*place, 0});
    return role;
}

void Tint(const Image& role, Color color) {
    for (const Ref<Graphic>& part : role.Node().GetInChildren<Graphic>())
        if (part->Tint().a != 0) part->SetTint(color);
}
}

void StoryRoles::Place(const std::vector<const func_roleCSVData*>& rows) {
    for (const func_roleCSVData* row : rows) {
        Ref<Image>& role = m_roles[row->photo_id];
        if (!role) {
            role = MakeRole(*row, m_stage);
            const auto eyes = role && m_canBlink
                                  ? HoldStoryAsset<img_role_exp_facialCSVData, FrameAnimData>(row->photo_id * 10 + Eyes)
                                  : nullptr;
            if (eyes) m_eyes.emplace_back().Init(role, *eyes);
        }
        if (role) Walk(*role, *row, row->starting_point);
    }
}

bool StoryRoles::Play(const std::vector<const func_roleCSVData*>& rows, int pass) {
    if (pass == 0)
        for (const auto& [id, role] : m_roles)
            if (role && role->Node().IsActive()) Tint(*role, {});
    bool isLong = false;
    for (const func_roleCSVData* row : rows)
        if (const Ref<Image> role = m_roles[row->photo_id])
            for (const int effect : row->effect) isLong |= Play(*role, *row, pass, effect);
    return isLong;
}

bool StoryRoles::Play(Image& role, const func_roleCSVData& row, int pass, int effect) {
    using namespace RoleEffect;
    Scenode& node = role.Node();
    const auto fade = [&](float from, float to) {
        UIAnimPlus::UIAnimAlpha(role, from, to, row.alpha_changer_time,
                                {.isChild = true}); // with the expression over it
        return true;
    };
    const auto move = [&] { return Walk(role, row, row.next_anchor_position), true; };
    switch (pass) {
    case 0:
        if (effect == Turn) node.SetLocalEuler({0, node.LocalEuler().y == 0 ? 180.f : 0.f, 0});
        return false;
    case 1: return effect == WalkOut ? move() : effect == FadeOut && fade(1, 0);
    case 2:
        node.SetActive(true);
        if (effect == FadeIn) return fade(0, 1);
        if (effect == FadeTo) return fade(row.alpha_value == 0 ? 1.f : 0.f, row.alpha_value);
        return effect == WalkIn && move();
    case 3:
        node.SetActive(true);
        if (effect == Shake)
            UIAnimPlus::UIAnimPingPangX(role, row.lift_right_time, 4, row.lift_value, row.right_value);
        else if (effect == Jump)
            UIAnimPlus::UIAnimPingPangY(role, row.up_down_time, 2, row.up_value, row.down_value);
        else if (effect == Sign)
            UIAnimPlus::UIAnimExpression(role, StoryAsset<img_role_exp_specialCSVData>(row.emoticon_id),
                                         row.emoticon_position, {1, 1});
        else if (effect == Grow) {
            UIRect& rect = UIRect::Get(node);
            node.SetLocalScale({row.magnification, row.magnification, 0});
            rect.SetAnchoredPosition(rect.AnchoredPosition() - Vec2{0, rect.Size().y / 2});
        }
        return false;
    case 4:
        if (effect == Rest) {
            UIRect& rect = UIRect::Get(node);
            node.SetLocalScale({1, 1, 1});
            node.SetLocalEuler({});
            rect.SetAnchoredPosition({rect.AnchoredPosition().x, 0});
        }
        return false;
    default: return false;
    }
}

void StoryRoles::Light(int speaker) {
    for (const auto& [id, role] : m_roles)
        if (role && role->Node().IsActive()) Tint(*role, speaker != 0 && speaker != id ? Shade : Color{});
    if (const auto found = m_roles.find(speaker); found != m_roles.end() && found->second)
        found->second->Node().SetAsLastSibling();
}

void StoryRoles::Blink() {
    for (FrameAnim& eyes : m_eyes) eyes.Run();
}

void StoryRoles::Clear() {
    for (const auto& [id, role] : m_roles) {
        if (!role) continue;
        for (const Ref<Graphic>& part : role->Node().GetInChildren<Graphic>(true)) AnimSystem::StopAnim(part->Node());
        role->Node().Destroy();
    }
    m_roles.clear();
    m_eyes.clear();
}
