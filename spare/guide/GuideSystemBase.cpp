/*
 * Leads the player through a table of guide steps, one row at a time. Start picks a row, opens the
 * guide window and begins to watch clicks, windows and frames; Run then sets up the row and
 * OnWindow decorates its window when that is there. A click, a call to Next or a condition checked
 * each frame leads to NextGuide, which tidies up the step, saves progress at end points and runs
 * the next row or ends the guide. While a guide is running, m_current must point to a row, as the
 * handlers read it unchecked.
 */
#include "spare/guide/GuideSystemBase.h"
#include "client/app/ApplicationManager.h"
#include "client/data/DataManager.h"
#include "client/files/RecordManager.h"
#include "client/input/InputManager.h"
#include "client/platform/SDKManager.h"
#include "client/platform/phone/Phone.h"
#include "client/ui/UIManager.h"
#include "engine/input/Keys.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include "spare/guide/GuideWindowBase.h"

namespace {
constexpr const char *TableName = "GuideData", *RecordName = "GuideRecord", *CurrentKey = "CurrentGuide";

/// Columns may be left out.
template<class T> T Read(const SingleData& row, std::string_view column, T otherwise = {}) {
    // Asks the row only if it has the cell or the table has a default for the column. Otherwise
    // the fallback counts, which is false, zero or empty unless the caller gives another.
    return row.cells.contains(column) || !row.data->GetDefault(column).empty() ? row.Get<T>(column) : otherwise;
}

std::vector<std::string> Names(const SingleData& row, std::string_view column) {
    return Read<std::vector<std::string>>(row, column);
}

/// "list.card[2].buy_btn" is told by the click of "buy_btn", "list.card[2]" by that of "card".
std::string_view LastPart(std::string_view path) {
    // Without a dot rfind gives npos, and npos + 1 wraps to 0, so nothing is cut off. In the same
    // way a missing bracket keeps the whole rest.
    path.remove_prefix(path.rfind('.') + 1);
    return path.substr(0, path.find('['));
}

// On a phone the channel's property must read "false" or be absent; elsewhere the player's record
// decides, and the guide is on if there is none.
bool IsSwitchedOn() {
    if (Phone::Current()) return SDKManager::GetProperties("CloseGuide", "false") == "false"; // its channel decides
    return RecordManager::GetBoolRecord(RecordName, "GuideSwitch", true);
}
}

GuideSyetem& GuideSyetem::Instance() {
    GuideSyetem& guide = Service<GuideSyetem>();
    // Costs nothing while the table is loaded, but sets the guide up again if Dispose has run
    // since.
    guide.Init();
    return guide;
}

void GuideSystemBase::Init() {
    // The table also serves as the mark that the guide is set up; Dispose clears it.
    if (m_table) return;
    m_table = DataManager::GetData(TableName);
    m_currentKey = RecordManager::GetStringRecord(RecordName, CurrentKey, "");
    OnInit();
}

void GuideSystemBase::Dispose() {
    if (!m_table) return;
    // EndStep has to come first, because it still needs the current row and the guide window that
    // EndGuide closes.
    if (m_isStart) EndStep(), EndGuide();
    m_current = nullptr;
    m_table = nullptr;
}

// Never returns null: an unknown key throws, so callers use the result directly.
const SingleData* GuideSystemBase::Find(std::string_view key) const {
    if (const SingleData* row = m_table->GetLineFromKey(key)) return row;
    throw std::runtime_error(Str("GetGuideDataByName Exception: 没有找到 ->", key, "<- 记录 ，请检查 GuideData !"));
}

const SingleData* GuideSystemBase::After(const SingleData& row) const {
    // A key in the NextGuide column overrides the order of the table. Without one the following
    // line is next, and after the last line there is null, which ends the guide.
    if (const std::string next = Read<std::string>(row, "NextGuide"); !next.empty()) return Find(next);
    const auto& keys = m_table->TableIDs;
    const auto here = std::ranges::find(keys, row.m_SingleDataKey);
    return std::next(here) == keys.end() ? nullptr : Find(*std::next(here));
}

