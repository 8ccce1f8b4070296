#pragma once

/// The way into a story.
struct PlotManage {
    /// Tells a section: a plot and a chapter of it (rows of dia_plot and dia_chapter), and the section. Answers false,
    /// and nothing happens, where there is no such section. OP_SESSION_OVER_OK tells of the end.
    static bool OpenPlot(int plot, int chapter, int section);
    static bool IsOpen();
};
