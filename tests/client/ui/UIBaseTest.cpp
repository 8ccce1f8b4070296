/*
 * Checks what a window and the items in it do for their owner: find objects by name, listen to
 * events, clicks and drags, show models and sprites, create items and lift objects for a tutorial.
 * Each test starts with a freshly opened RainWindow, acts on it and then often closes or destroys
 * it, to see that listeners, models and sprite references end with it. Clicks come from a button,
 * from a tap or straight from InputUIEventProxy under the key of the window or item.
 */
#include "client/input/InputAcceptors.h"
#include "client/input/InputUIEventProxy.h"
#include "client/ui/components/GuideHeightLightComponent.h"
#include "client/ui/components/UIModelShowTool.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "tests/client/assets/References.h"
#include "tests/client/ui/WindowTest.h"

namespace {
enum class Weather { Rain };

struct RainWindow : UIWindowBase {
    int refreshed = 0;
    // Registered without a callback, the event leads to OnRefresh, which the counter makes
    // visible.
    void OnOpen() override { AddEventListener(Weather::Rain); }
    void OnRefresh() override { ++refreshed; }
};
// The template of RainWindow names no class, unlike that of ListedWindow, and the window still
// comes up as this type.
COMPONENT(RainWindow)

/// An item that listens from its beginning.
struct ShopItem : UIBase {
    void OnInit() override {
        // Runs in OnInit, when the item may not yet have the key that it gets from its window. The
        // click must be heard under the later key all the same.
        AddOnClickListener("buy_btn", [this] { ++bought; });
    }
    int bought = 0;
};
COMPONENT(ShopItem)

class UIBaseTest : public WindowTest {
protected:
    UIBaseTest()
        : WindowTest({{"windows/RainWindow.yaml",
                       "{ window: , bg: , root: { title_txt: , list_nilc: { with: { UIBase: }, title_txt: } } }"},
                      {"windows/ListedWindow.yaml", "{ window: { class: UIWindowBase, objectList: [a, root/a, b] },"
                                                    "a: , root: { a: , c: }, b: }"},
                      {"cells/Card.yaml", "{ with: { UIBase: }, buy_btn: }"},
                      {"cells/Coin.yaml", "{ with: { UIBase: } }"},
                      {"cells/Ware.yaml", "{ with: { ShopItem: }, buy_btn: }"},
                      {"windows/CoverWindow.yaml", "{ window: { class: UIWindowBase, camera: GuideUI },"
                                                   "  cover_img: { sprite: veil, fill: true } }"},
                      {"cells/Stone.yaml", "text: no item"}}) {}
    // Opened after the base class has received the templates, since a base is constructed before
    // the members.
    const Ref<UIWindowBase> m_window = UIManager::OpenUIWindow("RainWindow");
};
}

TEST_F(UIBaseTest, FindsItsObjectsByName) {
    const Quiet quiet;
    // Two objects are called title_txt. The window finds the one under root, because list_nilc has
    // a UIBase of its own that keeps the other.
    EXPECT_EQ(m_window->GetScenode("title_txt").Parent()->Name(), "root") << "what stands in an item is the item's";
    const UIBase& list = m_window->Get<UIBase>("list_nilc");
    EXPECT_EQ(list.UIName(), "RainWindow@0_list_nilc");
    EXPECT_EQ(list.GetScenode("title_txt").Parent()->Name(), "list_nilc");
    // A name that doesn't exist throws, and so does an existing object without the component asked
    // for.
    EXPECT_THROW(m_window->GetScenode("close_btn"), std::runtime_error);
    EXPECT_THROW(m_window->Get<Button>("title_txt"), std::runtime_error);

    const Ref<UIWindowBase> listed = UIManager::OpenUIWindow("ListedWindow");
    // The list names a twice, as a and as root/a. The first stays and the second is only logged.
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"CreateObjectTable ContainsKey ->a<-"});
    EXPECT_EQ(listed->GetScenode("a").Parent(), Ref(listed->Node()));
    // With an objectList just the objects listed are known, and c isn't among them.
    EXPECT_FALSE(listed->HaveObject("c"));

    const Ref<UIBase> loose = ResourceManager::loadScenode("Card")->Create().Get<UIBase>();
    EXPECT_TRUE(loose->HaveObject("buy_btn")) << "also before it is part of a window";

    // The text holds a backslash and an n, which SetText turns into a line break.
    m_window->SetText("title_txt", "one\\ntwo");
    EXPECT_EQ(m_window->Get<Text>("title_txt").GetText(), "one\ntwo");
}

TEST_F(UIBaseTest, HearsEventsWhileItIsOpen) {
    RainWindow& rain = dynamic_cast<RainWindow&>(*m_window);
    // OnOpen has registered this event already. The second registration adds nothing, so one
    // dispatch refreshes once.
    rain.AddEventListener(Weather::Rain);
    GlobalEvent::DispatchEvent(Weather::Rain);
    EXPECT_EQ(rain.refreshed, 1);
    UIManager::CloseUIWindow(m_window);
    GlobalEvent::DispatchEvent(Weather::Rain);
    EXPECT_EQ(rain.refreshed, 1);
}

