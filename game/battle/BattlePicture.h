#pragma once
#include "client/ui/components/ArtFontHelper.h"
#include "engine/object/Math.h"
#include "game/battle/figures/RoleBase.h"
#include <string>
#include <vector>

/// An effect that comes with a blow or a spell.
struct BattleEffect {
    enum Layer { WithAttacker, BeforeAll, BehindAll };

    std::string path; // its template
    Vec3 offset;
    Ref<RoleBase> attacker;
    std::vector<Ref<RoleBase>> at; // in the middle of these; in the middle of the scene when empty
    Layer layer = WithAttacker;
};

/// All that a battle can show. `BattleChain` calls it in time, and `Battlefield` draws it.
class BattlePicture {
public:
    virtual ~BattlePicture() = default;

    virtual void Play(RoleBase& role, const std::string& clip) = 0; // once, then back to idling
    /// To a place `beside` the target, or without one to the middle of the scene.
    virtual void Run(RoleBase& role, const std::string& clip, Ref<RoleBase> target, float beside, float seconds) = 0;
    virtual void GoHome(RoleBase& role) = 0;
    virtual void Fall(RoleBase& role) = 0;
    virtual void Pause(RoleBase& role, bool isPaused) = 0;
    virtual void Show(RoleBase& role, bool isShown) = 0;
    virtual void ShowHud(RoleBase& role, bool isShown) = 0;
    /// Darkens the scene around a figure that uses a skill; null lights it again.
    virtual void Darken(Ref<RoleBase> around) = 0;

    virtual void Number(RoleBase& role, ArtFontType kind, int64_t value) = 0;
    virtual void ChangeHp(RoleBase& role, int64_t change) = 0;
    virtual void ChangeEnergy(RoleBase& role, int64_t change) = 0;
    virtual void AddBuff(RoleBase& role, int buff, const std::string& path) = 0;
    virtual void RemoveBuff(RoleBase& role, int buff) = 0;

    virtual void Effect(const BattleEffect& effect) = 0;
    virtual void HitEffect(RoleBase& role, const std::string& path, Vec3 offset) = 0;
    virtual void Bullet(RoleBase& from, RoleBase& to, const std::string& path, Vec2 offset, float seconds) = 0;
    virtual void Shake(int cameraShake) = 0;
    virtual void Portrait(int photo) = 0;
    virtual void Sound(const std::string& name, int channel, float volume) = 0;

    virtual void StartFilm(const std::string& name) = 0;
    /// While a film plays, the battle stands still.
    virtual bool IsFilming() const = 0;
    virtual void EndFilm() = 0;
};
