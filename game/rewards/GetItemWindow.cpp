#include "game/rewards/GetItemWindow.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/lists/UIList.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/ui/ScrollView.h"
#include "game/player/Currencies.h"
#include "game/rewards/ItemDetailWindow.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"

using namespace proto;

namespace {
struct UIRewardItem_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "RewardItem_nilc";
    Ref<Image> item_frame_img, item_art_img;
    Ref<Text> item_num_txt, item_name_txt;
    Ref<Button> item_click_btn;
};
DESCRIBE(UIRewardItem_nilc, item_frame_img, item_art_img, item_num_txt, item_name_txt, item_click_btn)

struct UIRewardCard_nilc : UIHeroPictures {
    static constexpr std::string_view NamePath = "RewardCard_nilc";
    Ref<Text> card_level_txt, card_name_txt;
};
DESCRIBE_MORE(UIRewardCard_nilc, UIHeroPictures, card_level_txt, card_name_txt)

struct UIGetItemBG : UIBaseBG {};
struct UIGetItemRoot : UIBaseRoot {
    Ref<SkeletonGraphic> getItem_kavro;
    Ref<Button> shut_down_btn;
    Ref<ScrollView> reward_scrv;
};
DESCRIBE(UIGetItemRoot, getItem_kavro, shut_down_btn, reward_scrv)

struct GetItemModel : UIBaseModel {
    Shown<RewardInfo> reward{this};
};

class GetItemView : public UIBaseView<UIGetItemBG, UIGetItemRoot, GetItemCtrl, GetItemModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void FillItem(UIRewardItem_nilc& cell, int index) const;
    void FillCard(UIRewardCard_nilc& cell, int index) const;

    UIList<UIRewardCard_nilc> m_heros;
    UIList<UIRewardItem_nilc> m_items;
};
}

class GetItemCtrl : public ScreenCtrl<GetItemModel, GetItemView> {
public:
    void SetData(const RewardInfo& reward) {
        constexpr size_t MostEarlier = 50; // of so many that nobody would close, the oldest are dropped
        if (m_earlier.size() >= MostEarlier) m_earlier.erase(m_earlier.begin());
        if (m_model.isOpen) m_earlier.push_back(m_model.reward);
        m_model.reward = reward;
    }
    void Leave() {
        if (m_earlier.empty()) return GetItemWindow::CloseWindow();
        m_model.reward = std::move(m_earlier.back());
        m_earlier.pop_back();
    }

private:
    void OnClose() override { m_earlier.clear(); }
    std::vector<RewardInfo> m_earlier;
};
SCREEN(GetItemWindow)

void GetItemWindow::OpenWindow(const RewardInfo& reward) {
    if (reward.herorewardlist().empty() && IconFeatures::GetRewardCount(reward) == 0) return;
    UIManager::ResetUICamera(*OpenFilled(&GetItemCtrl::SetData, reward));
}

void GetItemWindow::OpenWindow(const GCBuyPowerBuf& bought) {
    RewardInfo reward;
    CurrencyInfo& stamina = *reward.add_currencyrewardlist();
    stamina.set_currency(Currencies::Stamina);
    stamina.set_amount(bought.power());
    OpenWindow(reward);
}

void GetItemWindow::OpenWindow(const HeroInfo& hero, const RewardInfo& reward) {
    RewardInfo both = reward;
    both.add_herorewardlist(hero.templateid());
    UIManager::ChangeUICamera(*OpenFilled(&GetItemCtrl::SetData, both), ""); // below what stands over all screens
}

void GetItemView::OnUIInitCompleted() {
    m_heros.Init(Root().reward_scrv);
    m_heros.RefreshChile = [this](UIRewardCard_nilc& cell, int index) { FillCard(cell, index); };
    m_items.Init(Root().reward_scrv);
    m_items.RefreshChile = [this](UIRewardItem_nilc& cell, int index) { FillItem(cell, index); };
    Root().shut_down_btn->AddListenerOne([this] { Ctrl().Leave(); });
}

void GetItemView::OnRefresh() {
    if (!Model().reward.IsNew()) return;
    const RewardInfo& reward = *Model().reward;
    m_heros.SetCount(reward.herorewardlist_size());
    m_items.SetCount(IconFeatures::GetRewardCount(reward));
    RewardRow::Fit(*Root().reward_scrv, m_heros.Count() + m_items.Count());

    Root().getItem_kavro->Play("in");
    constexpr float ForOne = 0.1f;
    float delay = 0;
    const auto grow = [&delay](const auto& cells) {
        for (const auto& cell : cells) {
            AnimSystem::StopAnim(cell->GObj());
            AnimSystem::Scale({.target = cell->GObj(),
                               .from = Vec3{0, 0, 1},
                               .to = {1, 1, 1},
                               .time = 0.2f,
                               .delay = delay,
                               .curve = InterpType::OutBack});
            delay += ForOne;
        }
    };
    grow(m_heros.GetChileren());
    grow(m_items.GetChileren());
}

void GetItemView::FillItem(UIRewardItem_nilc& cell, int index) const {
    const auto show = [&cell](const auto& entry, const std::string& name, const IconFeatures::Icon& frame,
                              const IconFeatures::Icon& icon, int64_t count) {
        cell.item_name_txt->SetText(name);
        cell.item_frame_img->SetPicture(frame);
        cell.item_art_img->SetPicture(icon);
        cell.item_num_txt->SetText(Str(count));
        cell.item_click_btn->AddListenerOne([entry] { ItemDetailWindow::OpenWindow(entry); });
    };
    IconFeatures::RefreshItem(
        *Model().reward, index,
        [&](const SimpleItemInfo& item) {
            show(item, IconFeatures::GetNameArticle(item.templateid()),
                 IconFeatures::GetFrameArticle(item.templateid()), IconFeatures::GetSpriteArticle(item.templateid()),
                 item.count());
        },
        [&](const CurrencyInfo& currency) {
            show(currency, IconFeatures::GetNameCurrency(currency.currency()),
                 IconFeatures::GetFrameCurrency(currency.currency()),
                 IconFeatures::GetSpriteCurrency(currency.currency()), currency.amount());
        },
        [&](const ExpInfo& exp) {
            show(exp, IconFeatures::GetNameExp(exp.type()), IconFeatures::GetFrameExp(exp.type()),
                 IconFeatures::GetSpriteExp(exp.type()), exp.value());
        });
}

/// Heroes come before all else, the last one first.
void GetItemView::FillCard(UIRewardCard_nilc& cell, int index) const {
    const int hero = Model().reward->herorewardlist(index);
    cell.GObj().SetAsFirstSibling();
    cell.card_level_txt->SetText("Lv1");
    cell.card_name_txt->SetText(IconFeatures::GetNameHero(hero));
    cell.Show(hero);
}
