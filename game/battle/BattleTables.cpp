#include "game/battle/BattleTables.h"
#include "engine/assets/AssetService.h"
#include "tables/audio.h"
#include "tables/born_animation.h"
#include "tables/buff_show.h"
#include "tables/camera_shake.h"
#include "tables/character.h"
#include "tables/client_res_anim.h"
#include "tables/client_res_anim_photo.h"
#include "tables/enemyarmy.h"
#include "tables/skill_buff.h"
#include "tables/skill_bullet.h"
#include "tables/skill_effect_res.h"
#include "tables/skill_show.h"
#include "tables/skill_show_photo.h"
#include "tables/skillconfig.h"

namespace {
template<class Row> void Read(TableById<Row>& table) { table = DataBasePlus::GetDicInt<Row>(); }

struct ReadTables : BattleDataManager {
    ReadTables() {
        Read(Skill);
        Read(Effect);
        Read(SkillShow);
        Read(SkillPhoto);
        Read(SkillPhotoAnim);
        Read(CharacterData);
        Read(AnimData);
        Read(EnemyData);
        Read(BornAnimData);
        Read(BuffData);
        Read(BuffShow);
        Read(ShakeData);
        Read(BulletData);
        Read(AudioData);
    }
};
}

const BattleDataManager& BattleDataManager::Tables() { return AssetService<ReadTables>(); }
