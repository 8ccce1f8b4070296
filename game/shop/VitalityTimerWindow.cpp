#include "game/shop/VitalityTimerWindow.h"
#include "client/ui/Screen.h"
#include "client/values/TimeText.h"
#include "engine/object/Clock.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/human_message_desc.pb.h"

using proto::GCPowerTipsBuf;

namespace {
constexpr float TimeOfOnePoint = 6 * 60 * 1000;

struct UIVitalityTimerBG : UIBaseBG {
    Ref<Button> colse_btn;
};
DESCRIBE(UIVitalityTimerBG, colse_btn)

struct UIVitalityTimerRoot : UIBaseRoot {
    Ref<Scenode> vitality_timer_nilc;
    Ref<Text> next_num_txt, all_num_txt;
};
DESCRIBE(UIVitalityTimerRoot, vitality_timer_nilc, next_num_txt, all_num_txt)

struct VitalityTimerModel : UIBaseModel {
    Shown<float> m_timeNow{this}, m_timeMax{this}; // milliseconds to the next point, and to the last one
    Shown<Vec3> position{this};                    // in the world; all 0 leaves the tip where it is
};

class VitalityTimerView
    : public UIBaseView<UIVitalityTimerBG, UIVitalityTimerRoot, VitalityTimerCtrl, VitalityTimerModel> {
    void OnUIInitCompleted() override {
        BG().colse_btn->AddListenerOne([] { VitalityTimerWindow::CloseWindow(); });
    }
    void OnRefresh() override {
        if (*Model().position != Vec3()) // in the window, whose root may still grow
            Root().vitality_timer_nilc->SetLocalPosition(Window().Node().ToLocal(Model().position));
        Root().next_num_txt->SetText(FloatPlus::TimeFormatConversion(Model().m_timeNow));
        Root().all_num_txt->SetText(FloatPlus::TimeFormatConversion(Model().m_timeMax));
    }
};
}

class VitalityTimerCtrl : public ScreenCtrl<VitalityTimerModel, VitalityTimerView> {
public:
    void SetPO(Vec3 position) { m_model.position = position; }

private:
    void OnShow() override;
    void PowerTipsReturn();
    void ChangeTime(float ms);
    Routine Tick();
};
SCREEN(VitalityTimerWindow)

void VitalityTimerWindow::SetPO(Vec3 position) { InitCtrl().SetPO(position); }

void VitalityTimerCtrl::OnShow() {
    Listen(OP_CHANGE_POWER_TIP, &VitalityTimerCtrl::PowerTipsReturn);
    PowerTipsReturn();
    Vitality::SendPowerTipsNet(); // the last answer may be minutes old
    Window().StartRoutine(Tick());
}

void VitalityTimerCtrl::PowerTipsReturn() {
    const auto times = NetDataManage::Get<GCPowerTipsBuf>();
    if (!times) return;
    m_model.m_timeNow = static_cast<float>(times->nextrecovertime());
    m_model.m_timeMax = static_cast<float>(times->finishrecovertime());
}

/// Ends when the tip closes.
Routine VitalityTimerCtrl::Tick() {
    for (;;) {
        const double before = Clock::UnscaledTime();
        co_await UnscaledSeconds(1);
        ChangeTime(static_cast<float>(Clock::UnscaledTime() - before) * 1000);
    }
}

void VitalityTimerCtrl::ChangeTime(float ms) {
    m_model.m_timeMax = std::max(m_model.m_timeMax - ms, 0.0f);
    m_model.m_timeNow = std::max(m_model.m_timeNow - ms, 0.0f);
    if (m_model.m_timeNow > 0 || m_model.m_timeMax == 0) return;
    m_model.m_timeNow = TimeOfOnePoint; // until the server says it exactly
    Vitality::SendPowerTipsNet();
}
