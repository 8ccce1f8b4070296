#include "tests/engine/EngineTest.h"

namespace {
std::vector<std::string> s_calls;

class Recorder : public Component {
public:
    std::string name = "a";
    Ref<Scenode> friendOf;
    std::function<void()> inFrame;

private:
    SETTINGS(Recorder, name, friendOf)
    void Note(const char* hook) { s_calls.push_back(name + hook); }
    void OnCreate() override { Note(".create"); }
    void OnEnable() override { Note(".enable"); }
    void OnStart() override { Note(".start"); }
    void OnFrame() override {
        Note(".frame");
        if (inFrame) inFrame();
    }
    void OnLateFrame() override { Note(".late"); }
    void OnGui() override { Note(".gui"); }
    void OnEndOfFrame() override { Note(".end"); }
    void OnDisable() override { Note(".disable"); }
    void OnDestroy() override {
        Note(".destroy");
        if (friendOf.Get()) Note(".sawFriend");
    }
};

class SceneTest : public EngineTest {
protected:
    SceneTest() { s_calls.clear(); }
    static std::vector<std::string> Take() { return std::exchange(s_calls, {}); }
    using Calls = std::vector<std::string>;
};
}

TEST_F(SceneTest, HooksRunInTheirOrder) {
    Scenode& node = Scenode::Create("node");
    Recorder& a = node.Add<Recorder>();
    EXPECT_EQ(Take(), (Calls{"a.create", "a.enable"}));
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), (Calls{"a.start", "a.frame", "a.late", "a.gui", "a.end"}));

    node.SetActive(false);
    node.SetActive(false);
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), (Calls{"a.disable"}));
    node.SetActive(true);
    EXPECT_EQ(Take(), (Calls{"a.enable"}));

    const Ref<Recorder> ref = a;
    a.friendOf = Scenode::Create("child", node);
    node.Destroy();
    EXPECT_FALSE(ref);
    EXPECT_EQ(ref, nullptr);
    EXPECT_THROW(ref->Node(), DeadReference);
    EXPECT_EQ(Scenode::FindActive("node"), nullptr);
    EXPECT_EQ(Take(), (Calls{"a.disable"}));
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), (Calls{"a.destroy", "a.sawFriend"})) << "its own handles serve until the end";
}

TEST_F(SceneTest, OneFailureTouchesNobodyElse) {
    const Quiet quiet;
    Recorder& bad = Scenode::Create("bad").Add<Recorder>();
    bad.inFrame = [] { throw std::runtime_error("broken on purpose"); };
    Recorder& good = Scenode::Create("good").Add<Recorder>();
    good.name = "b";
    Take();
    Engine::Step(0.01f);
    EXPECT_EQ(std::ranges::count(s_calls, "b.frame"), 1);
    ASSERT_EQ(quiet.Lines().size(), 1u);
    EXPECT_NE(quiet.Lines()[0].find("broken on purpose"), std::string::npos);
}

TEST_F(SceneTest, ObjectsMayEndEachOtherInsideAFrame) {
    Scenode& first = Scenode::Create("first");
    Scenode& second = Scenode::Create("second");
    Recorder& a = first.Add<Recorder>();
    second.Add<Recorder>().name = "b";
    a.inFrame = [&] {
        second.Destroy();
        first.Destroy();
        Scenode::Create("third").Add<Recorder>().name = "c";
    };
    Take();
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), (Calls{"a.start", "b.start", "a.frame", "b.disable", "a.disable", "a.create", "a.enable",
                             "c.start", "c.late", "c.gui", "c.end", "b.destroy", "a.destroy"}));
}

