#pragma once
#include "game/battle/figures/RoleItemLogic.h"

class Opacity;
class RenderFsmManage;
class SkeletonFigure;

/// What a figure is busy with.
enum class RoleState {
    OP_NONE = -1,
    OP_BORN = 1,
    OP_IDLE = 2,
    OP_HURT = 4,
    OP_DIE = 5,
    OP_ATTACK_1 = 9,
    OP_ATTACK_2 = 10,
    OP_ATTACK_3 = 11
};

/// The figure of a hero or an enemy on the battlefield: what it does, how it looks, and the bars over its head.
class RenderRole : public Component {
public:
    /// The size that the figure takes when it is shown.
    Vec3 Oldscale{1, 1, 1};
    /// A figure itself only sets OP_DIE; the other states are for `RoleAI`, if it has one.
    RoleState aniState{};
    std::shared_ptr<RenderFsmManage> RoleAI;

    /// Sizes the body alone. The bars over its head keep their size, and stay close to the head.
    void SetRenderScale(Vec3 scale);
    /// Remembers where the figure stands, for `PutBack`.
    void KeepPlace();
    void PutBack();
    /// That place in the world, wherever the figure is now.
    Vec3 Home() const { return m_home ? m_home->ToWorld() * m_homePlace : Node().Position(); }
    /// Sets the order in which figures are drawn.
    void SetLayer(std::string layer, int order);
    /// Each lane is drawn before the one above it, and the figure that acts before all of them.
    void StandInLane(int lane);
    void StandBeforeLanes();
    /// Turns without mirroring what stands over the head. Figures come looking to the right.
    void LookLeft(bool isLeft);
    bool LooksLeft() const { return m_looksLeft; }
    /// Hides the figure by its size, because the effects on an inactive one would stop.
    void SetShown(bool isShown) { Node().SetLocalScale(isShown ? Oldscale : Vec3()); }

    /// What is played while this one fights, in place of the usual tune; empty for most.
    const std::string& Music() const { return m_music; }

    RoleItemLogic& Hud() const { return *m_hud; }
    /// Shows or hides life and energy. Fallen figures have none.
    virtual void ActiveHUD(bool isActive);

    /// Once, then back to idling.
    void PlayAniLoop(std::string_view clip);
    /// Once, and stays in the last pose.
    void PlayMove(std::string_view clip);
    void PlayIdle();
    /// Falls, fades and is gone.
    virtual void PlayDead();
    void Pause();
    void Resume();
    /// A flash and a step back, as a blow lands.
    void Recoil() { m_recoil = 1; }

protected:
    void Fall();

private:
    SETTINGS(RenderRole, m_music)
    void OnCreate() override;
    void OnFrame() override;

    std::string m_music;
    Ref<SkeletonFigure> m_skeleton;
    Ref<RoleItemLogic> m_hud;
    Ref<Opacity> m_shadow; // none on the ground
    Vec3 m_skeletonScale{1, 1, 1};
    Ref<Scenode> m_home;
    Vec3 m_homePlace;
    bool m_looksLeft = false, m_idlesNext = false, m_falls = false;
    float m_opacity = 1, m_recoil = 0;
};
