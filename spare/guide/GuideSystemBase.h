#pragma once
#include "client/data/DataTable.h"
#include "client/input/InputEvents.h"
#include "client/ui/UIWindowBase.h"

class GuideWindowBase;

/// Leads the player through the steps of the table "GuideData": a step lifts parts of a window over everything else,
/// says something about them, and ends with the right touch, with `Next`, or as soon as a condition holds. The steps
/// that are done are remembered on the device. A tutorial that needs more overrides the hooks.
///
///     key    StartPoint EndPoint ClickToNext GuideWindowName GuideObjectName TipContent
///     type   Bool       Bool     Bool        String          StringArray     String
///     bag    true       true     true        BagWindow       sort_btn        Things can be sorted here.
class GuideSystemBase : public Tracked {
public:
    virtual ~GuideSystemBase() = default;
    /// Reads table and record, once.
    void Init();
    /// Ends what runs, and forgets the table.
    void Dispose();

    /// From a start point; without a key from where the last guide ended, or from the first step. Throws for an unknown
    /// key. Nothing happens while a guide runs, or when guides are switched off.
    void Start(std::string_view key = "");
    bool CanStartGuide(std::string_view key) const;
    /// Ends the present step, if it lets itself be ended so.
    void Next();
    bool IsStart() const { return m_isStart; }

protected:
    virtual void OnInit() {}
    virtual void OnStart() {}
    virtual void OnCloseGuide() {}
    virtual void OnEndGuide() {} // of each step
    virtual void OnCurrentGuideFinish() {}

    virtual bool GuideStartCondition(std::string_view key, const SingleData& row) const;
    virtual bool GuideEndCondition() const;            // what lies behind the player is remembered
    virtual bool GuideCloseCondition() const;          // nothing follows
    virtual bool GuideNextCondition() { return true; } // for steps that wait for one
    virtual bool GuideClickFilter(const InputUIOnClickEvent& click) const;
    virtual bool GuideCallFilter() { return true; }
    virtual void ReceviceCustomEvent(const IInputEventBase&) {}

    virtual void SaveGuideRecord(const std::string& startKey, const std::string& currentKey);

    virtual void GuideBehave() {}
    virtual void ClearGuideBehave() {}
    virtual void GuideBehaveByUI(UIWindowBase& window);
    virtual void ClearGuideBehaveByUI(UIWindowBase& window);
    virtual std::string GetTipContent(const SingleData& row) const;

    const SingleData& Current() const { return *m_current; }
    GuideWindowBase& GuideWindow() const { return *m_guideWindow; }

private:
    const SingleData* Find(std::string_view key) const;
    const SingleData* After(const SingleData& row) const;
    void Run(const SingleData& row);
    void EndStep();
    void NextGuide();
    void EndGuide();
    void Watch(bool isWatching);
    void OnWindow(UIWindowBase& window);
    void OnClick(const InputUIOnClickEvent& click);
    void OnFrame();

    std::shared_ptr<const DataTable> m_table;
    const SingleData* m_current = nullptr;
    std::string m_currentKey, m_startKey;
    Ref<GuideWindowBase> m_guideWindow;
    Ref<UIWindowBase> m_operated; // whose parts are lifted
    bool m_isStart = false;
};

/// The guide as it is, without any hooks.
class GuideSyetem : public GuideSystemBase {
public:
    static GuideSyetem& Instance();
};
