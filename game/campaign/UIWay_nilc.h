#pragma once
#include "client/ui/UIBaseScenode.h"
#include <functional>

namespace proto {
class GCOpenMissionStageBuf;
}

struct UIGame_level_reward_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "game_level_reward_nilc";
    Ref<Button> level_reward_btn;
    Ref<Text> level_reward_txt;
    Ref<Scenode> eff_UI_J_guanka_lingqu;
};
DESCRIBE(UIGame_level_reward_nilc, level_reward_btn, level_reward_txt, eff_UI_J_guanka_lingqu)

struct UIWay : UIBaseNilc {
    Ref<Image> progress_img;
};
DESCRIBE(UIWay, progress_img)

/// How far the player has come in a chapter, and each chest over its place on that way.
struct UIWay_nilc : UIWay {
    std::function<void(int chest)> OnChest; // a press on one; the first is 0

    void Show(const proto::GCOpenMissionStageBuf& stage);

private:
    void AddChest();

    std::vector<std::shared_ptr<UIGame_level_reward_nilc>> m_chests;
};
