#include "game/guide/GuideUIWindow.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManager.h"
#include "engine/input/HitTest.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "game/guide/GuideController.h"
#include "game/guide/GuideEvents.h"
#include "game/guide/GuideManager.h"
#include "tables/client_window.h"
#include "tables/guide_step.h"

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

struct GuideUIModel : UIBaseModel {
    Shown<int> step{this};
};

enum Form { Nothing, FreeRectangle, FreeCircle, Rectangle }; // others are circles, too

/// Whether the step points at a place of the screen instead of a control.
bool IsFree(const guide_stepCSVData& step) { return step.FormType == FreeRectangle || step.FormType == FreeCircle; }

class GuideUIView : public UIBaseView<UIGuideBG, UIGuideRoot, GuideUICtrl, GuideUIModel> {
public:
    void RemoveHook();
    /// Follows what the step points at, which may come late, move, or go.
    void Follow();

private:
    void OnRefresh() override;
    void OnClose() override { PointAt(nullptr); }
    void PointAt(Ref<UIRect> target);
    /// What the step points at: a place of the screen, or something in another window, once it is there and nothing
    /// lies over it.
    Ref<UIRect> FindTarget(const guide_stepCSVData& step);
    bool IsCovered(const UIRect& target, const UIWindowBase& window);
    /// Puts dialogue, hand and effects beside the target.
    void Arrange(const guide_stepCSVData& step);
    /// The nearest place where the whole dialogue is on the screen.
    Vec2 Inside(Vec2 at);
    static void Place(const Ref<Scenode>& part, bool isShown, Vec2 at);

    void OnPress(int step);

    Ref<UIRect> m_target;
    Ref<Button> m_button; // the target, until a key step's has been pressed
    SignalToken m_hook{};
    double m_pressed = 0;                // at which time; 0 for not yet
    std::vector<Ref<ScrollView>> m_held; // lists that don't move while something in them is pointed at
};

constexpr double Patience = 3; // seconds in which a press should lead on

/// "40|-50".
Vec2 PairOf(std::string_view text) {
    const auto parts = StringPlus::SplitDelimiter('|', text);
    if (parts.size() != 2) return {};
    return {ParseNumber<float>(parts[0]).value_or(0), ParseNumber<float>(parts[1]).value_or(0)};
}

Ref<UIWindowBase> WindowOf(const guide_stepCSVData& step) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(step.GuideWindow);
    return row ? UIManager::GetUI(row->E_name) : nullptr;
}

void SayWhatIsMissing(const guide_stepCSVData& step) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(step.GuideWindow);
    if (!row) return Log::Error("界面信息配置有误 PanelID：", step.GuideWindow);
    if (!UIManager::GetUI(row->E_name)) return Log::Warning("配置界面未打开", row->E_name);
    Log::Warning("指引按钮配置有误：", step.guide_component);
}
}

class GuideUICtrl : public ScreenCtrl<GuideUIModel, GuideUIView> {
    void OnShow() override {
        Listen(OP_GUIDE_STEP_DISPOSE, [this] { m_model.step = GuideManager::Instance().Step()->Id; });
        Listen(OP_GUIDE_CLEAR_LISTENER, [this] { m_view.RemoveHook(); });
    }
    void OnEndRefresh() override { m_view.Follow(); }
};
SCREEN(GuideUIWindow)

Ref<UIRect> GuideUIView::FindTarget(const guide_stepCSVData& step) {
    if (step.FormType == Nothing) return nullptr;
    if (IsFree(step)) return UIRect::Get(*Root().frame_nilc);
    const Ref<UIWindowBase> window = WindowOf(step);
    if (!window) return nullptr;
    Ref<Scenode> found = window->Node();
    for (const std::string_view part : StringPlus::SplitDelimiter('/', step.guide_component))
        if (found) found = found->FindDeep(part);
    const Ref<UIRect> target = found && found->IsActive() ? UIRect::Of(*found) : nullptr;
    return target && !IsCovered(*target, *window) ? target : nullptr;
}

bool GuideUIView::IsCovered(const UIRect& target, const UIWindowBase& window) {
    const GuideController& cover = *BG().bg_img;
    for (const Hit& hit : HitsAt(cover.OnScreen(cover.PlaceOf(target).Center())))
        if (!hit.node->IsBelow(Window().Node())) return !hit.node->IsBelow(window.Node());
    return false;
}

