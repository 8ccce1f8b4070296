#pragma once
#include "game/battle/AnimPhotoItem.h"
#include "game/battle/BattlePicture.h"
#include "game/battle/BattleReportManager.h"
#include "game/battle/effects/GameEffectManager.h"

class VideoPlayer;

/// Shows a battle in the scene "BattleScene", with the figures that stand there.
class Battlefield : public BattlePicture {
public:
    /// Notes the effects that the battle will show, to load them in time.
    void Expect(const BattleReportManager::Stages& stages);
    GameEffectManager effects;

    /// Plays a boss's own music, if there is one.
    void PlayMusic();
    /// Makes the winners cheer.
    void Cheer(TeamSide winners);

    void Play(RoleBase& role, const std::string& clip) override;
    void Run(RoleBase& role, const std::string& clip, Ref<RoleBase> target, float beside, float seconds) override;
    void GoHome(RoleBase& role) override;
    void Fall(RoleBase& role) override;
    void Pause(RoleBase& role, bool isPaused) override;
    void Show(RoleBase& role, bool isShown) override;
    void ShowHud(RoleBase& role, bool isShown) override;
    void Darken(Ref<RoleBase> around) override;

    void Number(RoleBase& role, ArtFontType kind, int64_t value) override;
    void ChangeHp(RoleBase& role, int64_t change) override;
    void ChangeEnergy(RoleBase& role, int64_t change) override;
    void AddBuff(RoleBase& role, int buff, const std::string& path) override;
    void RemoveBuff(RoleBase& role, int buff) override;

    void Effect(const BattleEffect& effect) override;
    void HitEffect(RoleBase& role, const std::string& path, Vec3 offset) override;
    void Bullet(RoleBase& from, RoleBase& to, const std::string& path, Vec2 offset, float seconds) override;
    void Shake(int cameraShake) override;
    void Portrait(int photo) override;
    void Sound(const std::string& name, int channel, float volume) override;

    void StartFilm(const std::string& name) override;
    bool IsFilming() const override;
    void EndFilm() override;

private:
    AnimPhotoItem m_portrait;
    Ref<VideoPlayer> m_film;
    Ref<Scenode> m_light; // around the figure that uses a skill
    Ref<Scenode> m_shake; // of the camera
};
