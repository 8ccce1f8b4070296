#include "game/story/StoryTables.h"
#include "engine/object/Log.h"
#include "game/story/PlotManage.h"
#include "tables/dia_section.h"

namespace {
template<class Row> void Read(int section, TableRows<Row>& rows) {
    try {
        rows = DataBasePlus::GetSection<Row>(section);
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}

template<class Row> const Row* FirstOf(const TableRows<Row>& rows, int Row::*number, int session) {
    const auto row = std::ranges::find(rows, session, number);
    return row == rows.end() ? nullptr : &*row;
}
}

StorySection::StorySection(int section) {
    Read(section, sessions);
    Read(section, backdrops);
    Read(section, pictures);
    Read(section, lines);
    Read(section, roles);
}

int StorySection::First(int section) {
    const auto row = DataBasePlus::GetDicInt<dia_sectionCSVData>().Find(section);
    return row ? row->session_index : -1;
}

StorySession StorySection::At(int session) const {
    if (session < 0) return {};
    StorySession found{FirstOf(sessions, &dia_sessionCSVData::index, session),
                       FirstOf(backdrops, &func_bgCSVData::session_id, session),
                       FirstOf(pictures, &func_cgCSVData::session_id, session),
                       FirstOf(lines, &func_dialog_boxCSVData::session_id, session),
                       {}};
    for (const auto& row : roles)
        if (row.session_id == session) found.roles.push_back(&row);
    return found;
}

int StorySession::Next() const { return session && session->next_index > 0 ? session->next_index : -1; }
