#pragma once
#include "client/tables/DataBasePlus.h"

struct audioCSVData;
struct born_animationCSVData;
struct buff_showCSVData;
struct camera_shakeCSVData;
struct characterCSVData;
struct client_res_animCSVData;
struct client_res_anim_photoCSVData;
struct enemyarmyCSVData;
struct skill_buffCSVData;
struct skill_bulletCSVData;
struct skill_effect_resCSVData;
struct skill_showCSVData;
struct skill_show_photoCSVData;
struct skillconfigCSVData;

/// How skills, figures, effects and sounds of a fight look, as the tables say. Read together when the first of them is
/// needed. To read a row, include its table.
struct BattleDataManager {
    TableById<skillconfigCSVData> Skill;
    TableById<skill_effect_resCSVData> Effect;
    TableById<skill_showCSVData> SkillShow;
    TableById<skill_show_photoCSVData> SkillPhoto;
    TableById<client_res_anim_photoCSVData> SkillPhotoAnim;
    TableById<characterCSVData> CharacterData;
    TableById<client_res_animCSVData> AnimData;
    TableById<enemyarmyCSVData> EnemyData;
    TableById<born_animationCSVData> BornAnimData;
    TableById<skill_buffCSVData> BuffData;
    TableById<buff_showCSVData> BuffShow;
    TableById<camera_shakeCSVData> ShakeData;
    TableById<skill_bulletCSVData> BulletData;
    TableById<audioCSVData> AudioData;

    static const BattleDataManager& Tables();
};
