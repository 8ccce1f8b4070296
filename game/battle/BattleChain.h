#pragma once
#include "client/events/Callbacks.h"
#include "game/battle/BattlePicture.h"
#include "game/battle/BattleReportManager.h"
#include <functional>

/// Plays a reported battle, stage by stage: what happens at which millisecond. Each stage calls the next one.
///
///     m_chain.Start(std::move(report.stages), {this, [this] { BattleOver(); }});
///     m_chain.Advance(Clock::Delta() * 1000);            // every frame
class BattleChain {
public:
    explicit BattleChain(BattlePicture& picture) : m_picture(picture) {}

    /// Replaces what it plays now.
    void Start(BattleReportManager::Stages stages, CallBack<> over);
    /// Lets the present stage end. Of the rest, only the life that it costs is shown.
    void Skip() { m_isSkipped = true; }
    bool IsSkipped() const { return m_isSkipped; }
    void Stop();
    void Advance(float milliseconds);
    /// Runs a function after so many milliseconds of the battle, unless `Start` or `Stop` comes first.
    void Later(float delay, std::function<void()> run);

private:
    using Stage = std::shared_ptr<const MultiAttackSkillContent>;
    struct Step {
        float at;
        std::function<void()> run;
    };

    void CancelSteps();
    /// After so many milliseconds; at once when there are none.
    void After(float delay, std::function<void()> run);

    // A stage, in its order.
    void Next();
    void Settle(const MultiAttackSkillContent& stage);
    bool Open(const Stage& stage);
    void Approach(const Stage& stage);
    void Execute(const Stage& stage);
    void Strike(const Stage& stage);
    void End(const Stage& stage);

    void HideRoles(const Stage& stage);
    void HideRoles(const MultiAttackSkillContent& stage, int code);
    void PlayEffects(const MultiAttackSkillContent& stage);
    void PlayBullet(const MultiAttackSkillContent& stage);
    void PlayHits(const MultiAttackSkillContent& stage);
    void PlayOthers(const MultiAttackSkillContent& stage);
    void PlayLasting(const MultiAttackSkillContent& stage);
    void Land(const MultiAttackSkillContent& stage, const MultiAttackReportItem& item, int number, bool isLast);
    void Change(const MultiAttackSkillContent& stage, const MultiAttackReportItem& item, int64_t hp, int number,
                bool isLast);
    void ChangeBuff(const MultiAttackReportItem& item, float delay);
    void PlaySound(int id, float delay, int channel);

    BattlePicture& m_picture;
    BattleReportManager::Stages m_stages;
    CallBack<> m_over;
    std::vector<Step> m_steps; // what is to come, the earliest first
    float m_now = 0;
    bool m_isSkipped = false;
    std::function<void()> m_afterFilm;
};
