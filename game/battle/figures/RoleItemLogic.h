#pragma once
#include "engine/object/Scenode.h"

class Image;
class Text;

/// What stands over a fighter's head: life, energy, and before the fight the level and the camp.
///
/// A blow takes its part of the life at once; the paler bar behind follows when the last blow has landed.
class RoleItemLogic : public Component {
public:
    int64_t Uuid = 0;

    /// Shows life in the enemies' colour.
    void SetEnemy();
    void SetBloodActive(bool isActive);
    void SetLevelActive(bool isActive);
    void ResetLevel(int level, int campID);
    /// The level alone, as before a fight.
    void ShowLevel(int level, int campID);

    void Resetblood(float maxblood, float maxEnery, float curHp, float curEnery);
    /// What the bar shows now.
    float Blood() const;
    void AddBlood(float value);
    void SubtractBlood(float value, bool lastAtk);
    void AddEnery(float value);
    void SubtractEnery(float value) { AddEnery(-value); }

private:
    void OnCreate() override;
    void OnFrame() override;

    Ref<Scenode> m_blood, m_level;
    Ref<Image> m_hpBar, m_hpTransitionBar, m_eneryBar, m_levelCampImg;
    Ref<Text> m_levelText;
    float m_maxBlood = 1, m_maxEnery = 1;
    float m_transitionFrom = 0, m_transitionTime = -1; // seconds since the paler bar began to follow; below 0: it rests
};
