#pragma once
#include "client/ui/UIBaseScenode.h"
#include <functional>

namespace proto {
class GCOpenMissionStageBuf;
}

struct UIGame_level_reward_nilc : UIBaseNilc {
    Ref<Button> level_reward_btn;
    Ref<Text> level_reward_txt;
    Ref<Scenode> eff_UI_J_guanka_lingqu;
};
DESCRIBE(UIGame_level_reward_nilc, level_reward_btn, level_reward_txt, eff_UI_J_guanka_lingqu)

/// How far the player has come in a chapter, and each chest over its place on that way.
struct UIWay_nilc : UIBaseNilc {
    Ref<Image> progress_img;
    UIGame_level_reward_nilc game_level_reward_nilc, game_level_reward2_nilc, game_level_reward3_nilc;

    void Show(const proto::GCOpenMissionStageBuf& stage) const;
    /// A press on a chest; the first one is 0.
    void OnChest(const std::function<void(int chest)>& press) const;

private:
    std::array<const UIGame_level_reward_nilc*, 3> Chests() const {
        return {&game_level_reward_nilc, &game_level_reward2_nilc, &game_level_reward3_nilc};
    }
};
DESCRIBE(UIWay_nilc, progress_img, game_level_reward_nilc, game_level_reward2_nilc, game_level_reward3_nilc)