TEST_F(UIBaseTest, HearsClicksWhileItIsOpen) {
    std::string clicks;
    Button& button = m_window->GetScenode("bg").Add<Button>();
    // Two handlers for the same object and the same empty parameter: the later one replaces the
    // earlier, so x is never heard. The handler below has the parameter b and stands beside them.
    for (const char mark : {'x', 'a'}) m_window->AddOnClickListener("bg", [&clicks, mark] { clicks += mark; });
    m_window->AddOnClickListener(
        "bg", [&](const InputUIOnClickEvent& click) { clicks += click.m_pram; }, "b");
    button.Click();
    EXPECT_EQ(clicks, "ab");
    m_window->RemoveOnClickListener("bg", "b");
    // There is nothing left to remove under b, and that is an error, not a silent success.
    EXPECT_THROW(m_window->RemoveOnClickListener("bg", "b"), std::runtime_error);
    // Reaches the handler by key and name without touching the button, and adds the third letter.
    InputUIEventProxy::DispatchOnClickEvent("RainWindow@0", "bg", "");
    EXPECT_EQ(clicks, "aba") << "as a recording does";
    UIManager::CloseUIWindow(m_window);
    button.Click();
    EXPECT_EQ(clicks, "aba");
}

TEST_F(UIBaseTest, HearsNothingOnceItIsDestroyed) {
    int heard = 0;
    m_window->GetScenode("bg").Add<Button>();
    m_window->AddEventListener(Weather::Rain, [&] { ++heard; });
    m_window->AddOnClickListener("bg", [&] { ++heard; });
    // Goes through both ways of hearing, so each round adds two while the window lives.
    const auto act = [] {
        GlobalEvent::DispatchEvent(Weather::Rain);
        InputUIEventProxy::DispatchOnClickEvent("RainWindow@0", "bg", "");
    };
    act();
    EXPECT_EQ(heard, 2);
    // Destroys the object directly, without closing the window through UIManager first. The step
    // after it lets the destruction finish.
    m_window->Node().Destroy();
    Engine::Step(0);
    act();
    EXPECT_EQ(heard, 2);
}

TEST_F(UIBaseTest, LeavesNothingBehindWhenItsObjectIsDestroyed) {
    m_window->SetImageSprite(m_window->GetScenode("bg").Add<Image>(), "panel");
    const Ref<UIModelShowData> model = m_window->CreateModelShow("Card", {});
    m_window->Node().Destroy();
    Engine::Step(0);
    EXPECT_FALSE(model);
    // The sprite was taken by the window for its image, so its last reference must go with the
    // object.
    EXPECT_EQ(References("panel"), 0);
}

TEST_F(UIBaseTest, HearsWhatIsHeldAndDraggedWhileItIsOpen) {
    std::string heard;
    const auto hear = [&heard](const InputUIEventBase& event) { heard += Str(EnumName(event.m_type), ' '); };
    LongPressAcceptor& held = m_window->GetScenode("bg").Add<LongPressAcceptor>();
    DragAcceptor& dragged = m_window->GetScenode("bg").Add<DragAcceptor>();
    m_window->AddLongPressListener("bg", hear);
    m_window->AddBeginDragListener("bg", hear);
    m_window->AddOnDragListener("bg", hear);
    m_window->AddEndDragListener("bg", hear);
    const auto play = [&] {
        heard.clear();
        // The acceptors are fed directly, so no layout or hit test takes part. Pressing goes to
        // one and the three drag acts to the other.
        held.OnPointer({.act = PointerAct::Down});
        for (const PointerAct act : {PointerAct::BeginDrag, PointerAct::Drag, PointerAct::EndDrag})
            dragged.OnPointer({.act = act});
        return heard;
    };
    EXPECT_EQ(play(), "PressDown BeginDrag Drag EndDrag ");
    // Takes only the long press away. The drag listeners on the same object stay, and a second
    // removal throws.
    m_window->RemoveLongPressListener("bg");
    EXPECT_THROW(m_window->RemoveLongPressListener("bg"), std::runtime_error);
    EXPECT_EQ(play(), "BeginDrag Drag EndDrag ");
    UIManager::CloseUIWindow(m_window);
    EXPECT_EQ(play(), "");
}

TEST_F(UIBaseTest, ShowsModelsUntilItEnds) {
    RawImage& image = m_window->GetScenode("bg").Add<RawImage>();
    const auto first = m_window->SetRawImageByModelShowCamera("bg", "Coin", {});
    const auto second = m_window->CreateModelShow("Card", {.orthographicSize = 3});
    EXPECT_EQ(image.Picture(), first->renderTexture);
    // Ends this model alone. The second one ends with the window below.
    m_window->RemoveModelShowCamera(first);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    UIManager::DestroyUI(m_window);
    EXPECT_FALSE(second);
}

