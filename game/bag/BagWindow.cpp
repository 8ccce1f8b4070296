#include "game/bag/BagWindow.h"
#include "client/motion/UIAnimPlus.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/lists/UIList.h"
#include "engine/object/Clock.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/bag/BagEvents.h"
#include "game/bag/BagManager.h"
#include "game/player/AttributeManager.h"
#include "game/shop/Shop03VerWindow.h"
#include "tables/item.h"

namespace {
constexpr int LeastCells = 16;
BagManager& Bag() { return BagManager::Instance(); }

struct UIBagItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "Bag_item_nilc";
    Ref<Scenode> item_nilc, Selected, RedDot, new_img;
    Ref<Image> ItemBg, ItemArt;
    Ref<Text> Number;
    Ref<Button> click_btn;
    void Show(const BagEntry* entry);
};
DESCRIBE(UIBagItem, item_nilc, Selected, RedDot, new_img, ItemBg, ItemArt, Number, click_btn)

struct UIBagBG : UIBaseBG {};
struct UIBagRoot : UIBaseRoot {
    Ref<Button> Button_Back, Button_Use, Button_Sell, coin_plus_btn;
    Ref<Toggle> props_tgl, equip_tgl;
    Ref<Scenode> none, LeftPanel, props_dot_img;
    Ref<ScrollView> item_scrv;
    Ref<Image> ItemFrame, ItemInfoArt;
    Ref<Text> ItemInfoName, ItemInfoNum, ItemDesc, coin_num_txt, diamond_num_txt;
};
DESCRIBE(UIBagRoot, Button_Back, Button_Use, Button_Sell, coin_plus_btn, props_tgl, equip_tgl, none, LeftPanel,
         props_dot_img, item_scrv, ItemFrame, ItemInfoArt, ItemInfoName, ItemInfoNum, ItemDesc, coin_num_txt,
         diamond_num_txt)

class BagView : public UIBaseView<UIBagBG, UIBagRoot, BagCtrl, UIBaseModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void ShowChosen(const BagEntry& entry);

    UIList<UIBagItem> m_items;
    int m_chosen = 0; // what the panel shows
};

void ShowPicture(Image& frame, Image& picture, const itemCSVData& row) {
    frame.SetPicture(IconFeatures::GetFrameArticle(row.Id));
    picture.SetPicture(IconFeatures::GetSpriteArticle(row.Id));
}
}

class BagCtrl : public ScreenCtrl<UIBaseModel, BagView> {
public:
    void Choose(int id) {
        Bag().Select(id);
        m_model.MakeDirty();
    }
    /// Not for the second tap of a hasty finger: by then the next thing may stand there.
    void Use() {
        if (Clock::UnscaledTime() < m_restsUntil) return;
        Rest();
        Bag().OnUseItem();
    }
    /// What both tabs do: they hold the same things.
    void ChooseFirst() { Choose(Bag().Entries().empty() ? 0 : Bag().Entries().front().id); }

private:
    void OnInit() override {
        Listen(OP_BAG_ITEM_UPDATA, [] { UseItemWindow::CloseWindow(); });
    }
    void OnShow() override { ChooseFirst(); }
    /// The first thing takes the place of one that was chosen and has gone.
    void OnRefresh() override {
        if (Bag().Entries().empty() || Bag().Find(Bag().Selected())) return;
        ChooseFirst();
        Rest();
    }
    void Rest() { m_restsUntil = Clock::UnscaledTime() + 0.4; }

    double m_restsUntil = 0;
};
SCREEN(BagWindow)

void BagView::OnUIInitCompleted() {
    Root().Button_Back->AddListenerOne([] {
        UIWIndowBaseExpand::Close();
        BagWindow::CloseWindow();
    });
    Root().Button_Use->AddListenerOne([this] { Ctrl().Use(); });
    Root().Button_Sell->AddListenerOne([] { UseItemWindow::OpenWindow(Bag().Selected()); });
    Root().coin_plus_btn->AddListenerOne([] {
        BagWindow::CloseWindow(); // the shop leads back to the main screens
        Shop03VerWindow::OpenWindow();
    });
    for (const auto& tab : {Root().props_tgl, Root().equip_tgl})
        tab->Changed.Add([this](bool isOn) {
            if (isOn) Ctrl().ChooseFirst();
        });
    m_items.Init(Root().item_scrv);
    m_items.RefreshChile = [this](UIBagItem& cell, int index) {
        const auto& entries = Bag().Entries();
        const BagEntry* entry = index < static_cast<int>(entries.size()) ? &entries[index] : nullptr;
        cell.Show(entry);
        cell.click_btn->AddListenerOne([this, id = entry ? entry->id : 0] { Ctrl().Choose(id); });
    };
}

