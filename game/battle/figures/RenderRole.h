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
    /// A figure itself only says that it has fallen; `RoleAI`, if anybody gives it one, goes by the rest.
    RoleState aniState{};
    std::shared_ptr<RenderFsmManage> RoleAI;

    /// Sizes the doll alone. What stands over its head keeps its size, and close to the head.
    void SetRenderScale(Vec3 scale);
    /// Remembers where the figure stands, for `PutBack`.
    void KeepPlace();
    void PutBack();
    /// Where that is in the world, wherever the figure is now.
    Vec3 Home() const { return m_home ? m_home->ToWorld() * m_homePlace : Node().Position(); }
    /// In front of whom it is drawn.
    void SetLayer(std::string layer, int order);
    /// Among the figures: each lane stands before the one above it, and whoever acts before all of them.
    void StandInLane(int lane);
    void StandBeforeLanes();
    /// Turns without mirroring what stands over the head. Figures come looking to the right.
    void LookLeft(bool isLeft);
    bool LooksLeft() const { return m_looksLeft; }
    /// Out of sight without falling asleep: what hangs on it goes on.
    void SetShown(bool isShown) { Node().SetLocalScale(isShown ? Oldscale : Vec3()); }

    /// What is played while this one fights, in place of the usual tune; empty for most.
    const std::string& Music() const { return m_music; }

    RoleItemLogic& Hud() const { return *m_hud; }
    /// Shows or hides life and energy. The dead have none.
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
    Ref<SkeletonFigure> m_doll;
    Ref<RoleItemLogic> m_hud;
    Ref<Opacity> m_shadow; // none on the ground
    Vec3 m_dollScale{1, 1, 1};
    Ref<Scenode> m_home;
    Vec3 m_homePlace;
    bool m_looksLeft = false, m_idlesNext = false, m_falls = false;
    float m_opacity = 1, m_recoil = 0;
};