TEST_F(UIBaseTest, HasItemsThatEndWithIt) {
    // Items are counted from 1 for each name, so the two cards are 1 and 2 although a coin was
    // created between them.
    for (const char* name : {"Card", "Coin", "Card"}) m_window->CreateItem(name, "root");
    UIBase& first = m_window->GetItemByIndex("Card", 1);
    UIBase& last = m_window->GetItemByIndex("Card", 2);
    EXPECT_EQ(last.UIEventKey(), "RainWindow@0_RainWindow@0_Card@2");
    EXPECT_EQ(&m_window->GetItemByKey(last.UIEventKey()), &last);
    // The key of a click has the object's name added to that of the item, and the item is still
    // found from it.
    EXPECT_EQ(&UIManager::GetUIBaseByEventKey(InputUIOnClickEvent::KeyOf(last.UIEventKey(), "buy_btn")), &last);
    EXPECT_THROW(m_window->GetItemByIndex("Card", 0), std::runtime_error);
    // The template has no UIBase, so what it creates can't be an item.
    EXPECT_THROW(m_window->CreateItem("Stone", "root"), std::runtime_error);

    const auto target = [&](std::string_view path) { return m_window->GetGuideDynamicCreateItem(path); };
    // Paths count from 0, unlike GetItemByIndex: Card[0] is item 1. A negative number counts from
    // the end, so Card[-1] is the last card.
    EXPECT_EQ(target("Card[0]"), Ref(first.Node()));
    EXPECT_EQ(target("Card[-1].buy_btn"), Ref(last.GetScenode("buy_btn")));
    EXPECT_EQ(target("list_nilc.title_txt")->Parent()->Name(), "list_nilc");
    {
        const Quiet quiet;
        // There are two cards, so 2 is past the end. This and the unclosed bracket below give null
        // and one log line each, not an exception.
        EXPECT_EQ(target("Card[2]"), nullptr);
        EXPECT_EQ(target("Card[x"), nullptr);
        EXPECT_EQ(quiet.Lines().size(), 2u);
    }

    m_window->DestroyItem(first);
    // The index is a position among the living cards, so the second card moves up to 1.
    EXPECT_EQ(&m_window->GetItemByIndex("Card", 1), &last);
    UIManager::DestroyUI(m_window);
    EXPECT_FALSE(last.Node().IsActive());
}

TEST_F(UIBaseTest, ItemsHearTheirClicksUnderTheNameThatTheyHave) {
    const ShopItem& item = dynamic_cast<ShopItem&>(m_window->CreateItem("Ware", "root"));
    InputUIEventProxy::DispatchOnClickEvent(item.UIEventKey(), "buy_btn", ""); // as a recording does
    EXPECT_EQ(item.bought, 1);
}

TEST_F(UIBaseTest, WhatIsLiftedLiesOverTheCoverOfTheTutorial) {
    int clicks = 0;
    Button& button = m_window->GetScenode("bg").Add<Button>();
    m_window->GetScenode("bg").Add<Image>();
    button.Clicked.Add([&] { ++clicks; });
    UIManager::OpenUIWindow("CoverWindow");
    // Taps the middle of the screen, where the filling cover of the later window lies over the
    // button.
    Tap({});
    EXPECT_EQ(clicks, 0);
    m_window->SetGuideMode("bg");
    // Lets a frame pass so that the lifted object is in its new place before it is tapped.
    Engine::Step(0.01f);
    Tap({});
    EXPECT_EQ(clicks, 1);
    m_window->ClearGuideModel();
    // Back in its old layer the button is covered again, and the count stays at 1.
    Tap({});
    EXPECT_EQ(clicks, 1);
}

TEST_F(UIBaseTest, LiftsWhatTheTutorialPointsAt) {
    const Ref<GuideHeightLightComponent> lifted = m_window->SetGuideMode("list_nilc.title_txt", 7);
    // An object that is already lifted isn't lifted twice: the result is null and the order stays
    // 7.
    EXPECT_EQ(m_window->SetGuideMode("list_nilc.title_txt", 8), nullptr);
    Engine::Step(0.01f);
    const Ref<SortingGroup> group = lifted->Node().Get<SortingGroup>();
    EXPECT_EQ(group->Layer(), "Guide");
    EXPECT_EQ(group->Order(), 7);
    m_window->ClearGuideModel();
    // The group came with the lifting, so clearing removes it together with the component.
    EXPECT_FALSE(group);
    EXPECT_FALSE(lifted);
}

TEST_F(UIBaseTest, ShowsSpritesByNameAndKeepsWhatShows) {
    Image& image = m_window->GetScenode("bg").Add<Image>();
    m_window->SetImageSprite(image, "panel");
    // Showing the same sprite again doesn't add a reference. The flag gives the image the size of
    // its picture.
    m_window->SetImageSprite(image, "panel", true);
    EXPECT_EQ(References("panel"), 1);
    EXPECT_EQ(UIRect::Of(image.Node())->Size(), image.Picture()->size);
    const Quiet quiet;
    // An unknown name is logged and doesn't throw.
    m_window->SetImageSprite(image, "no such thing");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"SetImageSprite 资源不存在! ->no such thing<-"});
    UIManager::DestroyUI(m_window);
    Engine::Step(0);
    EXPECT_EQ(References("panel"), 0);
}