void UIBagItem::Show(const BagEntry* entry) {
    item_nilc->SetActive(entry);
    click_btn->SetInteractable(entry);
    if (!entry) return;
    ShowPicture(*ItemBg, *ItemArt, DataBasePlus::GetDicInt<itemCSVData>().At(entry->id));
    Number->SetText(Str(entry->count));
    Selected->SetActive(entry->id == Bag().Selected());
    RedDot->SetActive(BagManager::IsComplete(*entry));
    new_img->SetActive(Bag().IsNew(entry->id));
}

void BagView::OnRefresh() {
    const auto count = static_cast<int>(Bag().Entries().size());
    m_items.SetCount(std::max(count, LeastCells));
    const BagEntry* chosen = Bag().Find(Bag().Selected());
    Root().props_dot_img->SetActive(Bag().IsShowRedDot());
    Root().coin_num_txt->SetText(AttributeManager::GetGoldCoin().GetCurrencyStr());
    Root().diamond_num_txt->SetText(AttributeManager::GetDiamond().GetCurrencyStr());
    Root().none->SetActive(count == 0);
    Root().LeftPanel->SetActive(chosen);
    if (chosen) ShowChosen(*chosen);
}

void BagView::ShowChosen(const BagEntry& entry) {
    const itemCSVData& row = DataBasePlus::GetDicInt<itemCSVData>().At(entry.id);
    ShowPicture(*Root().ItemFrame, *Root().ItemInfoArt, row);
    Root().ItemInfoName->SetText(row.C_name);
    Root().ItemInfoNum->SetText(Str(": ", entry.count));
    Root().ItemDesc->SetText(row.Desc);
    Root().Button_Use->Node().SetActive(row.canused == 1);
    Root().Button_Sell->Node().SetActive(row.canselled == 1);
    if (std::exchange(m_chosen, entry.id) == entry.id) return;
    UIAnimPlus::UIAnimAlpha(Root().ItemInfoArt, 0, 1, 0.2f);
    UIAnimPlus::UIAnimAlpha(Root().ItemDesc, 0, 1, 0.2f, {.delay = 0.1f});
}

namespace {
struct UIUseItemBG : UIBaseBG {};
struct UIUseItemRoot : UIBaseRoot {
    Ref<Button> Button_No, Button_Yes, Minus, Plus, Max;
    Ref<Image> useItemFrame, useItemArt;
    Ref<Text> useItemName, useItemNum, Text_EnterNum, price_txt;
};
DESCRIBE(UIUseItemRoot, Button_No, Button_Yes, Minus, Plus, Max, useItemFrame, useItemArt, useItemName, useItemNum,
         Text_EnterNum, price_txt)

struct UseItemModel : UIBaseModel {
    int item = 0;
    Shown<int> useNumber{this, 1};
};

class UseItemView : public UIBaseView<UIUseItemBG, UIUseItemRoot, UseItemCtrl, UseItemModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class UseItemCtrl : public ScreenCtrl<UseItemModel, UseItemView> {
public:
    void SetItem(int item) {
        m_model.item = item;
        m_model.useNumber = 1;
    }
    void Choose(int number) {
        m_model.useNumber = std::clamp(number, 1, std::max(BagManager::GetItemNum(m_model.item), 1));
    }
    void Sell() {
        Bag().OnSellItem(m_model.item, m_model.useNumber);
        UseItemWindow::CloseWindow();
    }

private:
    /// What it offers may be gone, or less.
    void OnRefresh() override {
        if (m_model.item && m_model.useNumber > BagManager::GetItemNum(m_model.item)) UseItemWindow::CloseWindow();
    }
};
SCREEN(UseItemWindow)

void UseItemWindow::OpenWindow(int item) { OpenFilled(&UseItemCtrl::SetItem, item); }

void UseItemView::OnUIInitCompleted() {
    Root().Button_No->AddListenerOne([] { UseItemWindow::CloseWindow(); });
    Root().Button_Yes->AddListenerOne([this] { Ctrl().Sell(); });
    Root().Minus->AddListenerOne([this] { Ctrl().Choose(Model().useNumber - 1); });
    Root().Plus->AddListenerOne([this] { Ctrl().Choose(Model().useNumber + 1); });
    Root().Max->AddListenerOne([this] { Ctrl().Choose(INT_MAX); });
}

void UseItemView::OnRefresh() {
    const itemCSVData* row = DataBasePlus::GetDicInt<itemCSVData>().Find(Model().item);
    if (!row) return;
    ShowPicture(*Root().useItemFrame, *Root().useItemArt, *row);
    Root().useItemName->SetText(row->C_name);
    Root().useItemNum->SetText(Str(LanguageManage::Translate("拥有数量："), BagManager::GetItemNum(Model().item)));
    Root().Text_EnterNum->SetText(Str(*Model().useNumber));
    Root().price_txt->SetText(Str(int64_t{row->sellprice} * Model().useNumber));
}
