#include "engine/animation/SkeletonFigure.h"
#include "engine/animation/SkeletonGraphic.h"
#include "tests/engine/EngineTest.h"

namespace {
// An arm of two bones, 100 and 50 long, with a hand that opens.
constexpr auto Arm = R"({
  "bones": [{ "name": "root" },
            { "name": "upper", "parent": "root", "at": [0, 10] },
            { "name": "lower", "parent": "upper", "at": [100, 0], "turn": 90 }],
  "slots": [{ "name": "hand", "bone": "lower", "picture": "fist" }],
  "skins": { "default": { "hand": { "fist": { "sprite": "fist", "at": [50, 0] }, "palm": { "sprite": "palm" } } },
             "glove":   { "hand": { "fist": { "sprite": "glove" } } } },
  "clips": {
    "wave": { "length": 2, "bones": { "upper": { "turn": [[0, 0], [1, 90, "ease"], [2, 0]], "scale": [[0, 1, 1], [2, 2, 1]] },
                                      "root": { "move": [[1, 0, 0], [2, 10, 0, "step"]] } },
              "slots": { "hand": { "picture": [[0, "fist"], [0.5, "palm"], [1.5, null]], "tint": [[0, "#FFFFFF"], [2, "#FFFFFF00"]] } },
              "events": [[1.5, "back"], [0.5, "open"]] },
    "point": { "length": 1, "bones": { "lower": { "turn": [[0, -90]] } } } } })";

std::shared_ptr<Sprite> Square(const std::string& name) {
    if (name == "missing") return nullptr;
    auto sprite = std::make_shared<Sprite>();
    sprite->SetName(name);
    sprite->size = {20, 20};
    sprite->shown = {0, 0, 20, 20};
    return sprite;
}

std::shared_ptr<Skeleton> ReadArm() { return Skeleton::Parse(Arm, "arm.skeleton.json", Square); }

struct Player : SkeletonPlayer {
    explicit Player(std::shared_ptr<Skeleton> skeleton) {
        SetMixTime(0);
        SetFigure(std::move(skeleton));
        Completed.Add([this](const std::string& clip, int) { log += clip + " "; });
        Passed.Add([this](const std::string& event) { log += event + " "; });
    }
    /// The middle of the hand's picture, in the figure.
    Vec2 Hand() {
        const Box box = MeasureSkeleton(*Figure(), Pose(), Wearing());
        return (box.min + box.max).XY() * 0.5f;
    }
    std::string log;
};

bool Near(Vec2 a, Vec2 b) { return (a - b).Length() < 0.01f; }

using SkeletonTest = EngineTest;
}

TEST_F(SkeletonTest, StandsWhereTheClipSays) {
    Player player(ReadArm());
    EXPECT_TRUE(Near(player.Hand(), {100, 60})) << "at rest";
    struct Case {
        float time;
        Vec2 hand;
        float opacity;
    };
    // At 1 s the upper arm points up and is 1.5 times as long, and the lower one points left from its end.
    for (const Case& c : {Case{0, {100, 60}, 1}, Case{1, {0, 160}, 0.5f}}) {
        player.Play("wave");
        player.Advance(c.time);
        EXPECT_TRUE(Near(player.Hand(), c.hand)) << c.time << ": " << player.Hand().x << ", " << player.Hand().y;
        EXPECT_FLOAT_EQ(player.Pose().slots[0].tint.a, c.opacity);
    }
    player.Advance(0.25f);
    EXPECT_FLOAT_EQ(player.Pose().bones[1].turn, 67.5f);
    EXPECT_EQ(player.Pose().bones[0].at, Vec2());
    player.Advance(5);
    EXPECT_EQ(player.Pose().bones[0].at, Vec2(10, 0)) << "a step holds until its time";
    EXPECT_EQ(player.Pose().slots[0].picture, -1);

    player.Play("point");
    EXPECT_EQ(player.Pose().bones[0].at, Vec2()) << "what a clip does not name stands at rest";
    EXPECT_TRUE(Near(player.Hand(), {150, 10}));
    player.Play("wave", false, 1);
    player.Advance(0.5f);
    EXPECT_FLOAT_EQ(player.Pose().bones[2].turn, 0) << "a higher track leaves what it does not move";
    EXPECT_FLOAT_EQ(player.Pose().bones[1].turn, 45);
}

TEST_F(SkeletonTest, PlaysTracksInOrderAndReportsEveryEnd) {
    Player player(ReadArm());
    player.Play("wave", true);
    player.Advance(4.25f);
    EXPECT_EQ(player.log, "open back wave open back wave ");
    player.Queue("point");
    player.Queue("wave", true);
    player.Advance(1.5f);
    EXPECT_EQ(player.Clip(), "wave") << "the present round is played to its end";
    player.Advance(0.5f);
    EXPECT_EQ(player.Clip(), "point");
    EXPECT_FLOAT_EQ(player.Time(), 0.25f);
    EXPECT_FLOAT_EQ(player.EndTime(), 1);

    player.log.clear();
    player.SetSpeed(0);
    player.Advance(100);
    player.SetSpeed(2);
    player.Advance(0.5f);
    EXPECT_EQ(player.log, "point ");
    EXPECT_FLOAT_EQ(player.Time(), 0.25f);

    // A handler that starts the next clip, as figures fall back to their idle one.
    const SignalToken token = player.Completed.Add([&](const std::string&, int) { player.Play("wave", true); });
    player.Play("point");
    player.Advance(0.5f);
    EXPECT_EQ(player.Clip(), "wave");
    EXPECT_FLOAT_EQ(player.Time(), 0);
    player.Completed.Remove(token);

    player.Clear();
    player.log.clear();
    player.Advance(100);
    EXPECT_EQ(player.log, "");
    EXPECT_EQ(player.Clip(), "");
}

