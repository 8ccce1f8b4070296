#include "game/battle/Battlefield.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/components/HUDParentScript.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "game/battle/BattleTables.h"
#include "game/battle/effects/CameraShaker.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/battle/figures/RenderRole.h"
#include "tables/camera_shake.h"
#include "tables/client_res_anim_photo.h"
#include "tables/skill_effect_res.h"
#include "tables/skill_show.h"
#include "tables/skill_show_photo.h"

namespace {
const std::string GatherLight = "gather_light";
constexpr float BackSeconds = 0.18f, BuffFadeSeconds = 0.2f, BulletRestSeconds = 0.2f;
constexpr float Darkness = 0.72f, DarkenSeconds = 0.2f, LightRestSeconds = 0.15f;
constexpr Quat HalfRound{0, 1, 0, 0};
constexpr int MusicChannel = 0;

Scenode& Figure(const RoleBase& role) { return role.Render->Node(); }
}

void Battlefield::Expect(const BattleReportManager::Stages& stages) {
    const BattleDataManager& tables = BattleDataManager::Tables();
    const auto expect = [&](const auto* row) {
        if (row) effects.Expect(row->res_path);
    };
    effects.Expect(GatherLight);
    for (const MultiAttackSkillContent& stage : stages) {
        const skill_showCSVData* show = stage.ExecuteSkillShow;
        if (!show) continue;
        for (const int effect : show->effect_id) expect(tables.Effect.Find(effect));
        expect(tables.Effect.Find(show->onhit_effect_id));
        if (const skill_show_photoCSVData* photo = tables.SkillPhoto.Find(show->photo_id))
            expect(tables.SkillPhotoAnim.Find(photo->photo_id));
    }
}

void Battlefield::PlayMusic() {
    for (const Ref<RoleBase>& role : BattleRoleInfoMgr::Instance().AllRolesInBattle)
        if (role && !role->Render->Music().empty()) {
            AudioPlayManager::PlayMusic2D(role->Render->Music(), MusicChannel);
            return;
        }
}

void Battlefield::Cheer(TeamSide winners) {
    for (const Ref<RoleBase>& role : BattleRoleInfoMgr::Instance().AllRolesInBattle)
        if (role && role->Render && !role->IsDead && role->teamSide == winners) Play(*role, "win");
}

void Battlefield::Play(RoleBase& role, const std::string& clip) {
    role.Render->PlayAniLoop(clip);
    if (clip == "hurt") role.Render->Recoil();
}

void Battlefield::Run(RoleBase& role, const std::string& clip, Ref<RoleBase> target, float beside, float seconds) {
    // The target may still be on its way back from its own attack.
    const Vec3 place = target ? target->Render->Home() + Vec3(beside, 0) : Vec3();
    if (m_light) m_light->DestroyAfter(LightRestSeconds);
    if (!clip.empty()) role.Render->PlayMove(clip);
    role.Render->StandBeforeLanes();
    AnimSystem::StopAnim(Figure(role));
    // An attacker who runs behind the target turns round.
    const bool looksLeft = target && target->teamSide != role.teamSide ? beside > 0 : role.Render->LooksLeft();
    AnimSystem::Move(
        {.target = Figure(role),
         .to = place,
         .time = seconds,
         .curve = InterpType::OutQuad,
         .isLocal = false,
         .done = {role.Render.Get(), [&figure = *role.Render, looksLeft] { figure.LookLeft(looksLeft); }}});
}

void Battlefield::GoHome(RoleBase& role) {
    const Vec3 from = Figure(role).Position();
    AnimSystem::StopAnim(Figure(role));
    role.Render->PutBack();
    role.Render->LookLeft(role.teamSide == TeamSide::OP_RIGHT);
    role.Render->StandInLane(role.Lane());
    const Vec3 home = Figure(role).Position();
    if ((home - from).Length() > 0.01f)
        AnimSystem::Move({.target = Figure(role),
                          .from = from,
                          .to = home,
                          .time = BackSeconds,
                          .curve = InterpType::OutQuad,
                          .isLocal = false});
}

void Battlefield::Fall(RoleBase& role) {
    for (const auto& [id, effect] : role.buffList)
        if (effect) effect->DestroyAfter(BuffFadeSeconds);
    role.Render->PlayDead();
}

void Battlefield::Pause(RoleBase& role, bool isPaused) { isPaused ? role.Render->Pause() : role.Render->Resume(); }
void Battlefield::Show(RoleBase& role, bool isShown) { role.Render->SetShown(isShown); }
void Battlefield::ShowHud(RoleBase& role, bool isShown) { role.Render->ActiveHUD(isShown); }

void Battlefield::Darken(Ref<RoleBase> around) {
    if (const Ref<Scenode> veil = Scenode::FindActive("BlackImage"))
        AnimSystem::AlphaTo({.target = veil, .to = around ? Darkness : 0, .time = DarkenSeconds});
    if (m_light) m_light->DestroyAfter(LightRestSeconds);
    m_light = around ? effects.CreateAttackEffect(Figure(*around).Position(), GatherLight,
                                                  Scenode::FindActive("SkillBackLayer"))
                     : nullptr;
}

