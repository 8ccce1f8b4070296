#include "game/heroes/SkillTipsWindow.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "tables/skillconfig.h"

namespace {
constexpr size_t StepsShown = 3;
constexpr uint32_t Passive = 3; // kind of skill, which doesn't grow
constexpr Vec2 WithSteps{554, 615}, WithoutSteps{554, 400};

/// What a skill's kind and its targets are called; 0 for numbers that have no name.
int NameOfKind(uint32_t skilltype) {
    constexpr int names[] = {0, 1001002, 1001000, 1001003, 1001001};
    return skilltype < std::size(names) ? names[skilltype] : 0;
}
int NameOfTargets(uint32_t targetType) {
    constexpr int names[] = {0, 1001011, 1001012, 1001012, 1001013, 1001014};
    return targetType < std::size(names) ? names[targetType] : 0;
}
std::string Words(const std::string& textId) { return LanguageManage::GetLang(ParseNumber<int>(textId).value_or(0)); }

struct UISkillTipsBG : UIBaseBG {
    Ref<Button> black_bg_btn;
};
DESCRIBE(UISkillTipsBG, black_bg_btn)

struct UITipsSkillPreview : UIBaseNilc {
    Ref<Text> preview_skill_desc_txt;
};
DESCRIBE(UITipsSkillPreview, preview_skill_desc_txt)

struct UISkillTipsRoot : UIBaseRoot {
    Ref<Image> skill_tips_bg_img, new_skill_01_img;
    Ref<Text> skill_name_txt, skill_desc1_txt, tag1_txt, tag2_txt;
    Ref<Scenode> tag2_bg_img, preview_skill_nilc;
    UITipsSkillPreview tips_skill1_preview_nilc, tips_skill2_preview_nilc, tips_skill3_preview_nilc;
};
DESCRIBE(UISkillTipsRoot, skill_tips_bg_img, new_skill_01_img, skill_name_txt, skill_desc1_txt, tag1_txt, tag2_txt,
         tag2_bg_img, preview_skill_nilc, tips_skill1_preview_nilc, tips_skill2_preview_nilc, tips_skill3_preview_nilc)

struct SkillTipsModel : UIBaseModel {
    Shown<int> skill{this};
};

class SkillTipsView : public UIBaseView<UISkillTipsBG, UISkillTipsRoot, SkillTipsCtrl, SkillTipsModel> {
    void OnUIInitCompleted() override {
        BG().black_bg_btn->AddListenerOne([] { SkillTipsWindow::CloseWindow(); });
    }
    void OnRefresh() override;
};

/// The skills that this one turns into, one after the other.
std::vector<const skillconfigCSVData*> StepsAfter(const skillconfigCSVData& skill) {
    std::vector<const skillconfigCSVData*> steps;
    for (const skillconfigCSVData* next = &skill; steps.size() < StepsShown; steps.push_back(next)) {
        next = DataBasePlus::GetDicInt<skillconfigCSVData>().Find(static_cast<int>(next->nextSkillId));
        if (!next || next == &skill || std::ranges::count(steps, next)) break;
    }
    return steps;
}
}

class SkillTipsCtrl : public ScreenCtrl<SkillTipsModel, SkillTipsView> {
public:
    void SetInfo(int skill) { m_model.skill = skill; }
};
SCREEN(SkillTipsWindow)

void SkillTipsWindow::OpenWindow(int skill) { OpenFilled(&SkillTipsCtrl::SetInfo, skill); }

void SkillTipsView::OnRefresh() {
    const skillconfigCSVData* skill = DataBasePlus::GetDicInt<skillconfigCSVData>().Find(Model().skill);
    if (!skill) return;
    UISkillTipsRoot& root = Root();
    root.skill_name_txt->SetText(Words(skill->skillnamelangid));
    root.skill_desc1_txt->SetText(Words(skill->skilldesclangid));
    root.new_skill_01_img->SetPicture(TexturePackerHelper::GetSprite(ParseNumber<int>(skill->skillicon).value_or(0)));
    root.tag1_txt->SetText(LanguageManage::GetLang(NameOfKind(skill->skilltype)));
    root.tag2_bg_img->SetActive(skill->target_type != 0);
    root.tag2_txt->SetText(LanguageManage::GetLang(NameOfTargets(skill->target_type)));

    const auto steps = StepsAfter(*skill);
    const bool grows = skill->skilltype != Passive && !steps.empty();
    root.preview_skill_nilc->SetActive(grows);
    UIRect::Of(root.skill_tips_bg_img->Node())->SetSize(grows ? WithSteps : WithoutSteps);
    UITipsSkillPreview* const rows[StepsShown] = {&root.tips_skill1_preview_nilc, &root.tips_skill2_preview_nilc,
                                                  &root.tips_skill3_preview_nilc};
    for (size_t i = 0; i < StepsShown; ++i) {
        rows[i]->GObj().SetActive(i < steps.size());
        if (i < steps.size()) rows[i]->preview_skill_desc_txt->SetText(Words(steps[i]->skilldesclangid));
    }
}
