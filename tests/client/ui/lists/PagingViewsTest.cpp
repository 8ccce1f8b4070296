#include "client/ui/lists/PagingViews.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
/// A view of pages, each as large as itself.
class PagingViewsTest : public WindowTest {
protected:
    PagingViewsTest()
        : WindowTest({{"cells/Pages.yaml",
                       "{ pages: { kind: scroll, scroll: horizontal, size: [100, 100], inside: { dock: left } },"
                       "toggle_group: { with: { ToggleGroup: }, a_tgl: , b_tgl: , c_tgl: , d_tgl: } }"}}) {}

    template<class T> void Open(int pages, std::initializer_list<std::pair<std::string_view, Value>> settings = {}) {
        if (m_top) m_top->Destroy();
        m_top = ResourceManager::loadScenode("Pages")->Create(Canvas::Create("canvas").Node());
        Scenode& node = m_top->Get("pages");
        m_view = node.Get<ScrollView>();
        for (int i = 0; i < pages; ++i) Scenode::Create("page", m_view->Content()->Node());
        UIRect& content = *m_view->Content();
        content.SetSizeDelta({100.0f * static_cast<float>(pages), 100.0f * static_cast<float>(pages)});
        content.SetAnchoredPosition({});
        T& paging = node.Add<T>();
        for (const auto& [name, value] : settings) paging.Class().read(paging, name, value);
        m_paging = paging;
    }
    float X() const { return m_view->Position().x; }
    /// Lets go of the view there.
    void DragTo(float position) {
        m_paging->OnPointer({.act = PointerAct::BeginDrag});
        m_view->SetPosition({position, 0});
        m_paging->OnPointer({.act = PointerAct::Drag});
        m_paging->OnPointer({.act = PointerAct::EndDrag});
    }
    int Lit() const {
        for (int i = 0; i < 4; ++i)
            if (m_top->Get("toggle_group").Child(i).Get<Toggle>()->IsOn()) return i;
        return -1;
    }

    Ref<Scenode> m_top;
    Ref<ScrollView> m_view;
    Ref<PagingView> m_paging;
};
}

TEST_F(PagingViewsTest, GlidesToTheNearestPage) {
    Open<ScrollV2>(3);
    Wait(0.2f);
    DragTo(0.7f);
    Wait(3);
    EXPECT_NEAR(X(), 0.5f, 0.001f);
    DragTo(0.8f);
    Wait(3);
    EXPECT_NEAR(X(), 1, 0.001f) << "and stays at the end";
    m_view->Content()->Node().Child(0).SetActive(false);
    DragTo(0.4f);
    Wait(3);
    EXPECT_NEAR(X(), 0, 0.001f) << "of two pages that are left";
    Open<ScrollV2>(1);
    Wait(1);
    EXPECT_EQ(X(), 0);
}

TEST_F(PagingViewsTest, TurnsRoundAndRound) {
    const Quiet quiet;
    Open<ScrollV3>(4);
    Wait(0.5f);
    EXPECT_NEAR(X(), 1 / 3.0f, 0.001f);
    EXPECT_EQ(Lit(), 1);
    EXPECT_FALSE(m_top->Get("toggle_group").Child(3).IsActiveSelf());
    Wait(6.8f);
    EXPECT_NEAR(X(), 1, 0.001f);
    EXPECT_EQ(Lit(), 0) << "the last page looks like the first";
    Wait(3.4f);
    EXPECT_NEAR(X(), 1 / 3.0f, 0.001f);
    m_top->SetActive(false);
    m_top->SetActive(true);
    Wait(3.5f);
    EXPECT_NEAR(X(), 2 / 3.0f, 0.001f) << "a window that opens again turns on";
    DragTo(0.6f);
    Wait(0.3f);
    EXPECT_NEAR(X(), 2 / 3.0f, 0.001f);
    EXPECT_EQ(Lit(), 2);
    DragTo(1.2f);
    EXPECT_NEAR(X(), 0, 0.001f);
    for (int pages : {0, 1}) {
        Open<ScrollV3>(pages);
        DragTo(0);
        Wait(4);
    }
    EXPECT_TRUE(quiet.Lines().empty());
}

TEST_F(PagingViewsTest, TurnsThroughAFixedList) {
    const Quiet quiet;
    Open<NewScroll>(4, {{"smooting", 10}});
    Wait(2.3f);
    EXPECT_NEAR(X(), 0.34f, 0.001f);
    Wait(2);
    EXPECT_NEAR(X(), 0.67f, 0.001f);
    Wait(2.2f);
    EXPECT_NEAR(X(), 0, 0.001f) << "the end is the start";
    Open<NewScroll>(4, {{"startIndex", 7}});
    Wait(3);
    EXPECT_EQ(X(), 0);
    EXPECT_TRUE(quiet.Lines().empty());
}

TEST_F(PagingViewsTest, TurnsToTheSideOrDown) {
    const Quiet quiet;
    Open<PageScrollView>(3, {{"movetime", 2}});
    Wait(2.6f);
    EXPECT_NEAR(X(), 0.5f, 0.001f);
    DragTo(0.9f);
    Wait(0.6f);
    EXPECT_NEAR(X(), 1, 0.001f);
    Wait(2.1f);
    EXPECT_NEAR(X(), 0, 0.1f) << "after the last one comes the first";

    Open<PageScrollView>(3, {{"movetime", 2}, {"scroltype", "VerticalType"}});
    m_view->SetDirections(false, true);
    m_view->Content()->SetPivot({0, 1});
    Wait(2.6f);
    EXPECT_NEAR(m_view->Position().y, 0.5f, 0.001f);

    Open<PageScrollView>(1);
    Wait(3);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"只有一页 不用滚动"});
}
