#include "game/heroes/GetCardWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/lists/UIList.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/ui/ScrollView.h"
#include "game/heroes/HeroPortrait.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCAddHeroBuf>([](const GCAddHeroBuf& gained) {
        if (gained.gainheroway() == CLIP_GIVE) GetCardWindow::OpenWindow(gained.heroinfo().templateid());
    });
}};

struct UIStarObj1 : UIBaseNilc {
    static constexpr std::string_view NamePath = "starObj1";
};

struct UIGetCardBG : UIBaseBG {};
struct UIGetCardRoot : UIBaseRoot {
    Ref<SkeletonGraphic> burst_kavro;
    Ref<Scenode> card_spin_nilc;
    Ref<Text> talk_txt, card_name_txt;
    Ref<Image> card_camp_img, card_quality_img;
    Ref<ScrollView> stars_scrv;
    Ref<Button> close_btn;
};
DESCRIBE(UIGetCardRoot, burst_kavro, card_spin_nilc, talk_txt, card_name_txt, card_camp_img, card_quality_img,
         stars_scrv, close_btn)

struct GetCardModel : UIBaseModel {
    Shown<int> hero{this};
};

class GetCardView : public UIBaseView<UIGetCardBG, UIGetCardRoot, GetCardCtrl, GetCardModel> {
    void OnUIInitCompleted() override {
        m_stars.Init(Root().stars_scrv);
        Root().close_btn->AddListenerOne([] { GetCardWindow::CloseWindow(); });
    }
    void OnRefresh() override;

    UIList<UIStarObj1> m_stars;
};
}

class GetCardCtrl : public ScreenCtrl<GetCardModel, GetCardView> {
public:
    void SetData(int hero) { m_model.hero = hero; }
};
SCREEN(GetCardWindow)

void GetCardWindow::OpenWindow(int hero) { OpenFilled(&GetCardCtrl::SetData, hero); }

void GetCardView::OnRefresh() {
    const int hero = Model().hero;
    const auto row = IconFeatures::GetHeroData(hero);
    if (!row || !Model().hero.IsNew()) return;
    Root().card_name_txt->SetText(IconFeatures::GetNameHero(hero));
    Root().talk_txt->SetText(row->Desc);
    Root().card_quality_img->SetPicture(IconFeatures::GetSpriteHeroQualityIconByHeroId(hero));
    Root().card_camp_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(hero));
    m_stars.SetCount(IconFeatures::GetCardStarsByHeroID(hero));
    HeroPortrait::Show(*Root().card_spin_nilc, hero);
    Root().burst_kavro->Play("in");
}
