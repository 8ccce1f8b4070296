#include "engine/ui/ScrollView.h"
#include "engine/ui/Button.h"
#include "engine/ui/Mask.h"
#include "tests/engine/ui/UITest.h"

namespace {
class ScrollViewTest : public UITest {
protected:
    ScrollViewTest() {
        Scenode& node = AddImage("list", {0, 0}, {200, 300});
        node.Add<Mask>();
        Scenode& inside = Add("content", {0, 0}, {200, 1000}, node);
        content = UIRect::Of(inside);
        content->SetAnchors({0, 1}, {1, 1});
        content->SetPivot({0.5f, 1});
        content->SetSizeDelta({0, 1000});
        view = node.Add<ScrollView>();
        view->SetContent(content);
        view->Moved.Add([this](Vec2 position) { positions.push_back(position.y); });
        Engine::Step(0.02f);
        positions.clear();
    }
    float Y() const { return content->AnchoredPosition().y; }
    void Wait(int frames) {
        while (frames-- > 0) Engine::Step(0.02f);
    }

    Ref<ScrollView> view;
    Ref<UIRect> content;
    std::vector<float> positions;
};
}

TEST_F(ScrollViewTest, ADragCarriesTheContentAndItRunsOn) {
    int clicks = 0;
    Scenode& cell = AddImage("cell", {0, -350}, {200, 100}, content->Node());
    cell.Add<Button>().Clicked.Add([&] { ++clicks; });
    UIRect::Of(cell)->SetAnchors({0.5f, 1}, {0.5f, 1});

    Push(PointerInput::Down, {0, -140});
    Push(PointerInput::Move, {0, -110}); // from here on it is a drag
    EXPECT_EQ(Y(), 0);
    Push(PointerInput::Move, {300, -80});
    Push(PointerInput::Move, {300, -50});
    EXPECT_FLOAT_EQ(Y(), 60);
    EXPECT_EQ(content->AnchoredPosition().x, 0);
    Push(PointerInput::Up, {0, -50});
    EXPECT_EQ(clicks, 0);
    const float released = Y();
    Wait(10);
    EXPECT_GT(Y(), released + 20);
    Wait(300);
    const float rest = Y();
    EXPECT_LT(rest, 700);
    const size_t told = positions.size();
    EXPECT_NEAR(positions.back(), 1 - rest / 700, 0.001f);
    Wait(5);
    EXPECT_EQ(Y(), rest);
    EXPECT_EQ(positions.size(), told);

    // The cell is now where it can be clicked, and nowhere else.
    Click({0, 150 - 350 + rest});
    EXPECT_EQ(clicks, 1);
    view->SetPosition({0, 1});
    Click({0, 150 - 350});
    EXPECT_EQ(clicks, 1);
}

TEST_F(ScrollViewTest, ATouchHoldsWhatRunsOn) {
    Push(PointerInput::Down, {0, -140});
    for (const float y : {-110, -50, 10}) Push(PointerInput::Move, {0, y});
    Push(PointerInput::Up, {0, 10});
    Wait(5);
    Push(PointerInput::Down, {0, 0});
    const float held = Y();
    Wait(5);
    EXPECT_EQ(Y(), held);
    Push(PointerInput::Up, {0, 0});
    Wait(5);
    EXPECT_EQ(Y(), held);
}

TEST_F(ScrollViewTest, ItGivesWayAtTheEndsAndComesBack) {
    Push(PointerInput::Down, {0, 100});
    Push(PointerInput::Move, {0, 80});
    Push(PointerInput::Move, {0, -120});
    EXPECT_LT(Y(), -50);
    EXPECT_GT(Y(), -150);
    Push(PointerInput::Up, {0, -120});
    Wait(100);
    EXPECT_NEAR(Y(), 0, 0.01f);
    view->SetEnds(ScrollView::Ends::Hard);
    Push(PointerInput::Down, {0, 100});
    Push(PointerInput::Move, {0, 80});
    Push(PointerInput::Move, {0, -120});
    EXPECT_NEAR(Y(), 0, 0.01f);
    Push(PointerInput::Up, {0, -120});
}

