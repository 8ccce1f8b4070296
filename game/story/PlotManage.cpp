#include "game/story/PlotManage.h"
#include "engine/object/Log.h"

bool PlotManage::OpenPlot(int plot, int chapter, int section) {
    Log::Warning("no story ", plot, "/", chapter, "/", section);
    return false;
}
bool PlotManage::IsOpen() { return false; }
