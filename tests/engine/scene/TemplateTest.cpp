#include "engine/scene/Template.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
class Door : public Component {
public:
    int width = 0;
    Ref<Scenode> handle;
    std::vector<Ref<Door>> neighbours;
    int settled = 0;

private:
    SETTINGS(Door, width, handle, neighbours)
    void OnSettings() override { ++settled; }
};
COMPONENT(Door)

class Gate : public Door {};
COMPONENT(Gate)

class Portal : public Gate {
public:
    int depth = 0;

private:
    SETTINGS_MORE(Portal, Gate, depth)
};
COMPONENT(Portal)

using TemplateTest = EngineTest;

constexpr auto House = R"(
hall:
  with: { Door: { width: 3, handle: brass, neighbours: [cellar, "cellar/hatch"] } }
  brass: { position: [1, 2] }
cellar:
  active: false
  with: { Door: }
  hatch: { scale: 2, with: { Door: { width: 1 } } }
  children:
    - { name: tag, turn: 90 }
    - { name: tag }
)";
}

TEST_F(TemplateTest, CopiesStandOnTheirOwn) {
    const auto house = Template::Parse(House, "content/house.yaml");
    Scenode& first = house->Create();
    Scenode& second = house->Create();
    EXPECT_EQ(first.Name(), "house");
    const Door& door = *second.Get("hall").Get<Door>();
    EXPECT_EQ(door.width, 3);
    EXPECT_EQ(door.settled, 1);
    EXPECT_EQ(door.handle, Ref(second.Get("hall/brass")));
    ASSERT_EQ(door.neighbours.size(), 2u);
    EXPECT_EQ(&door.neighbours[1]->Node(), &second.Get("cellar/hatch"));
    EXPECT_FALSE(second.Get("cellar").IsActiveSelf());
    EXPECT_EQ(second.Get("cellar").ChildCount(), 3);
    first.Destroy();
    Engine::Step(0);
    EXPECT_EQ(door.handle->LocalPosition(), Vec3(1, 2));
}

TEST_F(TemplateTest, DerivedComponentsHaveTheirBasesSettings) {
    const auto town = Template::Parse(
        "with: { Gate: { width: 4, handle: bell }, Portal: { width: 5, depth: 6 } }\nbell:", "town.yaml");
    Scenode& copy = town->Create();
    EXPECT_EQ(copy.Get<Gate>()->width, 4);
    EXPECT_EQ(copy.Get<Gate>()->handle, Ref(copy.Get("bell")));
    EXPECT_EQ(copy.Get<Portal>()->width, 5);
    EXPECT_EQ(copy.Get<Portal>()->depth, 6);
    EXPECT_ANY_THROW(Template::Parse("with: { Gate: { depth: 1 } }", "town.yaml"));
}

TEST_F(TemplateTest, StartsFromPiecesAndFromOtherTemplates) {
    const MemoryAssets assets({{"ui/doors.pieces.yaml", "wide: { with: { Door: { width: 5 } }, bell: }"},
                               {"ui/gate.yaml", "use: wide\nwith: { Door: { width: 9 } }"}});
    const auto yard = Template::Parse("front: { use: wide, scale: 2 }\nback: { use: gate }", "yard.yaml");
    Scenode& copy = yard->Create();
    EXPECT_EQ(copy.Get("front").Get<Door>()->width, 5);
    EXPECT_EQ(copy.Get("back").Get<Door>()->width, 9);
    EXPECT_TRUE(copy.Find("back/bell"));
}

TEST_F(TemplateTest, ScenesComeBesideTheOthersAndGo) {
    const Quiet quiet;
    const MemoryAssets assets({{"scenes/arena.yaml", "gate: { position: [1, 2] }"}});
    Scenes::Load("arena");
    Scenes::Load("arena");
    Scenes::Load("nowhere");
    EXPECT_FALSE(Scenes::IsLoaded("arena"));
    Engine::Step(0);
    EXPECT_TRUE(Scenes::IsLoaded("arena"));
    EXPECT_FALSE(Scenes::IsLoaded("nowhere"));
    EXPECT_EQ(quiet.Lines().size(), 1u);
    EXPECT_EQ(Scenode::Roots().size(), 1u);
    Scenes::Unload("arena");
    Scenes::Unload("arena");
    EXPECT_FALSE(Scenes::IsLoaded("arena"));
    Scenes::Load("arena");
    Scenes::Unload("arena");
    Engine::Step(0);
    EXPECT_TRUE(Scenode::Roots().empty());
}

TEST_F(TemplateTest, ErrorsNameFileLineAndWhatWasExpected) {
    struct Case {
        const char *text, *error;
    };
    for (const Case& c : {
             Case{"a:\n  with: { Dor: {} }",
                  "x.yaml:2: expected the class of a component, not \"Dor\", found names with values"},
             Case{"a:\n  with:\n    Door: { height: 3 }",
                  "x.yaml:3: expected a setting of Door (width, handle, neighbours), not \"height\", found 3"},
             Case{"a: { with: { Door: { width: wide } } }", "x.yaml:1: expected a whole number, found \"wide\""},
             Case{"a: { with: { Door: { handle: knob } } }",
                  "x.yaml:1: expected an object below \"x\", found \"knob\""},
             Case{"a:\n  layer: 40", "x.yaml:2: there is no layer 40"},
             Case{"style: { _dr: { with: { Door: { neighbours: [b] } } } }\n"
                  "a_dr: { with: { Door: { neighbours: [a_dr, a_dr] } } }\nb:",
                  "x.yaml:1: expected an object below \"a_dr\", found \"b\""},
             Case{"", "x.yaml:1: expected names with values, found nothing"},
             Case{"a: &a { b: *a }", "x.yaml:1: too many levels, or a part that holds itself"},
             Case{"a: { kind: castle }", nullptr},
             Case{"a: 3", "x.yaml:1: expected names with values, found 3"},
             Case{"a: {\n  b: [}", nullptr},
         }) {
        try {
            Template::Parse(c.text, "x.yaml");
            ADD_FAILURE() << c.text;
        } catch (const ValueError& error) {
            if (c.error)
                EXPECT_STREQ(error.what(), c.error);
            else
                EXPECT_TRUE(std::string_view(error.what()).starts_with("x.yaml:")) << error.what();
        }
    }
}
