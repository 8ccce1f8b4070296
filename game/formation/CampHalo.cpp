/*
 * Counts the camps of a team into a halo and finds the table row that fits it.
 */
#include "game/formation/CampHalo.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character_camp_halo.h"
#include <algorithm>
#include <array>

CampHalo CampHalo::Of(std::span<const int> camps) {
    CampHalo halo;
    std::array<int, 3> members{};
    for (const int camp : camps) {
        // The index camp - 1 relies on these three camps having the values 1 to 3.
        if (camp >= proto::SUN_CAMP && camp <= proto::STARS_CAMP) ++members[static_cast<size_t>(camp - 1)];
        if (camp == proto::WHITE_HIGHT_CAMP) ++halo.wild;
        if (camp == proto::DARK_NIGHT_CAMP) ++halo.dark;
    }
    std::ranges::sort(members, std::greater());
    // Camps of 3, 2 and 0 with one wild member give largest 4, so same1 is 4 and same2 is 2.
    const int largest = members[0] + halo.wild;
    if (largest >= 4) halo.same1 = std::min(largest, 5);
    if (largest == 4 && members[1] >= 2) halo.same2 = members[1];
    return halo;
}

// Wild members aren't compared, as same1 already includes them. If several rows fit, the last one
// counts.
int CampHalo::Row() const {
    int found = 0;
    for (const character_camp_haloCSVData& row : DataBasePlus::GetDicInt<character_camp_haloCSVData>())
        if (static_cast<int>(row.same1) == same1 && static_cast<int>(row.same2) == same2 &&
            static_cast<int>(row.dark) == dark)
            found = row.Id;
    return found;
}
