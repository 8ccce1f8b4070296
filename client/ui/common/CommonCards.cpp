#include "client/ui/common/CommonCards.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/components/TransformPlus.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

void UICommon_cardEncapsulation::RefreshCard(int id) {
    card_name_txt->SetText(IconFeatures::GetHeroName(id));
    cards_img->SetPicture(IconFeatures::GetSpriteHeroVerticalDrawingByHeroId(id));
    occupation_icon_img->SetPicture(IconFeatures::GetSpriteHeroProfessionicon(id));
    cards_frame_img->SetPicture(IconFeatures::GetSpriteHeroQualityByHeroId(id));
    top_frame_img->SetPicture(IconFeatures::GetSpriteTopFrameByHeroId(id));
    camp_icon_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(id));
    camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrameByHeroID(id));
    quality_icon_img->SetPicture(IconFeatures::GetSpriteQualityIconByHeroID(id));
    quality_bg_img->SetPicture(IconFeatures::GetSpriteQualityIconBgByHeroID(id));
    TransformPlus::SetActiveF(lock_btn);

    UIInitList();
    stars.SetCount(IconFeatures::GetCardStarsByHeroID(id));
    TransformPlus::SetActive(star_card_scrv, stars.Count() > 0);
}

void UICommon_cardEncapsulation::RefreshPlus(int id) {
    const bool isPlus = IconFeatures::GetCardIsPlusByHeroID(id);
    TransformPlus::SetActive(plus_img, isPlus);
    if (isPlus) plus_img->SetPicture(IconFeatures::GetSpriteCardIsBigPlusByHeroID(id));
}
