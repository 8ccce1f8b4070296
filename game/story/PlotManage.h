#pragma once
#include "client/messaging/Login.h"
#include "engine/object/Signal.h"
#include <memory>
#include <vector>

struct StorySection;
struct dia_sessionCSVData;
struct func_bgCSVData;
struct func_cgCSVData;
struct func_dialog_boxCSVData;
struct func_roleCSVData;

/// One step of a story, as the tables have it. What it lacks is null.
struct StorySession {
    const dia_sessionCSVData* session = nullptr;
    const func_bgCSVData* bg = nullptr;
    const func_cgCSVData* cg = nullptr;
    const func_dialog_boxCSVData* box = nullptr;
    std::vector<const func_roleCSVData*> roles;

    /// The one that follows; -1 for none.
    int Next() const;
};

/// Begins a story, and keeps the place in it: a plot, a chapter of it, a section, and the session that is told now.
class PlotManage : public OfLogin<PlotManage> {
public:
    /// Begins to tell a section. False when there is no such section, or another one is being told. OP_SESSION_OVER_OK
    /// tells of the end.
    static bool OpenPlot(int plot, int chapter, int section);
    /// The same without the screen.
    bool Begin(int plot, int chapter, int section);
    /// The same in the present plot and chapter.
    static bool OpenPlot(int section);
    /// From the opening until OP_SESSION_OVER_OK.
    static bool IsOpen() { return Instance().m_isOpen; }

    int PlotID = -1, ChapterID = -1, SubsectionIndex = -1;

    /// -1 before the first one and after the last.
    int SessionIndex() const { return m_sessionIndex; }
    /// Any number below 0 ends the section.
    void SetSessionIndex(int index);
    void SessionIndexOver() { SetSessionIndex(-1); }
    /// Goes on to the next session, or begins with the section's first one. OP_SESSION_INDEX_NEXT asks for it.
    void SessionIndexNext();
    StorySession Session() const;
    /// All sessions of the present section.
    const StorySection& Section() const { return *m_section; }

    /// The present session has changed, or the section has ended. There are events for that as well, but other code
    /// sends them, too.
    Signal<> Moved;
    /// To be called when the story has left the screen.
    void Close();

private:
    void OnInit() override;

    std::shared_ptr<const StorySection> m_section;
    int m_sessionIndex = -1;
    bool m_isOpen = false;
};