void GuideUIView::OnRefresh() {
    if (!Model().step.IsNew()) return;
    PointAt(nullptr);
    m_pressed = 0;
    const auto step = GuideManager::Instance().Step();
    if (!step) return;
    BG().bg_img->SetAlpha(step->if_black == 1 ? 0.5f : 0.01f);
    Root().dialog_txt->SetText(step->IsShowWord);
    Root().cat_idle_img->SetActive(step->IsShowCat == 1 && step->CatFace == 0);
    Root().cat_happy_img->SetActive(step->IsShowCat == 1 && step->CatFace != 0);
    UIRect& frame = UIRect::Get(*Root().frame_nilc);
    frame.SetSize(PairOf(step->FormValue));
    frame.SetAnchoredPosition(PairOf(step->FormOffset));
    Follow();
    if (step->FormType != Nothing && !m_target) SayWhatIsMissing(*step);
}

void GuideUIView::Follow() {
    const auto step = GuideManager::Instance().Step();
    if (!step) return;
    const bool isKey = GuideManager::Instance().IsKeyStep(),
               isInVain = m_pressed != 0 && Clock::UnscaledTime() > m_pressed + Patience;
    if (isKey && isInVain) { // the report or its answer is lost: the next press tells it again
        PointAt(nullptr);
        m_pressed = 0;
    }
    // The server has confirmed the step, or a press has led nowhere. Then the cover goes, so that the player isn't
    // locked in.
    const bool isOver = !isKey && (step->IsKeyStep == 1 || isInVain);
    if (const Ref<UIRect> target = isOver ? nullptr : FindTarget(*step); target != m_target) {
        PointAt(target);
        const bool isRound = step->FormType == FreeCircle || step->FormType > Rectangle;
        BG().bg_img->Guide(target, isRound ? GuideController::Hole::Circle : GuideController::Hole::Rect, 3, 0.3f);
    }
    if (m_button) { // code that sets the button's listener anew removes this one
        m_button->Clicked.Remove(m_hook);
        m_hook = m_button->Clicked.AddFor(Ref(Window()), [this, id = step->Id] { OnPress(id); });
    }
    Arrange(*step);
}

void GuideUIView::Arrange(const guide_stepCSVData& step) {
    const bool isHere = m_target || (step.FormType == Nothing && (step.GuideWindow == 0 || WindowOf(step)));
    const Vec2 center = m_target && !IsFree(step) ? BG().bg_img->Target().Center() : Vec2();
    const int effect = ParseNumber<int>(step.IsShowEffect).value_or(0);
    Place(Root().dialog_nilc, isHere && step.IsShowDialog == 1, Inside(center + PairOf(step.DialogOffset)));
    Place(Root().hand_nilc, isHere && step.IsShowHand == 1, center + PairOf(step.HandOffset));
    Place(Root().effect_nilc, isHere && effect == 1, center + PairOf(step.EffectOffset));
    Root().MoveEffect->SetActive(isHere && effect == 2);
}

Vec2 GuideUIView::Inside(Vec2 at) {
    constexpr Vec2 Margin{60, 10}; // the cat looks out of it
    const Vec2 room = (BG().bg_img->Area().Size() - UIRect::Get(*Root().dialog_nilc).Size()) * 0.5f - Margin;
    return {std::clamp(at.x, -room.x, room.x), std::clamp(at.y, -room.y, room.y)};
}

void GuideUIView::PointAt(Ref<UIRect> target) {
    RemoveHook();
    for (const Ref<ScrollView>& list : std::exchange(m_held, {}))
        if (list) list->SetEnabled(true);
    m_target = target;
    BG().bg_img->Node().SetActive(static_cast<bool>(target)); // without its target a step would lock the player in
    if (!target) return;
    m_button = target->Node().Get<Button>();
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

void GuideUIView::OnPress(int step) {
    const auto now = GuideManager::Instance().Step();
    if (!now || now->Id != step) return; // the press has led on already, which has reported it
    m_pressed = Clock::UnscaledTime();
    if (GuideManager::Instance().IsKeyStep()) GuideManager::Instance().SendKeyStep();
}

void GuideUIView::RemoveHook() {
    if (m_button) m_button->Clicked.Remove(m_hook);
    m_button = nullptr;
}
