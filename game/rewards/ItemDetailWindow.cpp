#include "game/rewards/ItemDetailWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "message/proto/reward_message_desc.pb.h"

using namespace proto;

namespace {
struct UIItemDetailBG : UIBaseBG {
    Ref<Button> veil_btn;
};
DESCRIBE(UIItemDetailBG, veil_btn)
struct UIItemDetailRoot : UIBaseRoot {
    Ref<Image> item_frame_img, item_art_img;
    Ref<Text> item_name_txt, item_num_txt, desc_txt;
    Ref<Button> return_btn;
};
DESCRIBE(UIItemDetailRoot, item_frame_img, item_art_img, item_name_txt, item_num_txt, desc_txt, return_btn)

struct ItemDetailModel : UIBaseModel {
    std::string name, description;
    IconFeatures::Icon frame, icon;
    int64_t count = 0;
};

class ItemDetailView : public UIBaseView<UIItemDetailBG, UIItemDetailRoot, ItemDetailCtrl, ItemDetailModel> {
    void OnUIInitCompleted() override {
        for (const auto& close : {BG().veil_btn, Root().return_btn})
            close->AddListenerOne([] { ItemDetailWindow::CloseWindow(); });
    }
    void OnRefresh() override {
        Root().item_name_txt->SetText(Model().name);
        Root().item_num_txt->SetText(Str(Model().count));
        Root().item_frame_img->SetPicture(Model().frame);
        Root().item_art_img->SetPicture(Model().icon);
        Root().desc_txt->SetText(Model().description);
    }
};
}

class ItemDetailCtrl : public ScreenCtrl<ItemDetailModel, ItemDetailView> {
public:
    void SetData(std::string name, std::string description, IconFeatures::Icon frame, IconFeatures::Icon icon,
                 int64_t count) {
        m_model.name = std::move(name);
        m_model.description = std::move(description);
        m_model.frame = std::move(frame);
        m_model.icon = std::move(icon);
        m_model.count = count;
        m_model.MakeDirty();
    }
};
SCREEN(ItemDetailWindow)

void ItemDetailWindow::OpenWindow(const CurrencyInfo& entry) {
    const int id = entry.currency();
    OpenFilled(&ItemDetailCtrl::SetData, IconFeatures::GetNameCurrency(id), IconFeatures::GetDescCurrency(id),
               IconFeatures::GetFrameCurrency(id), IconFeatures::GetSpriteCurrency(id), entry.amount());
}
void ItemDetailWindow::OpenWindow(const SimpleItemInfo& entry) {
    const int id = entry.templateid();
    OpenFilled(&ItemDetailCtrl::SetData, IconFeatures::GetNameArticle(id), IconFeatures::GetDescArticle(id),
               IconFeatures::GetFrameArticle(id), IconFeatures::GetSpriteArticle(id), entry.count());
}
void ItemDetailWindow::OpenWindow(const ExpInfo& entry) {
    const int id = entry.type();
    OpenFilled(&ItemDetailCtrl::SetData, IconFeatures::GetNameExp(id), IconFeatures::GetDescExp(id),
               IconFeatures::GetFrameExp(id), IconFeatures::GetSpriteExp(id), entry.value());
}
