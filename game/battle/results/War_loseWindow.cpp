#include "game/battle/results/War_loseWindow.h"
#include "client/motion/AnimSystem.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/main/InterfaceJump.h"
#include "game/player/AttributeManager.h"
#include "tables/client_battle_jump.h"
#include "tables/client_jump_type.h"

namespace {
constexpr int WayCount = 3;
constexpr float WaysAfter = 1.5f;

struct UIWar_lose_function : UIBaseNilc {
    static constexpr std::string_view NamePath = "war_lose_function";
    Ref<Scenode> way_nilc; // its content, which slides in
    Ref<Button> function_btn;
    Ref<Image> function_img;
    Ref<Text> function_txt;
};
DESCRIBE(UIWar_lose_function, way_nilc, function_btn, function_img, function_txt)

struct UIWar_loseBG : UIBaseBG {
    Ref<Image> bg_img;
};
DESCRIBE(UIWar_loseBG, bg_img)

struct UIWar_loseRoot : UIBaseRoot {
    Ref<Scenode> defeat_nilc, ways_nilc;
    Ref<Button> close_btn;
    Ref<ScrollView> choose_scrv;
};
DESCRIBE(UIWar_loseRoot, defeat_nilc, ways_nilc, close_btn, choose_scrv)

struct War_loseModel : UIBaseModel {
    /// None where the player's level has no more ways to offer.
    std::array<const client_jump_typeCSVData*, WayCount> ways{};
};

class War_loseView : public UIBaseView<UIWar_loseBG, UIWar_loseRoot, War_loseCtrl, War_loseModel> {
    void OnUIInitCompleted() override;
    void OnShow() override;
    void OnRefresh() override;
    void BringWays();

    UIList<UIWar_lose_function> m_ways;
};
}

class War_loseCtrl : public ScreenCtrl<War_loseModel, War_loseView> {
public:
    void OnClick(int index);
    void CloseWindow();

private:
    void OnShow() override;
};
SCREEN(War_loseWindow)

void War_loseCtrl::OnShow() {
    m_model.ways = {};
    const int level = AttributeManager::HumanLevel().m_level;
    const auto types = DataBasePlus::GetDicInt<client_jump_typeCSVData>();
    for (const client_battle_jumpCSVData& row : DataBasePlus::GetDicInt<client_battle_jumpCSVData>()) {
        if (level < row.level_min || level > row.level_max) continue;
        m_model.ways = {types.Find(row.growup_way1), types.Find(row.growup_way2), types.Find(row.growup_way3)};
        break;
    }
}

void War_loseCtrl::OnClick(int index) {
    const auto way = m_model.ways.at(static_cast<size_t>(index));
    if (!way) return;
    if (AttributeManager::HumanLevel().m_level < way->openlevel)
        return UIPromptPopWindow::Ask(Fill(LanguageManage::Translate("该途径需要达到{0}级才可解锁哦"), way->openlevel));
    InterfaceJump::JumpUI(way->window);
}

void War_loseCtrl::CloseWindow() {
    War_loseWindow::CloseWindow();
    LevelRoad::ReturnToChapter();
}

void War_loseView::OnUIInitCompleted() {
    m_ways.Init(Root().choose_scrv);
    m_ways.RefreshChile = [this](UIWar_lose_function& cell, int index) {
        const auto& way = Model().ways[static_cast<size_t>(index)];
        cell.function_img->SetPicture(way ? IconFeaturesExpand::GetSpriteByTPacker(way->ui_path) : nullptr);
        cell.function_txt->SetText(way ? LanguageManage::GetLang(way->C_name) : "");
        cell.function_btn->AddListenerOne([this, index] { Ctrl().OnClick(index); });
    };
    Root().close_btn->AddListenerOne([this] { Ctrl().CloseWindow(); });
}

void War_loseView::OnRefresh() {
    BG().bg_img->SetPicture(Campaign().GetChapterBackground());
    m_ways.SetCount(WayCount);
}

void War_loseView::OnShow() {
    Root().ways_nilc->SetActive(false);
    Root().close_btn->Node().SetActive(false);
    AnimSystem::WixelAlpha({.target = Root().defeat_nilc, .from = 0, .to = 1, .time = 0.6f, .isChild = true});
    AnimSystem::WixelMove({.target = Root().defeat_nilc, .from = Vec3{0, 60, 0}, .to = {}, .time = 0.6f});
    DelayManager::Call(UnscaledSeconds(WaysAfter), {this, [this] { BringWays(); }});
}

void War_loseView::BringWays() {
    Root().ways_nilc->SetActive(true);
    Root().close_btn->Node().SetActive(true);
    float delay = 0;
    for (const auto& cell : m_ways.GetChileren()) {
        AnimSystem::WixelAlpha({.target = cell->way_nilc, .from = 0, .to = 1, .delay = delay, .isChild = true});
        AnimSystem::WixelMove({.target = cell->way_nilc, .from = Vec3{0, 65, 0}, .to = {}, .delay = delay});
        delay += 0.1f;
    }
}
