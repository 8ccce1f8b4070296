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

/// What a backdrop does, by the column `effect` of func_bg.
struct BackdropEffect {
    enum { Rise = 1, Shake = 2, FadeIn = 3, Grow = 4, Shrink = 5, Drop = 6, Rest = 9 };
};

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