TEST_F(SceneTest, WhoLeavesWhileItIsMadeOrWokenHidesNoNeighbour) {
    struct Leaver : Component {
        void OnCreate() override { Node().Destroy(); }
    };
    struct OnceOnly : Component {
        void OnEnable() override { Destroy(); }
    };
    Scenode& list = Scenode::Create("list");
    list.SetActive(false);
    Scenode& cell = Scenode::Create("cell", list);
    cell.Add<OnceOnly>();
    cell.Add<Recorder>();
    Take();
    list.SetActive(true);
    EXPECT_EQ(Take(), (Calls{"a.enable"}));

    struct Shuffler : Component {
        void OnEnable() override {
            Scenode& siblings = *Node().Parent();
            siblings.Child(0).Destroy();
            siblings.Child(1).SetAsFirstSibling();
        }
    };
    list.SetActive(false);
    Scenode::Create("shuffler", list).Add<Shuffler>();
    Scenode::Create("last", list).Add<Recorder>().name = "b";
    Take();
    list.SetActive(true);
    EXPECT_EQ(Take(), (Calls{"a.enable", "a.disable", "b.enable"}));
    Engine::Step(0.01f);
    Take();

    std::unique_ptr<Scenode> tree = Scenode::Build("tree");
    Scenode::Create("leaver", *tree).Add<Leaver>();
    Scenode::Create("neighbour", *tree).Add<Recorder>();
    Scenode::Adopt(std::move(tree), nullptr);
    EXPECT_EQ(Take(), (Calls{"a.create", "a.enable"}));

    struct Rival : Component {
        void OnCreate() override { Node().Get<Recorder>()->Destroy(); }
    };
    tree = Scenode::Build("tree");
    tree->Add<Rival>();
    tree->Add<Recorder>();
    Scenode::Adopt(std::move(tree), nullptr);
    Engine::Step(0.01f);
    EXPECT_EQ(std::ranges::count(Take(), "a.destroy"), 0) << "it was never created";
}

TEST_F(SceneTest, TimeToLiveRunsWhateverBecomesOfTheObject) {
    Scenode& effect = Scenode::Create("effect");
    effect.DestroyAfter(1);
    effect.DestroyAfter(3);
    effect.SetActive(false);
    const Ref<Scenode> original = effect, copy = effect.Clone();
    Engine::Step(0.5f);
    EXPECT_TRUE(original);
    Engine::Step(0.5f);
    EXPECT_FALSE(original);
    EXPECT_TRUE(copy);
}

TEST_F(SceneTest, AResetLeavesNothingBehind) {
    struct Heirless : Component {
        void OnDestroy() override { Scenode::Create("heir").Add<Recorder>(); }
    };
    Scenode::Create("node").Add<Heirless>();
    Engine::Reset();
    EXPECT_TRUE(Scenode::Roots().empty());
}

TEST_F(SceneTest, HidesItsPartsWhileItIsMade) {
    struct Host : Component {
        void OnCreate() override { Node().Child(0).SetActive(false); }
    };
    std::unique_ptr<Scenode> tree = Scenode::Build("tree");
    Scenode& part = Scenode::Create("part", *tree);
    tree->Add<Host>();
    part.Add<Recorder>();
    Scenode::Adopt(std::move(tree), nullptr);
    EXPECT_FALSE(part.IsActive());
    EXPECT_EQ(Take(), (Calls{"a.create"}));
    part.SetActive(true);
    EXPECT_EQ(Take(), (Calls{"a.enable"}));
}

TEST_F(SceneTest, PartsMayMoveOutOfATreeThatIsBeingMade) {
    static Ref<Scenode> shelf;
    shelf = Scenode::Create("shelf");
    struct Host : Component {
        void OnCreate() override { Node().Child(0).SetParent(shelf); }
    };
    std::unique_ptr<Scenode> tree = Scenode::Build("tree");
    tree->Add<Host>();
    Scenode& part = Scenode::Create("part", *tree);
    part.Add<Recorder>();
    Scenode::Adopt(std::move(tree));
    EXPECT_EQ(Take(), (Calls{"a.create", "a.enable"}));
    part.SetActive(false);
    EXPECT_EQ(Take(), (Calls{"a.disable"}));
}