void GuideSystemBase::Start(std::string_view key) {
    if (!m_table) return;
    if (key.empty() && m_table->TableIDs.empty()) {
        Dispose();
        return Log::Error("LoadFirstGuide :新手引导无记录！");
    }
    // A given key comes first, then the one from the record, then the first line of the table.
    const std::string first(!key.empty() ? key : !m_currentKey.empty() ? m_currentKey : m_table->TableIDs.front());
    if (!CanStartGuide(first)) return;
    Log::Info(" 启动新手引导 : ", first);
    m_isStart = true;
    m_startKey = first;
    m_current = Find(first);
    m_guideWindow = UIManager::OpenUIWindow<::GuideWindow>();
    OnStart();
    // Watching begins only after m_current is set, since OnFrame reads it, and before Run, so that
    // a window opened during the first step is noticed.
    Watch(true);
    Run(*m_current);
}

bool GuideSystemBase::CanStartGuide(std::string_view key) const {
    // The order matters: Find needs the table and throws for an unknown key, so it runs only after
    // the cheap checks have passed.
    return m_table && !key.empty() && !m_isStart && GuideStartCondition(key, *Find(key)) && IsSwitchedOn();
}

bool GuideSystemBase::GuideStartCondition(std::string_view, const SingleData& row) const {
    return Read<bool>(row, "StartPoint");
}

// An end point saves the progress and a close point stops the guide; a row can be either, both or
// neither.
bool GuideSystemBase::GuideEndCondition() const { return Read<bool>(*m_current, "EndPoint"); }
bool GuideSystemBase::GuideCloseCondition() const { return Read<bool>(*m_current, "ClosePoint"); }

void GuideSystemBase::SaveGuideRecord(const std::string& startKey, const std::string& currentKey) {
    // Marks the start key as done and separately remembers the last finished row, which Init reads
    // back as m_currentKey.
    RecordManager::SaveRecord(RecordName, startKey, true);
    RecordManager::SaveRecord(RecordName, CurrentKey, currentKey);
}

void GuideSystemBase::Next() {
    // Lets other code move the guide on, but only in rows that allow it by CallToNext.
    if (m_isStart && Read<bool>(*m_current, "CallToNext") && GuideCallFilter()) NextGuide();
}

void GuideSystemBase::Run(const SingleData& row) {
    m_current = &row;
    m_currentKey = row.m_SingleDataKey;
    for (const std::string& event : Names(row, "CustomEvent"))
        InputManager::AddListener(event, event, {*this, &GuideSystemBase::ReceviceCustomEvent});
    GuideBehave();
    // A window that is open already may send no further event, so it is looked up here once.
    if (const auto window = UIManager::GetUI(Read<std::string>(row, "GuideWindowName"))) OnWindow(*window);
}

void GuideSystemBase::OnWindow(UIWindowBase& window) {
    // Opening and showing can both report the same window; m_operated makes the step act on it
    // once.
    if (m_operated || window.UIName() != Read<std::string>(*m_current, "GuideWindowName")) return;
    // Set before the attempt, so a failure is not repeated at the next event and EndStep still
    // clears whatever was done.
    m_operated = window;
    try {
        GuideBehaveByUI(window);
    } catch (const std::exception& failure) {
        Log::Error("GuideLogic GuideBehaveByUI Exception ", failure.what());
    }
}

void GuideSystemBase::GuideBehaveByUI(UIWindowBase& window) {
    // Both columns may list several names, and each is put into guide mode in the window.
    for (const char* column : {"GuideObjectName", "GuideItemName"})
        for (const std::string& name : Names(*m_current, column)) window.SetGuideMode(name);
    m_guideWindow->ShowTips(GetTipContent(*m_current), Read<Vec3>(*m_current, "TipContentPos"));
    m_guideWindow->SetMaskAlpha(Read<float>(*m_current, "MaskAlpha"));
}

std::string GuideSystemBase::GetTipContent(const SingleData& row) const { return Read<std::string>(row, "TipContent"); }

// Undoes GuideBehaveByUI, so whatever an override adds there has to be taken back here.
void GuideSystemBase::ClearGuideBehaveByUI(UIWindowBase& window) {
    window.ClearGuideModel();
    m_guideWindow->Clear();
}

