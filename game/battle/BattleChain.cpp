#include "game/battle/BattleChain.h"
#include "engine/object/Guard.h"
#include "game/battle/BattleTables.h"
#include "game/battle/SkillPlaces.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "tables/audio.h"
#include "tables/buff_show.h"
#include "tables/skill_buff.h"
#include "tables/skill_bullet.h"
#include "tables/skill_effect_res.h"
#include "tables/skill_show.h"
#include "tables/skillconfig.h"

namespace {
constexpr float WithoutSkill = 500; // how long a stage without a skill lasts
constexpr int NoSound = 1;
constexpr int AttackChannel = 10, HitChannel = 20;

/// Lists of the tables may be shorter than what they are for: the last entry then counts for the rest.
template<class T> T At(const std::vector<T>& list, size_t index) {
    return list.empty() ? T() : list[std::min(index, list.size() - 1)];
}
float HitTime(const MultiAttackSkillContent& stage, int number) {
    return stage.ExecuteSkillShow
               ? static_cast<float>(At(stage.ExecuteSkillShow->onhit_time, static_cast<size_t>(number)))
               : 0;
}
}

void BattleChain::Start(BattleReportManager::Stages stages, CallBack<> over) {
    CancelSteps();
    m_stages = std::move(stages);
    m_over = std::move(over);
    Next();
}

void BattleChain::Stop() {
    CancelSteps();
    m_stages.clear();
    m_over = {};
    m_isSkipped = false;
}

/// Drops the steps that were still to come, and shows all figures in their places again.
void BattleChain::CancelSteps() {
    const bool isBusy = m_afterFilm || !m_steps.empty();
    m_steps.clear();
    m_afterFilm = nullptr;
    m_now = 0;
    if (!isBusy) return;
    m_picture.EndFilm();
    m_picture.Darken(nullptr);
    for (const Ref<RoleBase>& role : BattleRoleInfoMgr::Instance().AllRolesInBattle) {
        if (!role || !role->Render || role->IsDead) continue;
        m_picture.Pause(*role, false);
        m_picture.GoHome(*role);
        m_picture.ShowHud(*role, true);
    }
}

void BattleChain::After(float delay, std::function<void()> run) {
    if (delay <= 0) return run();
    Later(delay, std::move(run));
}

void BattleChain::Later(float delay, std::function<void()> run) {
    const float at = m_now + delay;
    const auto later = std::ranges::upper_bound(m_steps, at, {}, &Step::at);
    m_steps.insert(later, {at, std::move(run)});
}

void BattleChain::Advance(float milliseconds) {
    if (m_afterFilm) {
        if (m_picture.IsFilming()) return;
        std::exchange(m_afterFilm, nullptr)();
    }
    const float end = m_now + milliseconds;
    while (!m_afterFilm && !m_steps.empty() && m_steps.front().at <= end) {
        const Step step = std::move(m_steps.front());
        m_steps.erase(m_steps.begin());
        m_now = step.at;
        Guard("a step of a battle", step.run);
    }
    if (m_afterFilm) return;
    m_now = end;
    if (m_steps.empty() && m_over) Next(); // a step has failed that should have begun the next stage
}

void BattleChain::Next() {
    while (!m_stages.empty() && !m_isSkipped) {
        const auto stage = std::make_shared<const MultiAttackSkillContent>(std::move(m_stages.front()));
        m_stages.pop_front();
        if (Open(stage)) return;
    }
    for (const MultiAttackSkillContent& stage : std::exchange(m_stages, {})) Settle(stage);
    std::exchange(m_over, {})();
}

/// Changes the life of all figures by what a stage does that isn't played.
void BattleChain::Settle(const MultiAttackSkillContent& stage) {
    const auto settle = [this](const MultiAttackReportItem& item, int64_t hp) {
        if (!item.Defender || item.Defender->Hp <= 0) return;
        item.Defender->ChangeHp(hp);
        m_picture.ChangeHp(*item.Defender, hp);
    };
    for (const MultiAttackReportItem& item : stage.LastingList)
        if (item.buffStatus == BuffStatus::Ing && !item.Hp.empty()) settle(item, item.Hp.back());
    for (const auto* list : {&stage.SkillReportList, &stage.NoskillReportList})
        for (const MultiAttackReportItem& item : *list)
            for (const int64_t hp : item.Hp) settle(item, hp);
}

