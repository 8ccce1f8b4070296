#include "game/shop/BuyItem_comfirm01Window.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/values/Fill.h"
#include "engine/ui/Slider.h"
#include "game/shop/ShopInformation.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"
#include <cmath>

namespace {
constexpr int CountLabel = 20187;

struct UIBuyItem_comfirm01BG : UIBaseBG {
    Ref<Button> black_bg_btn;
};
DESCRIBE(UIBuyItem_comfirm01BG, black_bg_btn)
struct UIBuyItem_comfirm01Root : UIBaseRoot {
    Ref<Text> item_name_txt, item_num_txt, item_desc_txt, control_num_txt, diam_num_txt;
    Ref<Image> frame_img, item_art_img, diam_art_img;
    Ref<Slider> num_slider;
    Ref<Button> reduce_btn, add_btn, buy_btn, close_btn;
};
DESCRIBE(UIBuyItem_comfirm01Root, item_name_txt, item_num_txt, item_desc_txt, control_num_txt, diam_num_txt, frame_img,
         item_art_img, diam_art_img, num_slider, reduce_btn, add_btn, buy_btn, close_btn)

struct BuyItem_comfirm01Model : UIBaseModel {
    std::optional<Goods> goods;
    Shown<int> ItemCount{this, 1};
    float value = 1; // where the slider was last put
};

class BuyItem_comfirm01View
    : public UIBaseView<UIBuyItem_comfirm01BG, UIBuyItem_comfirm01Root, BuyItem_comfirm01Ctrl, BuyItem_comfirm01Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class BuyItem_comfirm01Ctrl : public ScreenCtrl<BuyItem_comfirm01Model, BuyItem_comfirm01View> {
public:
    void SetGoods(const Goods& goods) {
        m_model.goods = goods;
        m_model.ItemCount = 1;
        m_model.value = 1 / static_cast<float>(goods.MaxCount());
    }
    void Choose(int count) { m_model.ItemCount = std::clamp(count, 1, m_model.goods.value().MaxCount()); }
    void SliderValueChange(float value) {
        m_model.value = value;
        Choose(static_cast<int>(std::nearbyint(static_cast<float>(m_model.goods.value().MaxCount()) * value)));
    }
    void BuyItem();

private:
    /// What the player has, and what is left, may change while the window stands open.
    void OnRefresh() override {
        if (m_model.goods && m_model.ItemCount > m_model.goods->MaxCount()) Choose(m_model.ItemCount);
    }
};
SCREEN(BuyItem_comfirm01Window)

void BuyItem_comfirm01Window::OpenWindow(const Goods& goods) { OpenFilled(&BuyItem_comfirm01Ctrl::SetGoods, goods); }

void BuyItem_comfirm01Ctrl::BuyItem() {
    const Goods& goods = m_model.goods.value();
    BuyItem_comfirm01Window::CloseWindow();
    if (!goods.CanPay(m_model.ItemCount))
        return CommonUtil::ShowMessageBox(Fill("{0}不足", IconFeatures::GetNameCurrency(goods.Row().sellitemid)));
    ShopInformation::SendBuyShopInfoNet(goods.Row().shoptype, goods.Row().Id, m_model.ItemCount);
}

void BuyItem_comfirm01View::OnUIInitCompleted() {
    BG().black_bg_btn->AddListenerOne([] { BuyItem_comfirm01Window::CloseWindow(); });
    Root().close_btn->AddListenerOne([] { BuyItem_comfirm01Window::CloseWindow(); });
    Root().reduce_btn->AddListenerOne([this] { Ctrl().Choose(Model().ItemCount - 1); });
    Root().add_btn->AddListenerOne([this] { Ctrl().Choose(Model().ItemCount + 1); });
    Root().buy_btn->AddListenerOne([this] { Ctrl().BuyItem(); });
    Root().num_slider->Changed.Add([this](float value) { Ctrl().SliderValueChange(value); });
}

void BuyItem_comfirm01View::OnRefresh() {
    if (!Model().goods) return;
    const Goods& goods = *Model().goods;
    const int count = Model().ItemCount;
    const int64_t price = goods.Row().price;
    Root().item_name_txt->SetText(goods.Name());
    Root().item_num_txt->SetText(Str(goods.Row().itemnum));
    Root().item_desc_txt->SetText(goods.Description());
    Root().frame_img->SetPicture(goods.Frame());
    Root().item_art_img->SetPicture(goods.Picture());
    Root().control_num_txt->SetText(
        Fill("{2} {0} / {1}", count, goods.MaxCount(), LanguageManage::GetLang(CountLabel)));
    Root().diam_num_txt->SetText(price == 0 ? LanguageManage::Translate("免费") : Str(price * count));
    Root().diam_num_txt->SetTint(goods.CanPay(count) ? Color(1, 1, 1, 1) : Color(1, 0, 0, 1));
    Root().diam_art_img->SetPicture(goods.Currency());
    Root().num_slider->SetValue(Model().value);
}