bool GuideSystemBase::GuideClickFilter(const InputUIOnClickEvent& click) const {
    const std::string& key = click.EventKey();
    const auto has = [&](std::string_view part) { return key.find(part) != key.npos; };
    // Only the last part of the path is searched for, without its index: "list.card[2]" fits any
    // key that contains "card".
    const auto isHit = [&](const std::string& name) { return has(LastPart(name)); };
    const auto fits = [&](const std::vector<std::string>& names) {
        return names.empty() || std::ranges::any_of(names, isHit);
    };
    // The window, one of the objects and one of the items must all occur in the key; an empty list
    // of names sets no condition.
    return has(Read<std::string>(*m_current, "GuideWindowName")) && fits(Names(*m_current, "GuideObjectName")) &&
           fits(Names(*m_current, "GuideItemName"));
}

void GuideSystemBase::OnClick(const InputUIOnClickEvent& click) {
    if (m_isStart && Read<bool>(*m_current, "ClickToNext") && GuideClickFilter(click)) NextGuide();
}

void GuideSystemBase::OnFrame() {
    const bool isReplay = !IInputProxyBase::IsActive();
    // F3 ends the guide during development, but not in a replay. The return is needed because
    // Dispose clears m_current, which the next line reads.
    if (ApplicationManager::Mode() == AppMode::Developing && !isReplay && Keys::IsPressedNow("F3")) return Dispose();
    if (Read<bool>(*m_current, "ConditionToNextKey") && GuideNextCondition()) NextGuide();
}

void GuideSystemBase::EndStep() {
    // The window may have been destroyed in the meantime, and then there is nothing to clear on
    // it.
    if (m_operated) ClearGuideBehaveByUI(*m_operated);
    m_operated = nullptr;
    // Reads the names from m_current, so it must run before the row changes; otherwise the
    // listeners added by Run would remain.
    for (const std::string& event : Names(*m_current, "CustomEvent"))
        InputManager::RemoveListener(event, event, {*this, &GuideSystemBase::ReceviceCustomEvent});
    ClearGuideBehave();
}

void GuideSystemBase::NextGuide() {
    const SingleData& row = *m_current;
    Log::Info("NextGuide m_currentGuideData ", row.m_SingleDataKey);
    OnEndGuide();
    // Remembers the latest start point, under which a later end point is saved. If A starts and B
    // ends, finishing B marks A as done and stores B as the current key.
    if (Read<bool>(row, "StartPoint")) m_startKey = row.m_SingleDataKey;
    // The next row is looked up before the step is taken down, so a wrong NextGuide key throws
    // while the step is still whole.
    const SingleData* next = GuideCloseCondition() ? nullptr : After(row);
    const bool isBehindHim = GuideEndCondition();
    EndStep();
    // Saved before OnCurrentGuideFinish and before the next row runs, so both already find the new
    // record.
    if (isBehindHim) SaveGuideRecord(m_startKey, row.m_SingleDataKey);
    OnCurrentGuideFinish();
    if (!next) return EndGuide();
    Run(*next);
}

void GuideSystemBase::EndGuide() {
    Log::Info("EndGuide ");
    // Cleared first, so that Next and clicks no longer advance the guide while it closes.
    m_isStart = false;
    Watch(false);
    // The window may be gone already; that is only logged, and OnCloseGuide still follows.
    if (m_guideWindow)
        UIManager::CloseUIWindow(m_guideWindow);
    else
        Log::Error("Guide Window is null");
    OnCloseGuide();
}

void GuideSystemBase::Watch(bool isWatching) {
    // Handles are built anew on each call, so removal depends on the same object and method being
    // named here as when they were added.
    const InputEventHandle<InputUIOnClickEvent> click{*this, &GuideSystemBase::OnClick};
    const UICallBack window{*this, &GuideSystemBase::OnWindow};
    if (isWatching) {
        InputManager::AddAllEventListener<InputUIOnClickEvent>(click);
        for (const UIEvent event : {UIEvent::OnOpen, UIEvent::OnShow}) UISystemEvent::RegisterAllUIEvent(event, window);
        ApplicationManager::s_OnApplicationUpdate.Add(*this, &GuideSystemBase::OnFrame);
    } else {
        InputManager::RemoveAllEventListener<InputUIOnClickEvent>(click);
        for (const UIEvent event : {UIEvent::OnOpen, UIEvent::OnShow}) UISystemEvent::RemoveAllUIEvent(event, window);
        ApplicationManager::s_OnApplicationUpdate.Remove({*this, &GuideSystemBase::OnFrame});
    }
}
