#pragma once
#include <string_view>

class Scenode;

/// What a number over a fighter tells.
enum class ArtFontType {
    OP_FONT_DAMAGE = 1,
    OP_FONT_CRIT = 2,
    OP_FONT_ATKDOWN = 3,
    OP_FONT_ATKUP = 4,
    OP_FONT_HEAL = 5,
    OP_FONT_MISS = 6
};

/// Shows the numbers of a battle. Kinds that have no picture show nothing.
namespace ArtFontHelper {
/// On the number object that stands below `parent` already.
void ChooseFontShow(const Scenode& parent, ArtFontType fontType, std::string_view value);
/// As a new object below `parent`, which takes itself away.
void InistantiageArtObj(Scenode& parent, ArtFontType fontType, std::string_view value);
}
