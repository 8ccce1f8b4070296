#pragma once
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/tables/DataBasePlus.h"
#include "tables/dia_session.h"
#include "tables/func_bg.h"
#include "tables/func_cg.h"
#include "tables/func_dialog_box.h"
#include "tables/func_role.h"

struct StorySession;

// What the numbers in the tables mean.
/// The column `role_or_cg` of dia_session.
namespace SessionPart {
enum { Roles = 1, CG = 2, RolesWithoutCG = 3 };
}
/// The column `effect` of func_bg.
namespace BackdropEffect {
enum { Rise = 1, Shake = 2, FadeIn = 3, Grow = 4, Shrink = 5, Drop = 6, Rest = 9 };
}
/// The column `effect_type` of func_cg. With any other number, what is there stays.
namespace CGEffect {
enum { Figure = 1, Film = 2, Picture = 3, Hide = 9 };
}
/// The column `effect` of func_dialog_box.
namespace BoxEffect {
enum { Jump = 1, Shake = 2 };
}
/// The column `effect` of func_role.
namespace RoleEffect {
enum {
    FadeTo = 1, // the row's own opacity
    Shake = 2,
    Grow = 3,
    Jump = 4,
    Sign = 5, // over the head
    WalkIn = 6,
    Turn = 8,
    Rest = 9,
    FadeIn = 10,
    FadeOut = 11,
    WalkOut = 12
};
}

/// What the tables have for a section, in five files of its own. A broken file counts as empty, and the story goes on.
struct StorySection {
    explicit StorySection(int section);
    /// The number of a section's first session; -1 when there is no such section.
    static int First(int section);
    StorySession At(int session) const;

    TableRows<dia_sessionCSVData> sessions;
    TableRows<func_bgCSVData> backdrops;
    TableRows<func_cgCSVData> pictures;
    TableRows<func_dialog_boxCSVData> lines;
    TableRows<func_roleCSVData> roles;
};

/// The asset that a table of names, such as `img_bg`, has under a number; empty for none.
template<class Row> std::string StoryAsset(int id) {
    const auto row = DataBasePlus::GetDicInt<Row>().Find(id);
    return row ? row->E_name : std::string();
}
/// The picture, film or figure of that number. None, and a line in the log, where its file is missing: a story goes on
/// without it.
template<class Row, class Asset> std::shared_ptr<Asset> HoldStoryAsset(int id) {
    const std::string name = StoryAsset<Row>(id);
    return name.empty() ? nullptr : OrNone([&] { return ResourceManager::Hold<Asset>(name); });
}
