#include "game/battle/AnimPhotoItem.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/motion/AnimSystem.h"
#include "client/time/DelayManager.h"
#include "client/ui/components/ScenodeLuaHelper.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "game/battle/BattleTables.h"
#include "tables/client_res_anim_photo.h"
#include "tables/skill_show_photo.h"

namespace {
constexpr const char* HideLater = "battle portrait";
constexpr float ShownSeconds = 1.5f, SlideSeconds = 0.2f, SlideWay = 500;
}

void AnimPhotoItem::Play(int photo) {
    const BattleDataManager& tables = BattleDataManager::Tables();
    const skill_show_photoCSVData* row = tables.SkillPhoto.Find(photo);
    const client_res_anim_photoCSVData* look = row ? tables.SkillPhotoAnim.Find(row->photo_id) : nullptr;
    if (!look) return Log::Error("立绘表的ID不对，ID号为:", photo);
    if (!m_root) m_root = Scenode::FindActive("AnimPhotoPrefab");
    if (!m_root) return;
    Scenode& node = m_root->Get("AnimPhotoNode");

    Scenode& box = node.Get("view_mask/role_box");
    ScenodeLuaHelper::DeleteAllChild(box);
    if (const auto original = OrNone([&] { return ResourceManager::Hold<Template>(look->res_path); })) {
        Scenode& figure = original->Create(box);
        figure.SetLocalPosition(look->pos);
        figure.SetLocalScale(look->scale);
    }
    node.Get("anim_text").Get<Text>()->SetText(row->skill_dialog);
    node.SetActive(true);
    AnimSystem::StopAnim(node);
    AnimSystem::WixelMove(
        {.target = node, .from = Vec3(-SlideWay, 0), .to = {}, .time = SlideSeconds, .curve = InterpType::OutQuad});
    AnimSystem::WixelAlpha({.target = node,
                            .from = 1,
                            .to = 0,
                            .time = SlideSeconds,
                            .delay = ShownSeconds - SlideSeconds,
                            .isChild = true});
    DelayManager::Cancel(HideLater);
    DelayManager::Call(HideLater, ShownSeconds, {node, [&node] { node.SetActive(false); }});
}
