#include "client/ui/common/RewardCells.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/ui/Image.h"

void UIHeroPictures::Show(int hero) const {
    card_art_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(hero));
    card_frame_img->SetPicture(IconFeatures::GetSpriteSmallFrameByHeroID(hero));
    card_camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrameByHeroID(hero));
    card_camp_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(hero));
}
