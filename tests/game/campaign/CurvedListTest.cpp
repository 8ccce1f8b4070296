#include "client/input/InputAcceptors.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/older/ScrollViewOrvessaEffect.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
/// A view 900 high with five cells, as the older chapter screen has it.
class CurvedListTest : public ClientTest {
protected:
    CurvedListTest() {
        m_view.Add<UIRect>().SetSize({1000, 900});
        UIRect& content = Scenode::Create("content", Ref(m_view)).Add<UIRect>();
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        content.SetSize({1000, 900});
        list.InitUI(&m_view.Add<ScrollView>(), 189, 180, 0, 200);
        list.SetCount(5);
    }
    float Above(int index) const { // the middle
        return list.GetChileren()[static_cast<size_t>(index)]->com->AnchoredPosition().y + m_pulled + 450;
    }
    Vec2 Place(int index) const { return list.GetChileren()[static_cast<size_t>(index)]->com->AnchoredPosition(); }
    float Band(int index) const {
        return UIRect::Get(list.GetChileren()[static_cast<size_t>(index)]->beneath_bg->Node()).AnchoredPosition().y;
    }
    /// From the furthest behind to the one that covers the others.
    std::vector<int> Order() const {
        std::vector<int> order(5);
        for (int i = 0; i < 5; ++i) order[list.GetChileren()[static_cast<size_t>(i)]->GObj().SiblingIndex()] = i;
        return order;
    }
    void Do(PointerAct act) { m_view.Get<DragAcceptor>()->OnPointer({act}); }
    /// The finger has pulled the list so far; answers where it then is.
    float Pull(float up) {
        UIRect& content = *m_view.Get<ScrollView>()->Content();
        content.SetAnchoredPosition({0, up});
        Do(PointerAct::Drag);
        return m_pulled = content.AnchoredPosition().y;
    }

    const ContentAssets m_assets;
    Scenode& m_view = Scenode::Create("view");
    float m_pulled = 0;
    ScrollViewOrvessaEffect list;
};

TEST_F(CurvedListTest, ThePresentEntryLiesInTheMiddleAndOverItsNeighbours) {
    EXPECT_EQ(Order(), (std::vector{4, 3, 2, 1, 0}));
    EXPECT_FLOAT_EQ(Above(0), 0);
    EXPECT_FLOAT_EQ(Above(4), -720);
    EXPECT_FLOAT_EQ(Place(1).x, 180 / 189.f * 200);
    EXPECT_FLOAT_EQ(Band(0), -80);
    EXPECT_FLOAT_EQ(Band(1), 0);
    list.ChangeSizePO(2);
    EXPECT_EQ(Order(), (std::vector{4, 0, 3, 1, 2}));
    EXPECT_FLOAT_EQ(Above(1), 180);
}

TEST_F(CurvedListTest, ADragChoosesAndJumpsThereWhenItEnds) {
    std::vector<int> told;
    list.indexNowChang = [&](int index) { told.push_back(index); };
    Do(PointerAct::BeginDrag);
    Pull(100); // both the first and the second are near the middle, as far as 94
    EXPECT_EQ(told, std::vector{1});
    EXPECT_FLOAT_EQ(Band(0), -60);
    EXPECT_FLOAT_EQ(Place(0).x, 100 / 189.f * 200);
    Pull(350);
    EXPECT_EQ(told, (std::vector{1, 2}));
    Do(PointerAct::EndDrag);
    m_pulled = 0;
    EXPECT_FLOAT_EQ(Above(2), 0);
    EXPECT_EQ(list.IndexNow(), 2);
}

TEST_F(CurvedListTest, ItsEndsGiveWayOnlySoFar) {
    Do(PointerAct::BeginDrag);
    EXPECT_FLOAT_EQ(Pull(-50), -50);
    EXPECT_FLOAT_EQ(Pull(-300), -63);
    Do(PointerAct::EndDrag);
    list.SetIndexNow(4);
    list.ChangeSizePO(4);
    Do(PointerAct::BeginDrag);
    EXPECT_FLOAT_EQ(Pull(188), 188);
    EXPECT_FLOAT_EQ(Pull(400), 189);
    Do(PointerAct::EndDrag);
    list.SetCount(0);
    Do(PointerAct::BeginDrag);
    EXPECT_FLOAT_EQ(Pull(40), 40);
    Do(PointerAct::EndDrag);
    EXPECT_FLOAT_EQ(m_view.Get<ScrollView>()->Content()->AnchoredPosition().y, 0);
}
}
