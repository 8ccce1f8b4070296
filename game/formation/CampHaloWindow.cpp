/*
 * Builds two windows about camps: one shows which halos a team has earned, the other tells about
 * the camps and pops up with an animation. OpenWindow passes a CampHalo to CampHaloCtrl::SetHalo,
 * which puts it into the model, and the view's OnRefresh colours the pictures and numbers from
 * there.
 */
#include "game/formation/CampHaloWindow.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/Screen.h"
#include "game/formation/CampHalo.h"

namespace {
constexpr Color Earned{238 / 255.f, 175 / 255.f, 67 / 255.f, 1}, Missing{0.5f, 0.5f, 0.5f, 1};

struct UIHaloKind : UIBaseNilc {
    Ref<Image> art_img;
};
DESCRIBE(UIHaloKind, art_img)
struct UIHaloGain : UIBaseNilc {
    Ref<Image> art_img;
    Ref<Text> atk_num_txt, life_num_txt;
};
DESCRIBE(UIHaloGain, art_img, atk_num_txt, life_num_txt)

struct UICampHaloRoot : UIBaseRoot {
    Ref<Button> Close;
    UIHaloGain halo_01_nilc, halo_02_nilc, halo_03_nilc;
    UIHaloKind halo_04_nilc, halo_05_nilc;
};
DESCRIBE(UICampHaloRoot, Close, halo_01_nilc, halo_02_nilc, halo_03_nilc, halo_04_nilc, halo_05_nilc)

struct CampHaloModel : UIBaseModel {
    Shown<CampHalo> halo{this};
};

class CampHaloView : public UIBaseView<UIBaseBG, UICampHaloRoot, CampHaloCtrl, CampHaloModel> {
    void OnUIInitCompleted() override {
        Root().Close->AddListenerOne([] { CampHaloWindow::CloseWindow(); });
    }
    void OnRefresh() override {
        const CampHalo& halo = *Model().halo;
        // An earned gain keeps its picture in colour and gets golden numbers; a missing one turns
        // grey in both.
        const auto show = [](const UIHaloGain& kind, bool isEarned) {
            kind.art_img->SetGrey(!isEarned);
            for (const Ref<Text>& number : {kind.atk_num_txt, kind.life_num_txt})
                number->SetTint(isEarned ? Earned : Missing);
        };
        // At most one of these three gains is lit: same1 4 with same2 0 lights the first, 4 with 2
        // the second, and 5 the third. With same1 0 all three are grey.
        show(Root().halo_01_nilc, halo.same1 == 4 && halo.same2 != 2);
        show(Root().halo_02_nilc, halo.same1 == 4 && halo.same2 == 2);
        show(Root().halo_03_nilc, halo.same1 == 5);
        // These two don't depend on the gains above: a single wild or dark member lights its
        // picture.
        Root().halo_04_nilc.art_img->SetGrey(halo.wild == 0);
        Root().halo_05_nilc.art_img->SetGrey(halo.dark == 0);
    }
};

// This window has no data to fill in, so its view makes do with the plain UIBaseModel.
struct UICampRoot : UIBaseRoot {
    Ref<Scenode> camp_infor_panel;
    Ref<Button> close_btn;
};
DESCRIBE(UICampRoot, camp_infor_panel, close_btn)

class CampView : public UIBaseView<UIBaseBG, UICampRoot, CampCtrl, UIBaseModel> {
    void OnUIInitCompleted() override {
        Root().close_btn->AddListenerOne([] { campWindow::CloseWindow(); });
    }
    /// It pops up: a little too large, then as it is.
    void OnShow() override {
        const Ref<Scenode> panel = Root().camp_infor_panel;
        // Ends what still runs from an earlier opening, so that two animations don't pull at the
        // same panel.
        AnimSystem::StopAnim(panel);
        AnimSystem::WixelAlpha({.target = panel, .from = 0, .to = 1, .time = 0.1f, .isChild = true});
        // Grows from 0.9 to 1.05 in 0.1 seconds, while the panel fades in, then settles at 1 in
        // another 0.25. The callback holds its own Ref to the panel because OnShow has returned by
        // then.
        AnimSystem::Scale(
            {.target = panel, .from = Vec3{0.9f, 0.9f, 1}, .to = {1.05f, 1.05f, 1}, .time = 0.1f, .done = [panel] {
                 AnimSystem::Scale({.target = panel, .to = {1, 1, 1}, .time = 0.25f});
             }});
    }
};
}

// Stands outside the unnamed namespace because the header declares this class as an argument of
// ScreenWindow; inside, it would be a different type.
class CampHaloCtrl : public ScreenCtrl<CampHaloModel, CampHaloView> {
public:
    void SetHalo(const CampHalo& halo) { m_model.halo = halo; }
};
SCREEN(CampHaloWindow)

class CampCtrl : public ScreenCtrl<UIBaseModel, CampView> {};
SCREEN(campWindow)

void CampHaloWindow::OpenWindow(const CampHalo& halo) { OpenFilled(&CampHaloCtrl::SetHalo, halo); }
