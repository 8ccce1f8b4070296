#include "game/story/PlotManage.h"
#include "client/events/EventFactoryClass.h"
#include "client/tables/DataBasePlus.h"
#include "engine/object/Log.h"
#include "game/story/PlotWindow.h"
#include "game/story/StoryEvents.h"
#include "game/story/StoryTables.h"
#include "tables/dia_chapter.h"
#include "tables/dia_plot.h"
#include "tables/dia_section.h"

bool PlotManage::OpenPlot(int plot, int chapter, int section) {
    if (!Instance().Begin(plot, chapter, section)) return false;
    PlotWindow::OpenWindow();
    return true;
}
bool PlotManage::OpenPlot(int section) { return OpenPlot(Instance().PlotID, Instance().ChapterID, section); }

bool PlotManage::Begin(int plot, int chapter, int section) {
    if (m_isOpen || !DataBasePlus::GetDicInt<dia_sectionCSVData>().Find(section)) {
        Log::Warning("story ", section, m_isOpen ? " has to wait for another" : " does not exist");
        return false;
    }
    PlotID = plot;
    ChapterID = chapter;
    SubsectionIndex = section;
    m_section = std::make_shared<StorySection>(section);
    m_sessionIndex = -1;
    return m_isOpen = true;
}

void PlotManage::SetSessionIndex(int index) {
    m_sessionIndex = std::max(index, -1);
    Moved();
    EventFactoryClass::Broadcast(m_sessionIndex < 0 ? OP_SESSION_OVER : OP_SESSION_INDEX_CHANGE);
}

void PlotManage::SessionIndexNext() {
    if (SubsectionIndex < 0) return;
    if (m_sessionIndex < 0) {
        const auto section = DataBasePlus::GetDicInt<dia_sectionCSVData>().Find(SubsectionIndex);
        return SetSessionIndex(section ? section->session_index : -1);
    }
    const dia_sessionCSVData* session = GetDiaSession();
    SetSessionIndex(session && session->next_index > 0 ? session->next_index : -1);
}

void PlotManage::Close() {
    if (std::exchange(m_isOpen, false)) EventFactoryClass::Broadcast(OP_SESSION_OVER_OK);
}

const dia_sessionCSVData* PlotManage::GetDiaSession() const {
    const bool hasPlace = DataBasePlus::GetDicInt<dia_plotCSVData>().Find(PlotID) &&
                          DataBasePlus::GetDicInt<dia_chapterCSVData>().Find(ChapterID);
    if (!hasPlace || !m_section || m_sessionIndex < 0) return nullptr;
    for (const auto& row : m_section->sessions)
        if (row.index == m_sessionIndex) return &row;
    return nullptr;
}

StorySession PlotManage::Session() const {
    StorySession found;
    if (!m_section || m_sessionIndex < 0) return found;
    found.session = GetDiaSession();
    const auto first = [this](const auto& rows, auto& part) {
        for (const auto& row : rows)
            if (!part && row.session_id == m_sessionIndex) part = &row;
    };
    first(m_section->backdrops, found.bg);
    first(m_section->pictures, found.cg);
    first(m_section->lines, found.box);
    for (const auto& row : m_section->roles)
        if (row.session_id == m_sessionIndex) found.roles.push_back(&row);
    return found;
}