bool BattleChain::Open(const Stage& stage) {
    const auto isOut = [](const Ref<RoleBase>& role) { return !role || role->IsDead; };
    if (isOut(stage->Atker))
        Log::Error("a battle gives a turn to somebody who isn't there, with skill ", stage->SkillId);
    PlayLasting(*stage);
    if (isOut(stage->Atker)) return false;
    if (std::ranges::all_of(stage->Defer, isOut)) {
        Log::Error("nobody is there whom skill ", stage->SkillId, " could meet");
        return false;
    }
    if (stage->SkillId == 0) {
        PlayOthers(*stage);
        Later(WithoutSkill, [this] { Next(); });
        return true;
    }

    HideRoles(stage);
    m_picture.ShowHud(*stage->Atker, false);
    const skill_showCSVData* start = stage->StartSkillShow;
    if (start && !start->animation_name.empty()) m_picture.Play(*stage->Atker, start->animation_name);
    After(start ? static_cast<float>(start->skill_start_delay) : 0, [this, stage] { Approach(stage); });
    return true;
}

void BattleChain::Approach(const Stage& stage) {
    const SkillPlaces::Goal goal = SkillPlaces::WhereTo(*stage);
    if (!goal.moves) return Execute(stage);
    const auto seconds = static_cast<float>(stage->SkillConfig->run_time) / 1000;
    m_picture.Run(*stage->Atker, goal.target ? stage->SkillConfig->run_anim : "", goal.target, goal.beside, seconds);
    After(static_cast<float>(stage->SkillConfig->run_time), [this, stage] { Execute(stage); });
}

void BattleChain::Execute(const Stage& stage) {
    const skill_showCSVData* show = stage->ExecuteSkillShow;
    if (!show) { // nothing to see, but it happens
        Strike(stage);
        m_picture.GoHome(*stage->Atker);
        return End(stage);
    }
    if (show->animation_name.empty())
        Log::Error("出错了，技能ID：", stage->SkillId, "对应的动作名为空！！");
    else
        m_picture.Play(*stage->Atker, show->animation_name);

    const auto strike = [this, stage, show] {
        Strike(stage);
        After(static_cast<float>(show->skill_show_time), [this, stage] {
            m_picture.GoHome(*stage->Atker);
            End(stage);
        });
    };
    if (show->cg_path.empty() || show->cg_path == "0") return strike();
    After(show->cg_delay, [this, stage, strike, show] {
        const std::vector<Ref<RoleBase>> all = BattleRoleInfoMgr::Instance().AllRolesInBattle;
        for (const Ref<RoleBase>& role : all) m_picture.ShowHud(*role, false);
        m_picture.Pause(*stage->Atker, true);
        m_picture.StartFilm(show->cg_path);
        m_afterFilm = [this, stage, strike, all] {
            m_picture.EndFilm();
            m_picture.Pause(*stage->Atker, false);
            for (const Ref<RoleBase>& role : all) m_picture.ShowHud(*role, true);
            strike();
        };
    });
}

void BattleChain::Strike(const Stage& stage) {
    PlayEffects(*stage);
    PlayHits(*stage);
    PlayOthers(*stage);
}

void BattleChain::End(const Stage& stage) {
    m_picture.ShowHud(*stage->Atker, true);
    const skill_showCSVData* show = stage->ExecuteSkillShow;
    Later(show ? static_cast<float>(show->skill_end_delay) : 0, [this] { Next(); });
}

void BattleChain::HideRoles(const Stage& stage) {
    const skill_showCSVData* show = stage->ExecuteSkillShow;
    if (!show) return;
    for (size_t i = 0; i < show->import_target.size(); ++i)
        After(static_cast<float>(At(show->hide_time, i)),
              [this, stage, code = show->import_target[i]] { HideRoles(*stage, code); });
}

/// The code says who is shown: 0 all, 1 the attacker, 2 the targets, 3 both, 4 nobody.
void BattleChain::HideRoles(const MultiAttackSkillContent& stage, int code) {
    if (code < 0 || code > 4) return;
    m_picture.Darken(code == 0 ? nullptr : stage.Atker);
    const auto isMet = [&](const Ref<RoleBase>& role) {
        return std::ranges::find(stage.Defer, role) != stage.Defer.end();
    };
    for (const Ref<RoleBase>& role : BattleRoleInfoMgr::Instance().AllRolesInBattle) {
        if (!role) continue;
        const bool isAttacker = role == stage.Atker, isTarget = (code == 2 || code == 3) && isMet(role);
        if (code == 1 && isAttacker) continue;
        m_picture.Show(*role, code == 0 || isTarget || (code == 3 && isAttacker));
        m_picture.ShowHud(*role, code == 0 || (isTarget && !(code == 3 && isAttacker)));
    }
}

