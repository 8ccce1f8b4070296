#include "game/rewards/PlayerLvUpWindow.h"
#include "client/app/ApplicationManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/Screen.h"
#include "engine/animation/SkeletonGraphic.h"
#include "game/MainGameManager.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/human_message_desc.pb.h"

using proto::GCLevelUpBuf;

namespace {
struct UIPlayerLvUpBG : UIBaseBG {
    Ref<Button> black_rawimg;
};
DESCRIBE(UIPlayerLvUpBG, black_rawimg)
struct UIPlayerLvUpRoot : UIBaseRoot {
    Ref<SkeletonGraphic> lv_up_bg_kavro;
    Ref<Text> level_old_txt, level_now_txt, level_title_txt, vitality_old_txt, vitality_now_txt;
    Ref<Scenode> vitality_nilc;
};
DESCRIBE(UIPlayerLvUpRoot, lv_up_bg_kavro, level_old_txt, level_now_txt, level_title_txt, vitality_old_txt,
         vitality_now_txt, vitality_nilc)

struct PlayerLvUpModel : UIBaseModel {
    std::shared_ptr<const GCLevelUpBuf> news;
};

const ServerMessages s_levels{[] {
    ApplicationManager::s_OnApplicationUpdate.Add([] {
        if (NetDataManage::Get<GCLevelUpBuf>() && MainGameManager::HasTimeForNews()) PlayerLvUpWindow::OpenWindow();
    });
}};

class PlayerLvUpView : public UIBaseView<UIPlayerLvUpBG, UIPlayerLvUpRoot, PlayerLvUpCtrl, PlayerLvUpModel> {
public:
    /// Out of sight until something else has been seen.
    void Wait(bool isWaiting);

private:
    void OnUIInitCompleted() override {
        BG().black_rawimg->AddListenerOne([] { PlayerLvUpWindow::CloseWindow(); });
    }
    void OnShow() override;
    void OnRefresh() override;

    std::optional<Vec3> m_staminaPlace; // where it rests, whatever moves it
};
}

class PlayerLvUpCtrl : public ScreenCtrl<PlayerLvUpModel, PlayerLvUpView> {
public:
    /// Removes the message, so that it isn't shown again.
    void SetData() {
        const auto news = NetDataManage::Get<GCLevelUpBuf>();
        if (!news) return;
        NetDataManage::Clear<GCLevelUpBuf>();
        m_model.news = news;
        m_model.MakeDirty();
    }

private:
    /// What was gained is looked at first.
    void OnRefresh() override { m_view.Wait(static_cast<bool>(UIManager::GetUI<GetItemWindow>())); }
};
SCREEN(PlayerLvUpWindow)

void PlayerLvUpWindow::OpenWindow() { OpenFilled(&PlayerLvUpCtrl::SetData); }

void PlayerLvUpView::Wait(bool isWaiting) {
    if (Window().m_uiRoot->IsActiveSelf() != isWaiting) return;
    for (const Ref<Scenode>& half : {Window().m_bgMask, Window().m_uiRoot}) half->SetActive(!isWaiting);
    if (!isWaiting) OnShow();
}

void PlayerLvUpView::OnShow() {
    constexpr float Time = 0.25f;
    Root().lv_up_bg_kavro->Play("in");
    for (const auto& text : {Root().level_now_txt, Root().level_title_txt}) {
        AnimSystem::Scale({.target = text->Node(), .from = Vec3{}, .to = {1, 1, 1}, .time = Time});
        AnimSystem::WixelAlpha({.target = text->Node(), .from = 0, .to = 1, .time = Time});
    }
    Scenode& stamina = *Root().vitality_nilc;
    AnimSystem::StopAnim(stamina, false);
    const Vec3 place = m_staminaPlace.value_or(stamina.LocalPosition());
    m_staminaPlace = place;
    AnimSystem::WixelAlpha({.target = stamina, .from = 0, .to = 1, .time = Time, .isChild = true});
    AnimSystem::Move({.target = stamina, .from = place + Vec3{600, 0, 0}, .to = place, .time = Time});
}

void PlayerLvUpView::OnRefresh() {
    if (!Model().news) return;
    const GCLevelUpBuf& news = *Model().news;
    Root().level_old_txt->SetText(Str(news.oldlv()));
    Root().level_now_txt->SetText(Str(news.curlv()));
    Root().vitality_old_txt->SetText(Str(news.oldpower()));
    Root().vitality_now_txt->SetText(Str(news.curpower()));
}