TEST_F(SceneTest, CopiesAreDeepAndKeepToThemselves) {
    Scenode& original = Scenode::Create("cell");
    Scenode& icon = Scenode::Create("icon", original);
    Scenode& outside = Scenode::Create("outside");
    original.SetLocalPosition({3, 4});
    original.Add<Recorder>().friendOf = icon;
    icon.Add<Recorder>().friendOf = outside;
    icon.SetActive(false);
    Take();

    Scenode& copy = original.Clone(outside);
    EXPECT_EQ(Take(), (Calls{"a.create", "a.create", "a.enable"}));
    EXPECT_EQ(copy.Name(), "cell");
    EXPECT_EQ(copy.LocalPosition(), Vec3(3, 4));
    EXPECT_EQ(copy.Get<Recorder>()->friendOf, Ref(copy.Child(0)));
    EXPECT_EQ(copy.Child(0).Get<Recorder>()->friendOf, Ref(outside));
    EXPECT_FALSE(copy.Child(0).IsActiveSelf());
}

TEST_F(SceneTest, PlacesFollowTheTree) {
    Scenode& above = Scenode::Create("above");
    above.SetLocalPosition({10, 0, 0});
    above.SetLocalEuler({0, 0, 90});
    above.SetLocalScale({2, 2, 2});
    Scenode& node = Scenode::Create("node", above);
    node.SetLocalPosition({1, 0, 0});
    const auto near = [](Vec3 a, Vec3 b) { return (a - b).Length() < 1e-4f; };
    EXPECT_TRUE(near(node.Position(), {10, 2, 0}));
    EXPECT_TRUE(near(node.ToLocal({10, 4, 0}), {1, 0, 0}));
    node.SetParent(nullptr);
    EXPECT_TRUE(near(node.Position(), {10, 2, 0}));
    EXPECT_TRUE(near(node.Euler(), {0, 0, 90}));
    EXPECT_TRUE(near(node.LocalScale(), {2, 2, 2}));

    for (const Vec3 degrees : {Vec3{10, 20, 30}, Vec3{350, 90, 180}, Vec3{0, 180, 0}})
        EXPECT_TRUE(near(Quat::Euler(degrees).ToEuler(), degrees)) << degrees.x;
    EXPECT_TRUE(near(Quat::Euler({0, 0, 90}) * Vec3(1, 0, 0), {0, 1, 0}));

    // What other engines would trip over: no turn at all, turns that are not normalised, scales of nothing.
    node.SetLocalRotation({0, 0, 0, 0});
    EXPECT_EQ(node.LocalRotation(), (Quat{0, 0, 0, 0}));
    EXPECT_TRUE(near(node.Forward(), {0, 0, 1}));
    above.SetLocalEuler({0, 90, 0});
    node.SetParent(above);
    node.SetRotation({0, 0, 0, 0});
    EXPECT_TRUE(near(node.Forward(), {0, 0, 1}));
    node.SetParent(nullptr);
    node.SetLocalRotation({0, 180, 0, 1});
    EXPECT_TRUE(near(node.Forward(), {std::sin(Radians(179.3634f)), 0, std::cos(Radians(179.3634f))}));
    above.SetLocalScale({0, 1, 0});
    node.SetParent(above);
    EXPECT_TRUE(std::isfinite(node.LocalPosition().x) && std::isfinite(node.LocalScale().x));
}

TEST_F(SceneTest, ExtentsFollowChangesInLongLists) {
    class Filled : public Component {
        Box Bounds() const override { return Box::Of({0, 0, 1, 1}); }
    };
    Scenode& list = Scenode::Create("list");
    for (int i = 0; i < 1000; ++i) {
        Scenode& row = Scenode::Create("row", list);
        row.SetLocalPosition({0, static_cast<float>(i)});
        row.Add<Filled>();
    }
    const auto seen = [&](float from, float to) {
        std::vector<int> rows;
        list.EachChildIn(Box::Of({0, from, 1, to - from}),
                         [&](const Scenode& row) { rows.push_back(row.SiblingIndex()); });
        return rows;
    };
    EXPECT_EQ(seen(500.5f, 502.5f), (std::vector{500, 501, 502}));
    list.Child(3).SetLocalPosition({0, 501});
    list.Child(501).SetActive(false);
    EXPECT_EQ(seen(500.5f, 502.5f), (std::vector{3, 500, 502}));
    list.Child(0).Destroy();
    EXPECT_EQ(seen(500.5f, 502.5f), (std::vector{2, 499, 501}));
    EXPECT_EQ(list.Extent().max.y, 1000);
}
