#include "game/campaign/UIWay_nilc.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/lists/UINilcManage.h"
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

void UIWay_nilc::Show(const GCOpenMissionStageBuf& stage) {
    const float all = static_cast<float>(std::max(1, stage.missiontotalcount())),
                length = UIRect::Get(progress_img->Node()).Size().x;
    progress_img->SetFillAmount(static_cast<float>(stage.passmissioncount()) / all);
    const auto& chests = stage.missionstagerewardinfolist();
    while (static_cast<int>(m_chests.size()) < chests.size()) AddChest();
    for (int i = 0; i < static_cast<int>(m_chests.size()); ++i) {
        const UIGame_level_reward_nilc& box = *m_chests[static_cast<size_t>(i)];
        box.GObj().SetActive(i < chests.size());
        if (i >= chests.size()) continue;
        ShowChest(box, chests[i]);
        box.com->SetAnchoredPosition(
            {(static_cast<float>(chests[i].missionindex()) / all - 0.5f) * length, box.com->AnchoredPosition().y});
    }
}

void UIWay_nilc::AddChest() {
    const int index = static_cast<int>(m_chests.size());
    const auto& box = m_chests.emplace_back(std::make_shared<UIGame_level_reward_nilc>());
    UIBaseScenodeExpand::Init(*box, Ref(UINilcManage::GetGObjByN<UIGame_level_reward_nilc>()->Create(GObj())));
    box->level_reward_btn->AddListenerOne([this, index] { OnChest(index); });
}
