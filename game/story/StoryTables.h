#pragma once
#include "client/tables/DataBasePlus.h"
#include "engine/object/Log.h"
#include "tables/dia_session.h"
#include "tables/func_bg.h"
#include "tables/func_cg.h"
#include "tables/func_dialog_box.h"
#include "tables/func_role.h"

/// What the tables have for a section, in five files of its own. A broken file counts as empty, and the story goes on.
struct StorySection {
    explicit StorySection(int section) {
        Read(section, sessions), Read(section, backdrops), Read(section, pictures), Read(section, lines);
        Read(section, roles);
    }
    TableRows<dia_sessionCSVData> sessions;
    TableRows<func_bgCSVData> backdrops;
    TableRows<func_cgCSVData> pictures;
    TableRows<func_dialog_boxCSVData> lines;
    TableRows<func_roleCSVData> roles;

private:
    template<class Row> static void Read(int section, TableRows<Row>& rows) {
        try {
            rows = DataBasePlus::GetSection<Row>(section);
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
    }
};

/// The asset that a table of names, such as `img_bg`, has under a number; empty for none.
template<class Row> std::string StoryAsset(int id) {
    const auto row = DataBasePlus::GetDicInt<Row>().Find(id);
    return row ? row->E_name : std::string();
}
