#include "game/guide/GuideUIWindow.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManager.h"
#include "client/ui/components/Covers.h"
#include "engine/ui/ScrollView.h"
#include "game/guide/GuideEvents.h"
#include "game/guide/GuideManager.h"
#include "tables/client_window.h"
#include "tables/guide_step.h"

/// Takes all touches but those on its target.
class GuideController : public HollowOutMask {
public:
    bool Hits(Vec2 point) const override { return Area().Contains(point) && !Hole().Contains(point); }
};
COMPONENT(GuideController)

namespace {
struct UIGuideBG : UIBaseBG {
    Ref<GuideController> bg_img;
};
DESCRIBE(UIGuideBG, bg_img)
struct UIGuideRoot : UIBaseRoot {
    Ref<Scenode> dialog_nilc, cat_idle_img, cat_happy_img, hand_nilc, effect_nilc, MoveEffect, frame_nilc;
    Ref<Text> dialog_txt;
};
DESCRIBE(UIGuideRoot, dialog_nilc, cat_idle_img, cat_happy_img, hand_nilc, effect_nilc, MoveEffect, frame_nilc,
         dialog_txt)

struct GuideUIModel : UIBaseModel {};

class GuideUIView : public UIBaseView<UIGuideBG, UIGuideRoot, GuideUICtrl, GuideUIModel> {
public:
    void RemoveHook();
    /// Stays with what the step points at: it may come late, move, or go.
    void Follow();

private:
    enum Form { Nothing, FreeRectangle, FreeCircle }; // others lie over a control
    void OnRefresh() override;
    void OnClose() override { PointAt(nullptr); }
    void PointAt(Ref<UIRect> target);
    Ref<UIRect> FindTarget(const guide_stepCSVData& step) const;
    static void Place(const Ref<Scenode>& part, bool isShown, Vec2 at);

    Ref<UIRect> m_target;
    Ref<Button> m_key; // what a key step waits for
    SignalToken m_hook{};
    std::vector<Ref<ScrollView>> m_held; // lists that don't move while something in them is pointed at
};

/// "40|-50".
Vec2 PairOf(std::string_view text) {
    const auto parts = StringPlus::SplitDelimiter('|', text);
    if (parts.size() != 2) return {};
    return {ParseNumber<float>(parts[0]).value_or(0), ParseNumber<float>(parts[1]).value_or(0)};
}
}

class GuideUICtrl : public ScreenCtrl<GuideUIModel, GuideUIView> {
    void OnShow() override {
        RefreshOn(OP_GUIDE_STEP_DISPOSE);
        Listen(OP_GUIDE_CLEAR_LISTENER, [this] { m_view.RemoveHook(); });
    }
    void OnEndRefresh() override { m_view.Follow(); }
};
SCREEN(GuideUIWindow)

Ref<UIRect> GuideUIView::FindTarget(const guide_stepCSVData& step) const {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(step.GuideWindow);
    const Ref<UIWindowBase> window = row ? UIManager::GetUI(row->E_name) : nullptr;
    if (!window) return nullptr;
    Ref<Scenode> found = window->Node();
    for (const std::string_view part : StringPlus::SplitDelimiter('/', step.guide_component))
        if (found) found = found->FindDeep(part);
    return found && found->IsActive() ? UIRect::Of(*found) : nullptr;
}

void GuideUIView::OnRefresh() {
    PointAt(nullptr);
    const auto step = GuideManager::Instance().Step();
    if (!step) return;
    BG().bg_img->SetAlpha(step->if_black == 1 ? 0.5f : 0.01f);
    Root().dialog_txt->SetText(step->IsShowWord);
    Root().cat_idle_img->SetActive(step->IsShowCat == 1 && step->CatFace == 0);
    Root().cat_happy_img->SetActive(step->IsShowCat == 1 && step->CatFace != 0);
    Root().MoveEffect->SetActive(step->IsShowEffect == "2");
    UIRect& frame = UIRect::Get(*Root().frame_nilc);
    frame.SetSize(PairOf(step->FormValue));
    frame.SetAnchoredPosition(PairOf(step->FormOffset));
    Follow();
}

void GuideUIView::Follow() {
    const auto step = GuideManager::Instance().Step();
    if (!step) return;
    const bool isFree = step->FormType == FreeRectangle || step->FormType == FreeCircle;
    const Ref<UIRect> target = step->FormType == Nothing ? nullptr
                               : isFree                  ? Ref(UIRect::Get(*Root().frame_nilc))
                                                         : FindTarget(*step);
    if (target != m_target) PointAt(target);
    if (m_key) { // whoever fills the button anew takes the listener out
        m_key->Clicked.Remove(m_hook);
        m_hook = m_key->Clicked.Add([] { GuideManager::Instance().SendKeyStep(); });
    }
    const Vec2 center = target && !isFree ? BG().bg_img->Hole().Center() : Vec2();
    Place(Root().dialog_nilc, step->IsShowDialog == 1,
          {0, center.y > 0 ? -PairOf(step->DialogOffset).y : PairOf(step->DialogOffset).y});
    Place(Root().hand_nilc, step->IsShowHand == 1 && target, center + PairOf(step->HandOffset));
    Place(Root().effect_nilc, step->IsShowEffect == "1" && target, center + PairOf(step->EffectOffset));
}

void GuideUIView::PointAt(Ref<UIRect> target) {
    RemoveHook();
    for (const Ref<ScrollView>& list : std::exchange(m_held, {}))
        if (list) list->SetEnabled(true);
    m_target = target;
    BG().bg_img->Node().SetActive(static_cast<bool>(target)); // without its target a step would lock the player in
    BG().bg_img->SetTarget(target);
    if (!target) return;
    if (GuideManager::Instance().IsKeyStep()) m_key = target->Node().Get<Button>();
    for (Ref<Scenode> above = target->Node().Parent(); above; above = above->Parent())
        if (const Ref<ScrollView> list = above->Get<ScrollView>(); list && list->IsEnabled()) {
            list->SetEnabled(false);
            m_held.push_back(list);
        }
}

void GuideUIView::Place(const Ref<Scenode>& part, bool isShown, Vec2 at) {
    part->SetActive(isShown);
    UIRect::Get(*part).SetAnchoredPosition(at);
}

void GuideUIView::RemoveHook() {
    if (m_key) m_key->Clicked.Remove(m_hook);
    m_key = nullptr;
}
