#pragma once

class Scenode;

namespace HeroPortrait {
/// Shows the hero, a row of the table character, large and moving in an object that has nothing else in it. A hero
/// without a portrait leaves it empty.
void Show(Scenode& slot, int hero);
/// The same for a row of the table client_res_anim_photo: heroes have two.
void ShowPhoto(Scenode& slot, int photo);
}