void BattleChain::PlayEffects(const MultiAttackSkillContent& stage) {
    const skill_showCSVData* show = stage.ExecuteSkillShow;
    const Ref<RoleBase> first = stage.Defer.empty() ? nullptr : stage.Defer.front();
    if (!show || !first || stage.SkillConfig->is_high_priority < 0 || stage.SkillConfig->is_high_priority > 1) return;
    if (!show->bullet_id.empty()) return PlayBullet(stage);

    if (show->photo_id > 0) m_picture.Portrait(show->photo_id);
    // The first 0 ends the effects, but not their sounds.
    const auto effects = static_cast<size_t>(std::ranges::find(show->effect_id, 0) - show->effect_id.begin());
    for (size_t i = 0; i < show->effect_id.size(); ++i) {
        // The layer before all shows the first effect, the one behind all the second.
        const int layer = At(show->effect_layer, i);
        if (layer < BattleEffect::WithAttacker || layer > BattleEffect::BehindAll) continue;
        const size_t entry = layer == BattleEffect::WithAttacker ? i : layer == BattleEffect::BeforeAll ? 0 : 1;
        const bool isMissing = entry >= effects;
        const auto delay =
            static_cast<float>(At(show->effct_delay, isMissing && layer == BattleEffect::BehindAll ? 0 : entry));
        PlaySound(show->ex_audio, delay, AttackChannel);
        if (isMissing) continue;

        const int id = show->effect_id[entry];
        const skill_effect_resCSVData* res = BattleDataManager::Tables().Effect.Find(id);
        if (!res) {
            Log::Error("no effect has the id ", id);
            continue;
        }
        After(delay, [this, effect = BattleEffect{res->res_path,
                                                  {res->offset_x, res->offset_y, res->offset_z},
                                                  stage.Atker,
                                                  SkillPlaces::Anchor(stage.Atker, first, At(show->effect_target, i)),
                                                  static_cast<BattleEffect::Layer>(layer)}] {
            if (effect.attacker) m_picture.Effect(effect);
        });
    }
}

void BattleChain::PlayBullet(const MultiAttackSkillContent& stage) {
    const skill_showCSVData& show = *stage.ExecuteSkillShow;
    const auto delay = static_cast<float>(At(show.bullet_delay, 0));
    PlaySound(show.ex_audio, delay, AttackChannel);
    const BattleDataManager& tables = BattleDataManager::Tables();
    const skill_bulletCSVData* bullet = tables.BulletData.Find(show.bullet_id[0]);
    const skill_effect_resCSVData* res = bullet ? tables.Effect.Find(bullet->ResID) : nullptr;
    if (!res) return Log::Error("no bullet has the id ", show.bullet_id[0]);
    After(delay, [this, from = stage.Atker, to = stage.Defer.front(), path = res->res_path, bullet = *bullet] {
        if (from && to)
            m_picture.Bullet(*from, *to, path,
                             {static_cast<float>(bullet.StartOffsetX), static_cast<float>(bullet.StartOffsetY)},
                             static_cast<float>(bullet.FlyTime) / 1000);
    });
}

void BattleChain::PlayHits(const MultiAttackSkillContent& stage) {
    const skill_showCSVData* show = stage.ExecuteSkillShow;
    const BattleDataManager& tables = BattleDataManager::Tables();
    const skill_effect_resCSVData* res = show ? tables.Effect.Find(show->onhit_effect_id) : nullptr;
    for (const Ref<RoleBase>& target : stage.Defer) {
        int number = 0, buffs = 0;
        const auto isHis = [&](const MultiAttackReportItem& item) { return item.Defender == target; };
        const auto count = std::ranges::count_if(stage.SkillReportList, isHis);
        for (const MultiAttackReportItem& hit : stage.SkillReportList) {
            if (!isHis(hit)) continue;
            const float time = HitTime(stage, number);
            if (hit.buffStatus != BuffStatus::NoBuff) ChangeBuff(hit, HitTime(stage, buffs++));
            if (res)
                After(time,
                      [this, target, path = res->res_path, offset = Vec3(res->offset_x, res->offset_y, res->offset_z)] {
                          if (target) m_picture.HitEffect(*target, path, offset);
                      });
            const auto index = static_cast<size_t>(number);
            if (show && index < show->camera_shake_id.size() && show->camera_shake_id[index] > 0)
                After(static_cast<float>(At(show->camera_shake_delay, index)),
                      [this, id = show->camera_shake_id[index]] { m_picture.Shake(id); });
            Land(stage, hit, number, number + 1 == count);
            ++number;
        }
    }
}