TEST_F(SkeletonTest, AnUnknownClipIsLoggedAndTheChainGoesOn) {
    const Quiet quiet;
    Player player(ReadArm());
    for (const bool loop : {false, true}) {
        player.log.clear();
        player.Play("jump", loop);
        player.Queue("point");
        EXPECT_EQ(player.log, "") << "a handler may be added after the start";
        player.Advance(0.1f);
        EXPECT_EQ(player.log, "jump ");
        EXPECT_EQ(player.Clip(), "point");
    }
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{" has no clip \"jump\""});
}

TEST_F(SkeletonTest, MixesFromThePresentPoseIntoTheNextClip) {
    Player player(ReadArm());
    player.SetMixTime(0.5f);
    player.Play("wave");
    EXPECT_FLOAT_EQ(player.Pose().bones[2].turn, 90) << "nothing to mix from";
    player.Advance(1);
    player.Play("point");
    EXPECT_FLOAT_EQ(player.Pose().bones[1].turn, 90);
    player.Advance(0.25f);
    EXPECT_FLOAT_EQ(player.Pose().bones[1].turn, 45);
    EXPECT_FLOAT_EQ(player.Pose().bones[2].turn, 45);
    player.Advance(0.25f);
    EXPECT_FLOAT_EQ(player.Pose().bones[1].turn, 0);

    player.Clear();
    EXPECT_FLOAT_EQ(player.Pose().bones[2].turn, 0) << "a cleared figure stays as it is";
    player.Play("wave");
    EXPECT_FLOAT_EQ(player.Pose().bones[2].turn, 90) << "and is not mixed afterwards";
}

TEST_F(SkeletonTest, SkinsTakeFromTheDefaultWhatTheyLack) {
    const auto arm = ReadArm();
    const auto sprite = [&](const char* skin, size_t picture) {
        const auto& found = arm->FindSkin(skin)->slots[0][picture].sprite;
        return found ? found->Name() : "none";
    };
    EXPECT_EQ(sprite("default", 1), "palm");
    EXPECT_EQ(sprite("glove", 0), "glove");
    EXPECT_EQ(sprite("glove", 1), "palm");
}

TEST_F(SkeletonTest, FiguresStartAgainWhenTheyAreShownAgain) {
    SkeletonFigure& figure = Scenode::Create("figure").Add<SkeletonFigure>();
    figure.SetFigure(ReadArm());
    figure.Play("wave");
    Engine::Step(0.5f);
    EXPECT_FLOAT_EQ(figure.Time(), 0.5f);
    figure.Node().SetActive(false);
    figure.Node().SetActive(true);
    EXPECT_EQ(figure.Clip(), "wave");
    EXPECT_FLOAT_EQ(figure.Time(), 0);
}

TEST_F(SkeletonTest, BrokenFilesSayWhere) {
    struct Case {
        const char *from, *to, *error;
    };
    for (const Case& c : {
             Case{"\"parent\": \"upper\"", "\"parent\": \"hand\"",
                  "arm.skeleton.json:4: expected a bone that stands before this one, found \"hand\""},
             Case{"\"bone\": \"lower\"", "\"bone\": 3", "arm.skeleton.json:5: expected the name of a bone, found 3"},
             Case{"\"palm\" }", "\"missing\" }",
                  "arm.skeleton.json:6: expected the name of a sprite, found \"missing\""},
             Case{"[1, 90, \"ease\"]", "[1, 90, \"slow\"]",
                  "arm.skeleton.json:9: expected linear, ease, in, out or step, found \"slow\""},
             Case{"[0.5, \"palm\"]", "[0.5, \"foot\"]",
                  "arm.skeleton.json:11: expected a picture of the slot \"hand\", found \"foot\""},
             Case{"\"length\": 1", "\"length\": -1", nullptr},
             Case{"[[0, -90]]", "[]", nullptr},
             Case{"[2, 0]]", "[0.5, 0]]", nullptr},
             Case{"\"clips\": {", "\"clips\": [", nullptr},
         }) {
        std::string text = Arm;
        text.replace(text.find(c.from), strlen(c.from), c.to);
        try {
            Skeleton::Parse(text, "arm.skeleton.json", Square);
            ADD_FAILURE() << c.to;
        } catch (const ValueError& error) {
            if (c.error)
                EXPECT_STREQ(error.what(), c.error);
            else
                EXPECT_TRUE(std::string_view(error.what()).starts_with("arm.skeleton.json:")) << error.what();
        }
    }
}
