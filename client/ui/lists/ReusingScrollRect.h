#pragma once
#include "client/input/InputUIEventProxy.h"
#include "client/ui/UIBase.h"
#include "client/ui/lists/Recycler.h"

class ScrollView;
class Template;
class UIRect;

/// Sends all moves by which the player scrolls through the input hub, so that they can be recorded and played back. It
/// stands beside the view, which does not move before `Init`.
class ScrollRectInput : public UILifeCycleInterface {
public:
    void Init(std::string_view uiEventKey, int id) override;
    void Dispose() override;

protected:
    void OnCreate() override;
    ScrollView& View() const;
    const std::string& EventKey() const { return m_UIEventKey; }

private:
    void OnSetContentAnchoredPosition(const InputUIOnScrollEvent& e);

    std::string m_UIEventKey;
    InputEventRegisterInfo m_register;
};

/// What an entry of a `ReusingScrollRect` holds, by name.
using ReusingRow = std::map<std::string, Value, std::less<>>;
using ReusingRows = std::vector<ReusingRow>;

/// The view of an entry. It shows one after the other.
class ReusingScrollItemBase : public UIBase {
public:
    int m_index = 0; // of the row that it shows

    virtual void SetContent(int index, const ReusingRow& row) = 0;
    virtual void OnShow() {} // is shown again
    virtual void OnHide() {} // is parked
    virtual void OnDrag() {} // the list has moved, or is shown anew
};

/// A list of any length in a scroll view, made from rows of named values. It runs the way that the view scrolls.
///
///     ReusingScrollRect& list = Get<ReusingScrollRect>("Items");
///     list.SetItem("ShopWindow_Item");      // a template with a class derived from `ReusingScrollItemBase`
///     list.Init(UIEventKey(), 0);
///     list.SetData(rows);
class ReusingScrollRect : public ScrollRectInput, private Recycler {
public:
    void SetItem(std::string_view itemName);
    /// The rows stay the caller's: after changing some, `Refresh` shows them.
    void SetData(std::shared_ptr<const ReusingRows> rows);
    /// For thousands of rows: each is made when it comes into sight.
    void SetData(int count, std::function<ReusingRow(int index)> rowOf);
    void Refresh() { SetItemDisplay(Fills::All); }
    void Dispose() override;

    /// None when the row is out of sight.
    Ref<ReusingScrollItemBase> GetItem(int index) const;
    /// The middle of the row, as the viewport sees it.
    Vec3 GetItemAnchorPos(int index) const;
    /// Moves the content.
    void SetPos(Vec3 pos);

    // Derived lists may enter and leave with a movement of their own.
    void StartEnterAnim() { StartAnim(EnterAnim()); }
    void EndEnterAnim() { m_isReceiveControl = true; }
    void StartExitAnim() { StartAnim(ExitAnim()); }
    void EndExitAnim() { m_isReceiveControl = true; }
    bool IsReceiveControl() const { return m_isReceiveControl; }

protected:
    virtual Routine EnterAnim() { co_return; }
    virtual Routine ExitAnim() { co_return; }

private:
    SETTINGS(ReusingScrollRect, m_isInversion)
    /// Where rows stand: on the edge that the content grows from, as wide or high as the content.
    struct Edge {
        Vec2 anchorMin, anchorMax, pivot;
        Vec2 way; // to the next row, as parts of a row's size
        void Place(UIRect& rect, Vec2 length, Vec3 position) const;
    };
    const Edge& Side() const;
    UIRect& Content() const;
    int Count() const { return m_item && m_count ? m_count() : 0; }
    Vec3 PositionOf(int index) const;
    void StartAnim(Routine anim);
    void ReturnItems();
    void ShowData();
    void SetItemDisplay(Fills fills = Fills::New);
    void OnCreate() override;
    void OnStart() override { SetItemDisplay(); }

    Scenode& MakeView() override;
    void FillView(Scenode& view, int index) override;
    void OnViewShown(Scenode& view) override;
    void OnViewParked(Scenode& view) override;

    std::shared_ptr<const Template> m_item;
    Vec2 m_itemSize;
    std::function<int()> m_count;
    std::function<ReusingRow(int)> m_rowOf;
    bool m_isInversion = false; // it grows from the right, or from the bottom
    bool m_isReceiveControl = true;
};
