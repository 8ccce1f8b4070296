#include "game/battle/figures/RenderRole.h"
#include "engine/animation/SkeletonFigure.h"
#include "engine/object/Clock.h"
#include "engine/render/Opacity.h"
#include "engine/render/SortingGroup.h"
#include "game/battle/figures/RoleBase.h"

COMPONENT(RenderRole)

namespace {
constexpr float FadePerSecond = 4, GoneBelow = 0.01f; // of a fallen figure's opacity
constexpr int FirstLane = 110;                        // within the layer
constexpr float HudAboveHead = 0.15f;
constexpr float RecoilSeconds = 0.18f, RecoilWay = 0.22f;
}

void RenderRole::OnCreate() {
    Scenode& model = Node().Get("model");
    m_skeleton = model.Get<SkeletonFigure>();
    m_skeletonScale = model.LocalScale();
    m_hud = Node().GetOrAdd<RoleItemLogic>();
    if (const Ref<Scenode> ground = Node().Find("ground")) m_shadow = ground->GetOrAdd<Opacity>();
    m_skeleton->Completed.AddFor(this, [this](const std::string&, int) {
        if (m_idlesNext) PlayIdle();
    });
}

void RenderRole::SetRenderScale(Vec3 scale) {
    m_skeleton->Node().SetLocalScale(m_skeletonScale * scale);
    Oldscale = scale;
    const Ref<Scenode> hud = Node().Find("HUDCanvas/HUD");
    if (!hud || !m_skeleton->Figure()) return;
    const Scenode& canvas = *hud->Parent();
    const float head = m_skeleton->Figure()->restArea.max.y / CanvasPerWorld * m_skeleton->Node().LocalScale().y;
    hud->SetLocalPosition({0, (head + HudAboveHead - canvas.LocalPosition().y) / canvas.LocalScale().y});
}

void RenderRole::KeepPlace() {
    m_home = Node().Parent();
    m_homePlace = Node().LocalPosition();
    Oldscale = Node().LocalScale();
}

void RenderRole::PutBack() {
    if (!m_home) return;
    Node().SetParent(m_home, false);
    Node().SetLocalPosition(m_homePlace);
    Node().SetLocalScale(Oldscale);
}

void RenderRole::SetLayer(std::string layer, int order) {
    Node().GetOrAdd<SortingGroup>().Set(std::move(layer), order);
}

void RenderRole::StandInLane(int lane) { SetLayer("RoleLayer", FirstLane + lane); }
void RenderRole::StandBeforeLanes() { SetLayer("RoleLayer", FirstLane + Lanes); }

void RenderRole::LookLeft(bool isLeft) {
    m_looksLeft = isLeft;
    const Vec3 turn{0, isLeft ? 180.f : 0.f, 0};
    Node().SetLocalEuler(turn);
    if (const Ref<Scenode> hud = Node().Find("HUDCanvas")) hud->SetLocalEuler(turn);
}

void RenderRole::ActiveHUD(bool isActive) { m_hud->SetBloodActive(isActive && aniState != RoleState::OP_DIE); }

void RenderRole::PlayAniLoop(std::string_view clip) {
    m_idlesNext = true;
    m_skeleton->Play(clip);
}
void RenderRole::PlayMove(std::string_view clip) {
    m_idlesNext = false;
    m_skeleton->Play(clip);
}
void RenderRole::PlayIdle() {
    m_idlesNext = false;
    m_skeleton->Play("idle", true);
}

void RenderRole::PlayDead() {
    aniState = RoleState::OP_DIE;
    ActiveHUD(false);
    Fall();
}
void RenderRole::Fall() {
    m_falls = true;
    PlayMove("die");
}

void RenderRole::Pause() { m_skeleton->SetSpeed(0); }
void RenderRole::Resume() { m_skeleton->SetSpeed(1); }

void RenderRole::OnFrame() {
    if (m_recoil > 0)
        m_recoil = std::max(m_recoil - Clock::Delta() / RecoilSeconds, 0.f);
    else if (!m_falls || m_opacity == 0)
        return;

    // A falling figure begins to fade when it lies on the ground.
    if (m_falls && m_skeleton->Time() >= m_skeleton->EndTime())
        m_opacity *= std::max(1 - FadePerSecond * Clock::Delta(), 0.f);
    if (m_opacity < GoneBelow) m_opacity = 0;
    const float light = 1 + 1.5f * m_recoil;
    m_skeleton->Node().SetLocalPosition({-RecoilWay * m_recoil, 0});
    m_skeleton->SetTint({light, light, light, m_opacity});
    if (m_falls && m_shadow) m_shadow->Set(m_opacity);
    if (m_opacity == 0) Node().SetLocalPosition(RoleBase::Parked);
}
