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

void PlotManage::OnInit() {
    EventFactoryClass::AddListener(OP_SESSION_INDEX_NEXT, {*this, &PlotManage::SessionIndexNext});
}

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
    if (m_isOpen) SetSessionIndex(m_sessionIndex < 0 ? StorySection::First(SubsectionIndex) : Session().Next());
}

void PlotManage::Close() {
    if (std::exchange(m_isOpen, false)) EventFactoryClass::Broadcast(OP_SESSION_OVER_OK);
}

StorySession PlotManage::Session() const {
    StorySession found = m_section ? m_section->At(m_sessionIndex) : StorySession();
    const bool hasPlace = DataBasePlus::GetDicInt<dia_plotCSVData>().Find(PlotID) &&
                          DataBasePlus::GetDicInt<dia_chapterCSVData>().Find(ChapterID);
    if (!hasPlace) found.session = nullptr;
    return found;
}