void Battlefield::Number(RoleBase& role, ArtFontType kind, int64_t value) {
    // A new number pushes those before it up.
    Scenode& hud = Figure(role).Get("HUDCanvas");
    for (int i = 0; i < hud.ChildCount(); ++i)
        if (Scenode& child = hud.Child(i); child.Get<HUDParentScript>())
            child.SetLocalPosition(child.LocalPosition() + Vec3(0, kind == ArtFontType::OP_FONT_CRIT ? 4.6f : 1.7f));
    ArtFontHelper::InistantiageArtObj(hud, kind, Str(value));
}

void Battlefield::ChangeHp(RoleBase& role, int64_t change) {
    if (change < 0)
        role.Render->Hud().SubtractBlood(-static_cast<float>(change), true);
    else
        role.Render->Hud().AddBlood(static_cast<float>(change));
}
void Battlefield::ChangeEnergy(RoleBase& role, int64_t change) {
    role.ChangeEnergy(change);
    role.Render->Hud().AddEnery(static_cast<float>(change));
}

void Battlefield::AddBuff(RoleBase& role, int buff, const std::string& path) {
    role.buffList[buff] = effects.CreateBuffEffect(Figure(role).Position(), path, Figure(role));
}
void Battlefield::RemoveBuff(RoleBase& role, int buff) {
    if (const auto found = role.buffList.find(buff); found != role.buffList.end() && found->second)
        found->second->DestroyAfter(BuffFadeSeconds);
}

void Battlefield::Effect(const BattleEffect& effect) {
    Vec3 place;
    for (const Ref<RoleBase>& role : effect.at)
        if (role) place += Figure(*role).Position() * (1 / static_cast<float>(effect.at.size()));
    const bool isMirrored = effect.attacker->Render->LooksLeft();
    if (effect.layer == BattleEffect::WithAttacker) {
        const Ref<Scenode> shown =
            effects.CreateAttackEffect(place + effect.offset, effect.path, Figure(*effect.attacker));
        if (shown && isMirrored) shown->SetLocalRotation({});
        return;
    }
    const bool isBefore = effect.layer == BattleEffect::BeforeAll;
    const Ref<Scenode> layer = Scenode::FindActive(isBefore ? "SkillFrontLayer" : "SkillBackLayer");
    const Ref<Scenode> shown = effects.CreateAttackEffect(place + effect.offset, effect.path, layer);
    if (shown && isMirrored) shown->SetLocalRotation(HalfRound);
}

void Battlefield::HitEffect(RoleBase& role, const std::string& path, Vec3 offset) {
    effects.CreateAttackEffect(Figure(role).Position() + offset, path, Figure(role));
}

void Battlefield::Bullet(RoleBase& from, RoleBase& to, const std::string& path, Vec2 offset, float seconds) {
    const bool isMirrored = from.Render->LooksLeft();
    const Vec2 start = Figure(from).Position().XY() + Vec2{isMirrored ? -offset.x : offset.x, offset.y},
               end = Figure(to).Position().XY() + Vec2{0, offset.y};
    const Ref<Scenode> bullet = effects.CreateAttackEffect(start, path, Figure(from), seconds + BulletRestSeconds);
    if (!bullet) return;
    if (isMirrored) bullet->SetLocalRotation({});
    AnimSystem::Move({.target = bullet, .from = Vec3(start), .to = end, .time = seconds, .isLocal = false});
}

void Battlefield::Shake(int cameraShake) {
    const camera_shakeCSVData* row = BattleDataManager::Tables().ShakeData.Find(cameraShake);
    if (!row) return Log::Error("no camera shake has the id ", cameraShake);
    const Ref<CameraShaker> camera = CameraShakerManager::GetCameraShaker("BattleCamera");
    if (!camera) return;
    if (m_shake) m_shake->Destroy(); // shakes don't add up, or the painted ground would end in sight
    m_shake = effects.CreateShakeEffect(static_cast<float>(row->ShakeTime) / 1000, camera->Node());
    if (m_shake)
        m_shake->Get<ScreenShake>()->range =
            Vec2(static_cast<float>(row->RangeX), static_cast<float>(row->RangeY)) * (1 / CanvasPerWorld);
}

void Battlefield::Portrait(int photo) { m_portrait.Play(photo); }

void Battlefield::Sound(const std::string& name, int channel, float volume) {
    AudioPlayManager::PlayMusic2D(name, channel, {.volumeScale = volume, .isLoop = false, .fadeTime = 0});
}

void Battlefield::StartFilm(const std::string& name) {
    const Ref<Scenode> player = Scenode::FindActive("VideoPlayer");
    m_film = player ? player->Get<VideoPlayer>() : nullptr;
    const auto clip = OrNone([&] { return ResourceManager::Hold<VideoClip>(name); });
    if (!m_film || !clip) return;
    m_film->SetClip(clip);
    m_film->Play();
}
bool Battlefield::IsFilming() const { return m_film && m_film->IsPlaying(); }
void Battlefield::EndFilm() {
    if (m_film) m_film->Stop();
}
