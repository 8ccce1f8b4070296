#include "game/heroes/HeroCells.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/components/TransformPlus.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/heroes/CharacterManager.h"
#include "game/player/LevelText.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"

HeroMap HeroCells::OfCamp(int camp) {
    HeroMap heroes;
    for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList()) {
        const auto row = IconFeatures::GetHeroData(hero->templateid());
        if (camp == UICamp_buttons_nilc::All || (row && static_cast<int>(row->camptypeId) == camp)) heroes.Add(hero);
    }
    return heroes;
}

void HeroCells::Fill(UICommon_cardEncapsulation& card, const proto::HeroInfo& hero) {
    card.RefreshCard(hero.templateid());
    card.RefreshPlus(hero.templateid());
    card.card_level_txt->SetText(LevelText(hero.level()));
    card.occupation_txt->SetText(IconFeatures::GetHeroOccupation(hero.templateid()));
    card.new_bg_img->Node().SetActive(CharacterManager::IsNew(hero.uuid()));
}

void HeroCells::Fill(UICommon_card_headEncapsulation& head, const proto::HeroInfo& hero) {
    const int id = hero.templateid();
    head.card_level_txt->SetText(LevelText(hero.level()));
    head.card_name_txt->SetText(IconFeatures::GetHeroName(id));
    head.occupation_icon_img->SetPicture(IconFeatures::GetSpriteHeroProfessionicon(id));
    head.head_art_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(id));
    head.head_bg_img->SetPicture(IconFeatures::GetSpriteSmallFrameByHeroID(id));
    head.camp_icon_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(id));
    head.camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrameByHeroID(id));
    const bool isPlus = IconFeatures::GetCardIsPlusByHeroID(id);
    head.plus_img->Node().SetActive(isPlus);
    if (isPlus) head.plus_img->SetPicture(IconFeatures::GetSpriteCardIsSmallPlusByHeroID(id));
    head.new_bg_img->Node().SetActive(CharacterManager::IsNew(hero.uuid()));
    TransformPlus::SetActiveF(head.lock_btn);

    head.UIInitList();
    head.stars.SetCount(IconFeatures::GetCardStarsByHeroID(id));
    TransformPlus::SetActive(head.result_card_scrv, head.stars.Count() > 0);
}

std::array<std::pair<const UICamp_button_nilc*, int>, 6> UICamp_buttons_nilc::Buttons() const {
    return {{{&camp_all_button_nilc, All},
             {&camp_1_button_nilc, proto::SUN_CAMP},
             {&camp_2_button_nilc, proto::MOON_CAMP},
             {&camp_3_button_nilc, proto::STARS_CAMP},
             {&camp_4_button_nilc, proto::WHITE_HIGHT_CAMP},
             {&camp_5_button_nilc, proto::DARK_NIGHT_CAMP}}};
}

void UICamp_buttons_nilc::Init(const std::function<void(int camp)>& choose) const {
    for (const auto& [button, camp] : Buttons())
        button->camp_btn->AddListenerOne([choose, camp = camp] { choose(camp); });
}

void UICamp_buttons_nilc::Select(int camp) const {
    for (const auto& [button, its] : Buttons()) button->selected_img->Node().SetActive(its == camp);
}

void UIHeroSlot::Show(const proto::HeroInfo* hero, const std::string& number) const {
    if (hero) return Show(*hero, hero->quality(), number);
    someone_nilc->SetActive(false);
}

void UIHeroSlot::Show(const proto::HeroInfo& hero, int quality, const std::string& number) const {
    someone_nilc->SetActive(true);
    card_art_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(hero.templateid()));
    card_frame_img->SetPicture(IconFeatures::GetSpriteSmallFrame(quality));
    card_camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrame(quality));
    card_camp_img->SetPicture(IconFeatures::GetSpriteHeroHalo(hero.camptype()));
    card_num_txt->SetText(number.empty() ? LevelText(hero.level()) : number);
    const bool isPlus = IconFeatures::GetCardIsPlus(quality);
    card_plus_img->Node().SetActive(isPlus);
    if (isPlus) card_plus_img->SetPicture(IconFeatures::GetSpriteCardIsSmallPlus(quality));
}

void UIHeroChanges::Show(const HeroValues& old, const HeroValues& now, int oldLevel, int nowLevel) const {
    const auto show = [](const UIHeroChange& row, int before, int after) {
        row.num_txt->SetText(Str(before));
        row.now_txt->SetText(Str(after));
    };
    show(lv_limit_nilc, oldLevel, nowLevel);
    show(power_nilc, old.Power, now.Power);
    show(life_nilc, old.Hp, now.Hp);
    show(attack_nilc, old.Attack, now.Attack);
    show(defend_nilc, old.Defend, now.Defend);
}

void UIHeroChanges::SlideIn(float time, float between) const {
    float delay = 0;
    for (const UIHeroChange* row : {&lv_limit_nilc, &power_nilc, &life_nilc, &attack_nilc, &defend_nilc}) {
        const float y = row->com->AnchoredPosition().y;
        AnimSystem::WixelMove({.target = row->GObj(),
                               .from = Vec3{1200, y, 0},
                               .to = {0, y, 0},
                               .time = time,
                               .delay = delay += between});
    }
}
