#pragma once
#include <span>

/// What a team gains from the camps of its members, as the table "character_camp_halo" counts it.
struct CampHalo {
    int same1 = 0; // the largest camp: 4, 5 for more, or 0 for less
    int same2 = 0; // the second camp beside four of the first, when they are two
    int dark = 0;
    int wild = 0; // who count for the largest camp, whichever that is

    static CampHalo Of(std::span<const int> camps);
    /// The row of the table; 0 when there is none.
    int Row() const;
};
