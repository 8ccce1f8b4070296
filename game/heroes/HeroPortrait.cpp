#include "game/heroes/HeroPortrait.h"
#include "client/assets/ResourceManager.h"
#include "client/tables/DataBasePlus.h"
#include "engine/object/Scenode.h"
#include "engine/scene/Template.h"
#include "tables/character.h"
#include "tables/client_res_anim_photo.h"

void HeroPortrait::Show(Scenode& slot, int hero) {
    const auto row = DataBasePlus::GetDicInt<characterCSVData>().Find(hero);
    ShowPhoto(slot, row ? static_cast<int>(row->ex_anim_photo) : 0);
}

void HeroPortrait::ShowPhoto(Scenode& slot, int photo) {
    while (!slot.Children().empty()) slot.Children().back()->Destroy();
    const auto portrait = DataBasePlus::GetDicInt<client_res_anim_photoCSVData>().Find(photo);
    const auto figure = portrait ? ResourceManager::Hold<Template>(portrait->res_path) : nullptr;
    if (!figure) return;
    Scenode& shown = figure->Create(slot);
    shown.SetLocalPosition(portrait->pos);
    shown.SetLocalScale(portrait->scale);
    if (portrait->rolation == 1) shown.SetLocalRotation(Quat::Euler({0, 180, 0}));
}
