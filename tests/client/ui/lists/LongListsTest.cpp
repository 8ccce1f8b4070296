#include "client/ui/lists/CircularList.h"
#include "client/ui/lists/ReusingScrollRect.h"
#include "client/ui/lists/UIList.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "tests/client/ui/WindowTest.h"

namespace {
struct GoodsRow : ReusingScrollItemBase {
    static inline int s_made = 0;
    static inline std::function<void()> s_onDrag;
    void OnCreate() override { ++s_made; }
    void OnDrag() override {
        if (s_onDrag) std::exchange(s_onDrag, {})();
    }
    void OnInit() override {
        AddOnClickListener("name_txt", [this] { s_clicked += Str(m_index, ' '); });
    }
    static inline std::string s_clicked;
    void SetContent(int, const ReusingRow& row) override {
        std::string name;
        Read(row.at("Name"), name);
        SetText("name_txt", name);
    }
};
COMPONENT(GoodsRow)

struct UIGoods_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Goods_nilc";
    Ref<Text> name_txt;
};
DESCRIBE(UIGoods_nilc, name_txt)

/// Three rows of 100 fit into each view, and a grid of three by three.
class LongListsTest : public WindowTest {
protected:
    LongListsTest()
        : WindowTest(
              {{"cells/GoodsRow.yaml", "{ size: [80, 100], with: { GoodsRow: }, name_txt: { with: { Button: } } }"},
               {"cells/Goods_nilc.yaml", "name_txt:"},
               {"windows/ListsWindow.yaml",
                "{ window: { class: UIWindowBase }, root: {"
                "down: { kind: scroll, size: [300, 300], inside: , with: { ReusingScrollRect: } },"
                "up: { kind: scroll, size: [300, 300], inside: , with: { ReusingScrollRect: { isInversion: true } } },"
                "right: { kind: scroll, scroll: horizontal, size: [240, 300], inside: , with: { ReusingScrollRect: } },"
                "left: { kind: scroll, scroll: horizontal, size: [240, 300], inside: ,"
                "        with: { ReusingScrollRect: { isInversion: true } } },"
                "shelf: { kind: scroll, size: [300, 300], with: { CircularList: }, inside: { anchors: [0, 1, 1, 1],"
                "        size: [0, 0], pivot: [0.5, 1], fits: height, grid: { cell: [95, 95], spacing: [5, 5] },"
                "        cell: { name_txt: } } },"
                "plain: { kind: scroll, size: [300, 300], inside: { anchors: [0, 1, 1, 1], size: [0, 0],"
                "         pivot: [0.5, 1], grid: { cell: [95, 95], spacing: [5, 5] } } } } }"}}) {
        GoodsRow::s_made = 0;
        m_window = UIManager::OpenUIWindow("ListsWindow");
    }

    static std::shared_ptr<ReusingRows> Rows(int count) {
        auto rows = std::make_shared<ReusingRows>();
        for (int i = 0; i < count; ++i) rows->push_back({{"Name", Str(i)}});
        return rows;
    }
    ReusingScrollRect& Fill(std::string_view name, std::shared_ptr<const ReusingRows> rows) const {
        ReusingScrollRect& list = m_window->Get<ReusingScrollRect>(name);
        list.SetItem("GoodsRow");
        list.Init(m_window->UIEventKey(), 0);
        list.SetData(std::move(rows));
        return list;
    }
    /// What a player sees, row by row.
    std::string Shown(std::string_view list) const {
        std::map<std::pair<float, float>, std::string> texts;
        const UIRect& content = *m_window->Get<ScrollView>(list).Content();
        for (const auto& cell : content.Node().Children())
            if (cell->IsActive())
                texts[{-cell->LocalPosition().y, cell->LocalPosition().x}] +=
                    cell->Get("name_txt").Get<Text>()->GetText();
        std::string all;
        for (const auto& [place, text] : texts) all += text + ' ';
        return all;
    }

    Ref<UIWindowBase> m_window;
};
}

TEST_F(LongListsTest, RowsHaveAViewWhileTheyTouchTheScreen) {
    struct Case {
        const char* list;
        Vec2 size, second, scrolledTo; // of the content, of row 2 in it, and where the content goes
        const char *first, *then;
    };
    const Case cases[] = {
        {"down", {300, 1000}, {0, -200}, {0, 250}, "0 1 2 3 ", "2 3 4 5 "},
        {"up", {300, 1000}, {0, 200}, {0, -250}, "3 2 1 0 ", "5 4 3 2 "},
        {"right", {800, 300}, {160, 0}, {-200, 0}, "0 1 2 3 ", "2 3 4 5 "},
        {"left", {800, 300}, {-160, 0}, {200, 0}, "3 2 1 0 ", "5 4 3 2 "},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.list);
        GoodsRow::s_made = 0;
        ReusingScrollRect& list = Fill(c.list, Rows(10));
        const UIRect& content = *m_window->Get<ScrollView>(c.list).Content();
        EXPECT_EQ(content.Size(), c.size);
        EXPECT_EQ(Shown(c.list), c.first);
        EXPECT_EQ(UIRect::Get(list.GetItem(2)->Node()).AnchoredPosition(), c.second);
        EXPECT_FALSE(list.GetItem(7));
        const Vec3 middle = list.GetItemAnchorPos(0);
        list.SetPos(c.scrolledTo);
        EXPECT_EQ(list.GetItemAnchorPos(0), middle + c.scrolledTo);
        EXPECT_EQ(Shown(c.list), c.then);
        for (int i = 0; i < 20; ++i) list.SetPos(c.scrolledTo * (i % 5 * 0.5f));
        EXPECT_EQ(GoodsRow::s_made, 5) << "no more than were ever in sight at once";
    }
}

