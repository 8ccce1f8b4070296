#include "client/ui/lists/UIList.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "tests/client/ui/WindowTest.h"

namespace {
struct UIGoods_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Goods_nilc";
    Ref<Text> name_txt;
};
DESCRIBE(UIGoods_nilc, name_txt)

class UIListTest : public WindowTest {
protected:
    UIListTest()
        : WindowTest({{"cells/Goods_nilc.yaml", "{ name_txt: , buy_btn: { buy_txt: { text: \"#10027\" } } }"},
                      {"cells/Shelf.yaml",
                       "{ size: [320, 400], with: { ScrollView: { content: goods } },"
                       "goods: { pivot: [0.5, 1], with: { GridLayout: { cell: [100, 50], spacing: [5, 10] } } } }"}}) {
        m_view = ResourceManager::loadScenode("Shelf")->Create().Get<ScrollView>();
        m_list.Init(m_view);
        m_list.RefreshChile = [](UIGoods_nilc& cell, int index) { cell.name_txt->SetText(Str("no. ", index)); };
        m_list.CountChange = [this] { ++m_changes; };
    }
    std::string Names() const {
        std::string names;
        for (const auto& cell : m_view->Content()->Node().Children())
            names += cell->Get("name_txt").Get<Text>()->GetText() + ' ';
        return names;
    }

    Ref<ScrollView> m_view;
    UIList<UIGoods_nilc> m_list;
    int m_changes = 0;
};
}

TEST_F(UIListTest, HasACellForEachEntry) {
    m_list.SetCount(5);
    const Ref<Scenode> second = m_list.GetChile(1)->GObj();
    m_list.SetCount(2);
    EXPECT_EQ(Names(), "no. 0 no. 1 ");
    EXPECT_EQ(second->Get("buy_btn/buy_txt").Get<Text>()->GetText(), "購買") << "as in a window's own texts";
    EXPECT_EQ(second, Ref(m_list.LastChile()->GObj())) << "cells come and go at the end";
    m_list.GetChile(0)->name_txt->SetText("");
    m_list.SetCount(2);
    EXPECT_EQ(Names(), "no. 0 no. 1 ");
    EXPECT_EQ(m_changes, 2);
    EXPECT_EQ(m_list.GetChile(-1), nullptr);
    EXPECT_EQ(m_list.GetChile(2), nullptr);
}

TEST_F(UIListTest, AClickMayEmptyTheListItWasMadeOn) {
    m_list.SetCount(1);
    UIGoods_nilc& cell = *m_list.GetChile(0);
    cell.GObj().Add<Button>().AddListenerOne([&] {
        m_list.SetCount(0);
        m_list.SetCount(2);
        cell.name_txt = nullptr; // it is still there
    });
    cell.asButton()->Click();
    EXPECT_EQ(m_list.Count(), 2);
}

TEST_F(UIListTest, MakesRoomForItsGrid) {
    m_list.SetCount(7);
    m_list.ChangeW();
    EXPECT_EQ(m_view->Content()->Size().y, 180) << "three in a row";
    UIRect::Of(m_view->Node())->SetSize({50, 400});
    m_list.ChangeW();
    EXPECT_EQ(m_view->Content()->Size().y, 420) << "one in a row, however narrow it is";
    m_list.ChangeH();
    EXPECT_EQ(m_view->Content()->Size().x, 735);
}

TEST_F(UIListTest, AnotherChoiceIsShownFromItsStart) {
    const auto show = [this](int choice, int count) {
        m_list.SetChoice(choice);
        m_list.SetCount(count);
        m_list.ChangeW();
        return m_view->Position().y;
    };
    show(1, 90);
    m_view->SetPosition({0, 0.5f});
    EXPECT_NEAR(show(1, 90), 0.5f, 0.01f);
    EXPECT_NEAR(show(2, 60), 1, 0.01f);
}

TEST_F(UIListTest, HasNoCellsWithoutEnd) {
    for (int time = 0; time < 2; ++time) EXPECT_THROW(m_list.SetCount(50'000), std::runtime_error);
    EXPECT_LE(m_view->Content()->Node().ChildCount(), 20'000);
    m_list.SetCount(2);
    EXPECT_EQ(Names(), "no. 0 no. 1 ");
}

TEST_F(UIListTest, GetsOverCellsThatOthersDestroyed) {
    m_list.SetUnlimitedList();
    m_list.SetCount(3);
    m_list.GetChile(0)->GObj().Destroy();
    m_list.SetCount(4);
    EXPECT_TRUE(Names().ends_with("no. 3 ")) << Names();
}