void BattleChain::PlayOthers(const MultiAttackSkillContent& stage) {
    int number = 0;
    for (const MultiAttackReportItem& item : stage.NoskillReportList) {
        if (item.buffStatus != BuffStatus::NoBuff) ChangeBuff(item, 0);
        Land(stage, item, item.IsMissed ? 0 : number, false);
        ++number;
    }
}

/// Buffs act as the stage opens.
void BattleChain::PlayLasting(const MultiAttackSkillContent& stage) {
    for (const MultiAttackReportItem& item : stage.LastingList) {
        if (item.buffStatus == BuffStatus::Remove) m_picture.RemoveBuff(*item.Defender, item.buffId);
        if (item.buffStatus == BuffStatus::Ing && !item.Hp.empty()) Change(stage, item, item.Hp.back(), 0, true);
    }
}

void BattleChain::Land(const MultiAttackSkillContent& stage, const MultiAttackReportItem& item, int number,
                       bool isLast) {
    for (const int64_t change : item.Anger) m_picture.ChangeEnergy(*item.Defender, change);
    for (const int64_t change : item.Hp) Change(stage, item, change, number, isLast);
    if (item.IsMissed)
        After(HitTime(stage, number) +
                  static_cast<float>(stage.ExecuteSkillShow ? stage.ExecuteSkillShow->flytext_delay : 0),
              [this, role = item.Defender] {
                  if (role) m_picture.Number(*role, ArtFontType::OP_FONT_MISS, 0);
              });
}

/// Lost life is subtracted at once, though the bar shows it later. Gained life is added when the bar shows it.
void BattleChain::Change(const MultiAttackSkillContent& stage, const MultiAttackReportItem& item, int64_t hp,
                         int number, bool isLast) {
    const Ref<RoleBase> role = item.Defender;
    if (hp == 0 || role->IsDead) return;
    const skill_showCSVData* show = stage.ExecuteSkillShow;
    const float time = HitTime(stage, number);
    const ArtFontType font = hp > 0           ? ArtFontType::OP_FONT_HEAL
                             : item.IsCritica ? ArtFontType::OP_FONT_CRIT
                                              : ArtFontType::OP_FONT_DAMAGE;
    After(time + static_cast<float>(show ? show->flytext_delay : 0), [this, role, font, hp] {
        if (role) m_picture.Number(*role, font, hp);
    });
    if (show) PlaySound(show->onhit_audio, time, HitChannel + number);
    if (hp > 0)
        return After(time, [this, role, hp] {
            if (!role) return;
            role->ChangeHp(hp);
            m_picture.ChangeHp(*role, hp);
        });

    role->ChangeHp(hp);
    After(time, [this, role, hp] {
        if (role) m_picture.ChangeHp(*role, hp);
    });
    After(time + static_cast<float>(show ? show->onhit_anim_delay : 0), [this, role, falls = isLast && role->Hp <= 0] {
        if (!role || role->IsDead) return;
        if (!falls) return m_picture.Play(*role, "hurt");
        role->IsDead = true;
        m_picture.Fall(*role);
    });
}

void BattleChain::ChangeBuff(const MultiAttackReportItem& item, float delay) {
    const BattleDataManager& tables = BattleDataManager::Tables();
    const skill_buffCSVData* buff = tables.BuffData.Find(item.buffId);
    if (!buff) return Log::Error("ID为 ：", item.buffId, "的BUFF不存在");
    const buff_showCSVData* show = tables.BuffShow.Find(static_cast<int>(buff->buffeffect));
    if (!show) return Log::Error("对应buffshowid为", buff->buffeffect, "的记录不存在");
    if (show->active_buff == 0) return;
    if (item.buffStatus == BuffStatus::Remove) return m_picture.RemoveBuff(*item.Defender, item.buffId);
    if (item.buffStatus != BuffStatus::Add) return;
    const skill_effect_resCSVData* res = tables.Effect.Find(show->active_buff);
    if (!res) return Log::Error("no effect has the id ", show->active_buff);
    After(delay, [this, role = item.Defender, id = item.buffId, path = res->res_path] {
        if (role && !role->IsDead) m_picture.AddBuff(*role, id, path);
    });
}

void BattleChain::PlaySound(int id, float delay, int channel) {
    if (id <= NoSound) return;
    const audioCSVData* row = BattleDataManager::Tables().AudioData.Find(id);
    if (!row || row->res_path.empty()) return Log::Error("no sound has the id ", id);
    After(delay + static_cast<float>(row->audio_delay),
          [this, name = row->res_path, channel, volume = static_cast<float>(row->sound_volume) / 100] {
              m_picture.Sound(name, channel, volume);
          });
}