TEST_F(LongListsTest, RowsCanBeSetAgainAndAgain) {
    const auto rows = Rows(10);
    ReusingScrollRect& list = Fill("down", rows);
    (*rows)[1]["Name"] = "one";
    list.Refresh();
    EXPECT_EQ(Shown("down"), "0 one 2 3 ");
    rows->resize(2);
    list.SetPos({});
    EXPECT_EQ(Shown("down"), "0 one ");
    Fill("down", Rows(3));
    EXPECT_EQ(Shown("down"), "0 1 2 ");
    Fill("down", Rows(0));
    EXPECT_EQ(Shown("down"), "");
    list.Dispose();
    Fill("down", Rows(10'000));
    EXPECT_EQ(Shown("down"), "0 1 2 3 ");
    EXPECT_EQ(GoodsRow::s_made, 4) << "the pool gives them back";
}

TEST_F(LongListsTest, ListsOfLikeRowsHearTheirOwnClicks) {
    const ReusingScrollRect &down = Fill("down", Rows(10)), &up = Fill("up", Rows(10));
    GoodsRow::s_clicked.clear();
    down.GetItem(1)->Get<Button>("name_txt").Click();
    up.GetItem(2)->Get<Button>("name_txt").Click();
    EXPECT_EQ(GoodsRow::s_clicked, "1 2 ");
}

TEST_F(LongListsTest, ARowMayMoveItsList) {
    ReusingScrollRect& list = Fill("down", Rows(10));
    GoodsRow::s_onDrag = [&] { list.SetPos({0, 500}); };
    list.Refresh();
    EXPECT_EQ(Shown("down"), "4 5 6 7 8 ");
}

TEST_F(LongListsTest, MovesGoThroughTheInputHub) {
    ReusingScrollRect& list = Fill("down", Rows(10));
    std::vector<std::string> events;
    InputManager::AddAllEventListener<InputUIOnScrollEvent>(
        [&](const InputUIOnScrollEvent& e) { events.push_back(e.EventKey()); });
    ScrollView& view = m_window->Get<ScrollView>("down");
    const auto wheel = [&] {
        view.OnPointer({.act = PointerAct::Wheel, .wheel = {0, -2}});
        Engine::Step(0.02f);
    };
    wheel();
    EXPECT_EQ(events, std::vector<std::string>{"ListsWindow@0.down..Scroll"});
    EXPECT_EQ(Shown("down"), "1 2 3 4 ");
    InputUIEventProxy::DispatchScrollEvent("ListsWindow@0", "down", "", {0, 350}); // as a recording does
    Engine::Step(0.02f);
    EXPECT_EQ(Shown("down"), "3 4 5 6 ");
    list.Dispose();
    wheel();
    EXPECT_EQ(view.Content()->AnchoredPosition().y, 350) << "nobody moves it any more";
}

TEST_F(LongListsTest, CellsOfAGridGoRound) {
    CircularList& list = m_window->Get<CircularList>("shelf");
    std::string filled;
    list.Init([&](Scenode& cell, int number) {
        if (number == 7) throw std::runtime_error("a broken entry");
        cell.Get("name_txt").Get<Text>()->SetText(Str(number));
        filled += Str(number, ' ');
    });
    const Quiet quiet;
    list.ShowList(100);
    EXPECT_EQ(filled, "1 2 3 4 5 6 8 9 10 11 12 ") << "the fourth row touches the edge";
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"entry 6: a broken entry"});

    ScrollView& view = m_window->Get<ScrollView>("shelf");
    const Ref<Scenode> cell = list.GetCell(12);
    filled.clear();
    view.Content()->SetAnchoredPosition({0, 250});
    Engine::Step(0.02f);
    EXPECT_EQ(filled, "13 14 15 16 17 18 ") << "only those that came into sight";
    EXPECT_EQ(cell, list.GetCell(12));
    EXPECT_FALSE(list.GetCell(1));
    Engine::Step(0.02f);
    EXPECT_EQ(view.Content()->Node().ChildCount(), 13) << "the pattern and twelve cells";

    filled.clear();
    list.ShowList(14); // now the end is nearer than the view
    EXPECT_EQ(view.Position().y, 0);
    EXPECT_EQ(filled, "4 5 6 8 9 10 11 12 13 14 ");
    EXPECT_EQ(cell, list.GetCell(12)) << "a click on it goes on";
    list.ShowList(0);
    EXPECT_EQ(Shown("shelf"), "");
}

TEST_F(LongListsTest, AListWithoutLimitsHasCellsForWhatIsInSight) {
    UIList<UIGoods_nilc> list;
    list.Init(m_window->Get<ScrollView>("plain"));
    list.SetUnlimitedList();
    int changes = 0;
    list.CountChange = [&] { ++changes; };
    list.RefreshChile = [](UIGoods_nilc& cell, int index) { cell.name_txt->SetText(Str(index)); };
    list.SetCount(1000);
    EXPECT_EQ(list.Count(), 1000);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(list.GetChileren().size(), 12u);
    EXPECT_EQ(list.LastChile(), nullptr);
    list.Scv()->SetPosition({0, 0});
    Engine::Step(0.02f);
    EXPECT_EQ(list.LastChile()->name_txt->GetText(), "999");
    EXPECT_LE(list.GetChileren().size(), 15u);
    list.SetCount(2);
    EXPECT_EQ(Shown("plain"), "0 1 ");
}
