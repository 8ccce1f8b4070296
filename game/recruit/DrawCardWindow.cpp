#include "game/recruit/DrawCardWindow.h"
#include "client/platform/phone/BuryManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/RewardCells.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/guide/GuideManager.h"
#include "game/recruit/DrawCardManager.h"
#include "game/recruit/RecruitEvents.h"
#include "game/recruit/ShowCardWindow.h"
#include "game/shop/CurrencyWindow.h"

namespace {
constexpr int FewDiamonds = 20223, HeroesFull = 20224, ChestEarly = 20252;
std::string PriceText(int count) {
    return Str(" ", Fill(LanguageManage::Translate("{0}个"), Recruiting().Price(count)));
}

struct UIPool_hero : UIHeroPictures {
    static constexpr std::string_view NamePath = "pool_hero_nilc";
    Ref<Text> card_name_txt;
};
DESCRIBE_MORE(UIPool_hero, UIHeroPictures, card_name_txt)

/// One colour of heroes in the pool.
struct UIPool_information : UIBaseNilc {
    Ref<Text> quality_txt, probability_txt;
    Ref<ScrollView> heroes_scrv;
};
DESCRIBE(UIPool_information, quality_txt, probability_txt, heroes_scrv)

struct Pool : UIPool_information {
    UIList<UIPool_hero> heroes;

    void OnInit() override { heroes.Init(heroes_scrv); }
    void Show(const DrawCardManager::PoolColour& colour) {
        quality_txt->SetText(colour.name);
        probability_txt->SetText(colour.probability);
        heroes.RefreshChile = [ids = colour.heroes](UIPool_hero& cell, int index) {
            cell.Show(ids[index]);
            cell.card_name_txt->SetText(IconFeatures::GetHeroName(ids[index]));
        };
        heroes.SetCount(static_cast<int>(colour.heroes.size()));
    }
};

struct UIDrawCardBG : UIBaseBG {};
struct UIDrawCardRoot : UIBaseRoot {
    Ref<Button> back_btn, draw_one_btn, draw_ten_btn, chest_btn, check_infor_btn, infor_close_btn;
    Ref<Text> pool_txt, one_txt, ten_txt, schedule_txt;
    Ref<Image> progress_line_img;
    Ref<Scenode> chest_glow_kavro, pool_information_nilc;
    Pool pool_information_nilc1, pool_information_nilc2, pool_information_nilc3;
};
DESCRIBE(UIDrawCardRoot, back_btn, draw_one_btn, draw_ten_btn, chest_btn, check_infor_btn, infor_close_btn, pool_txt,
         one_txt, ten_txt, schedule_txt, progress_line_img, chest_glow_kavro, pool_information_nilc,
         pool_information_nilc1, pool_information_nilc2, pool_information_nilc3)

struct DrawCardModel : UIBaseModel {
    Shown<bool> isShowingPool{this, false};
};

class DrawCardView : public UIBaseView<UIDrawCardBG, UIDrawCardRoot, DrawCardCtrl, DrawCardModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class DrawCardCtrl : public ScreenCtrl<DrawCardModel, DrawCardView> {
public:
    void ShowPool(bool isShown) { m_model.isShowingPool = isShown; }
    void OnClickChestBtn() {
        if (!Recruiting().IsChestFull()) return CommonUtil::ShowTip(LanguageManage::GetLang(ChestEarly));
        Recruiting().SendDrawFloorRewardMsg();
    }
    void Leave() {
        CurrencyWindow::CloseWindow();
        UIWIndowBaseExpand::Close();
        DrawCardWindow::CloseWindow();
    }

private:
    void OnShow() override {
        BuryManager::Send("game_event", "drawcard_show", {{"action", "click"}});
        CurrencyWindow::OpenWindow({CurrencyEnum::coin, CurrencyEnum::diamond});
        Listen(OP_DRAWCARD_CHECKMONEY_RETURN, &DrawCardCtrl::CheckMoneyBack);
        Listen(OP_DRAWCARD_FRESH_CARDPOOL, [this] { ShowPool(false); });
        Listen(OP_DRAWCARD_RETRUN, [] {
            ShowCardWindow::OpenWindow();
            DrawCardWindow::CloseWindow();
        });
        OnReturn();
    }
    void OnReturn() override { Recruiting().SendOpenRecruitMsg(); }
    void CheckMoneyBack(int check) {
        if (check != DrawCardManager::CanDraw)
            return CommonUtil::ShowTip(
                LanguageManage::GetLang(check == DrawCardManager::LacksDiamonds ? FewDiamonds : HeroesFull));
        // At a key step of the tutorial the server does it when the guide ends.
        if (!GuideManager::Instance().IsKeyStep()) Recruiting().SendRecruitMsg();
    }
};
SCREEN(DrawCardWindow)

void DrawCardView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().Leave(); });
    Root().draw_one_btn->AddListenerOne([] { Recruiting().CheckMoney(DrawCardManager::One); });
    Root().draw_ten_btn->AddListenerOne([] { Recruiting().CheckMoney(DrawCardManager::Ten); });
    Root().chest_btn->AddListenerOne([this] { Ctrl().OnClickChestBtn(); });
    Root().check_infor_btn->AddListenerOne([this] { Ctrl().ShowPool(true); });
    Root().infor_close_btn->AddListenerOne([this] { Ctrl().ShowPool(false); });
}

void DrawCardView::OnRefresh() {
    const int now = Recruiting().CurProgress(), all = Recruiting().MaxProgress();
    Root().pool_txt->SetText(Recruiting().PoolName());
    Root().one_txt->SetText(PriceText(DrawCardManager::One));
    Root().ten_txt->SetText(PriceText(DrawCardManager::Ten));
    Root().schedule_txt->SetText(Str(now, " / ", all));
    Root().progress_line_img->SetFillAmount(all > 0 ? static_cast<float>(now) / static_cast<float>(all) : 0);
    Root().chest_glow_kavro->SetActive(Recruiting().IsChestFull());
    Root().pool_information_nilc->SetActive(Model().isShowingPool);
    if (!Model().isShowingPool) return;
    const auto colours = Recruiting().PoolColours();
    size_t next = 0;
    for (Pool* pool :
         {&Root().pool_information_nilc1, &Root().pool_information_nilc2, &Root().pool_information_nilc3}) {
        pool->GObj().SetActive(next < colours.size());
        if (next < colours.size()) pool->Show(colours[next++]);
    }
}