TEST_F(ScrollViewTest, CodeSetsThePositionFromTopToBottom) {
    for (const auto& [position, y] : {std::pair{1.0f, 0.0f}, {0.0f, 700.0f}, {0.25f, 525.0f}}) {
        view->SetPosition({0, position});
        EXPECT_NEAR(Y(), y, 0.001f);
        EXPECT_NEAR(view->Position().y, position, 0.0001f);
    }
    Wait(1);
    EXPECT_EQ(positions.size(), 1u);
    content->SetSize({200, 100}); // now everything is in view
    EXPECT_EQ(view->Position(), Vec2(0, 1));
    Wait(100);
    EXPECT_NEAR(Y(), 0, 0.01f);
}

TEST_F(ScrollViewTest, EveryMoveByHandCanBeRedirected) {
    std::vector<Vec2> asked;
    view->SetMover([&](Vec2 position) { asked.push_back(position); });
    Push(PointerInput::Down, {0, 0});
    Push(PointerInput::Move, {0, 20});
    Push(PointerInput::Move, {0, 50});
    Push(PointerInput::Up, {0, 50});
    Pointers::Push({PointerInput::Wheel, {960, 540}, 0, {0, -1}});
    Wait(1);
    EXPECT_GE(asked.size(), 2u);
    EXPECT_EQ(Y(), 0);
    view->SetPosition({0, 0});
    EXPECT_FLOAT_EQ(Y(), 700);
}

TEST_F(ScrollViewTest, ADragGoesOnFromWhereCodeHasSetTheContent) {
    Push(PointerInput::Down, {0, 0});
    Push(PointerInput::Move, {0, 20});
    Push(PointerInput::Move, {0, 50});
    view->SetPosition({0, 0.5f});
    Push(PointerInput::Move, {0, 60});
    EXPECT_FLOAT_EQ(Y(), 360);
}

TEST_F(ScrollViewTest, ADragBelongsToItsFinger) {
    for (const int finger : {1, 2}) Push(PointerInput::Down, {0, -100}, finger);
    for (const int finger : {1, 2}) Push(PointerInput::Move, {0, -70}, finger);
    Pointers::Push({PointerInput::Move, {960, 540 - 50}, 1});
    Push(PointerInput::Move, {0, 100}, 2); // in the same frame
    EXPECT_NEAR(Y(), 20, 0.01f);
}

TEST_F(ScrollViewTest, AListInsideLeavesToTheOneAroundItWhatItCannotScroll) {
    Scenode& row = AddImage("row", {0, 500 - 150}, {200, 100}, content->Node()); // from the top of the list
    Ref<ScrollView> inner = row.Add<ScrollView>();
    UIRect& goods = *UIRect::Of(Add("goods", {0, 0}, {100, 100}, row));
    inner->SetContent(&goods);
    inner->SetDirections(true, false);
    const auto drag = [&](Vec2 way) {
        view->SetPosition({0, 1});
        goods.SetAnchoredPosition({});
        Push(PointerInput::Down, {0, 0});
        Push(PointerInput::Move, way * 0.2f);
        Push(PointerInput::Move, way);
        const Vec2 moved{goods.AnchoredPosition().x, Y()};
        Push(PointerInput::Up, way);
        EXPECT_FALSE(view->IsDragged() || inner->IsDragged());
        Wait(300);
        return moved;
    };
    EXPECT_GT(drag({10, 100}).y, 50) << "what is in it is all in view";
    goods.SetSize({600, 100});
    EXPECT_GT(drag({10, 100}).y, 50) << "it doesn't go up and down";
    const Vec2 sideways = drag({-100, 10});
    EXPECT_LT(sideways.x, -50);
    EXPECT_EQ(sideways.y, 0);
}
