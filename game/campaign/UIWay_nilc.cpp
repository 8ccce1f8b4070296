#include "game/campaign/UIWay_nilc.h"
#include "client/texts/LanguageManage.h"
#include "client/values/Fill.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
void ShowChest(const UIGame_level_reward_nilc& box, const MissionStageRewardInfo& chest) {
    const bool waits = chest.rewardstatus() == REWARD_GETABLE;
    box.level_reward_btn->Node().Get<Image>()->SetGrey(chest.rewardstatus() == REWARD_GETED);
    box.eff_UI_J_guanka_lingqu->SetActive(waits);
    box.GObj().SetLocalScale(waits ? Vec3{1.2f, 1.2f, 1} : Vec3{1, 1, 1});
    box.level_reward_txt->SetText(Fill(LanguageManage::Translate("第{0}关"), chest.missionindex()));
}
}

void UIWay_nilc::Show(const GCOpenMissionStageBuf& stage) const {
    const float all = static_cast<float>(std::max(1, stage.missiontotalcount())),
                length = UIRect::Get(progress_img->Node()).Size().x;
    progress_img->SetFillAmount(static_cast<float>(stage.passmissioncount()) / all);
    int index = 0;
    for (const UIGame_level_reward_nilc* box : Chests()) {
        const bool isThere = index < stage.missionstagerewardinfolist_size();
        box->GObj().SetActive(isThere);
        if (!isThere) continue;
        const MissionStageRewardInfo& chest = stage.missionstagerewardinfolist(index++);
        ShowChest(*box, chest);
        box->com->SetAnchoredPosition(
            {(static_cast<float>(chest.missionindex()) / all - 0.5f) * length, box->com->AnchoredPosition().y});
    }
}

void UIWay_nilc::OnChest(const std::function<void(int chest)>& press) const {
    int index = 0;
    for (const UIGame_level_reward_nilc* box : Chests())
        box->level_reward_btn->AddListenerOne([press, chest = index++] { press(chest); });
}
