/*
 * Drives a state machine whose states write each call they get into one shared string, so the
 * order of calls can be compared as text. Conditions ask for the machine's parameters by name, and
 * setting a parameter through the machine makes it try the transitions again at its next update.
 * Each test begins with the states A, B and C, an integer parameter p at 0, and A as the current
 * state.
 */
#include "spare/arena/behaviour/FSM.h"
#include "tests/engine/Failure.h"
#include <gtest/gtest.h>

using namespace Behavior;

namespace {
/// Writes down what happens to it.
struct Told : State {
    // The story is held by reference, so all states of a test write into one string and the order
    // holds across states.
    Told(std::string name, std::string& story) : State(std::move(name)), m_story(story) {}
    void Init(FSM&) override { Tell("init"); }
    void EnterState(FSM&) override { Tell("enter"); }
    void LeaveState(FSM&) override { Tell("leave"); }
    void Excute(FSM&) override { Tell("do"); }
    void Tell(std::string_view what) { m_story += Str(what, " ", Name(), "; "); }
    std::string& m_story;
};

class FSMTest : public testing::Test {
protected:
    FSMTest() {
        for (const char* name : {"A", "B", "C"}) fsm.AddState(Make(name));
        fsm.AddParam("p", ParamType::OP_INT);
        fsm.SetCurState("A");
    }
    std::shared_ptr<State> Make(std::string name) { return std::make_shared<Told>(std::move(name), m_story); }
    static auto If(std::string name, ParamObject args, ConditionType type = ConditionType::OP_EQUALS) {
        return std::make_shared<const Condition>(std::move(name), std::move(args), type);
    }
    std::string Update() {
        m_story.clear();
        fsm.Update();
        return m_story;
    }
    bool Holds(const std::shared_ptr<const Condition>& condition) { return condition->Check(fsm); }

    FSM fsm;

private:
    std::string m_story;
};

TEST_F(FSMTest, AStateWorksOnceBeforeItIsEntered) {
    fsm.TransitionTo("A", "B", {If("p", 1)});
    EXPECT_EQ(Update(), "enter A; init A; do A; ");
    fsm.SetParamValue("p", 1);
    // The decision and B's first work fall into this update. Only the next one notices that the
    // state has changed, and then leaves A and enters and initialises B.
    EXPECT_EQ(Update(), "do B; ");
    EXPECT_EQ(Update(), "leave A; enter B; init B; do B; ");
    // An unknown name leaves the machine without a current state: B is still left, then nothing
    // happens.
    fsm.SetCurState("nowhere");
    EXPECT_EQ(Update(), "leave B; ");
    EXPECT_EQ(Update(), "");
}

TEST_F(FSMTest, WhatTheAnyStateDecidesIsEnteredInTheSameUpdate) {
    fsm.anyState = Make("Any");
    // A pipeline without conditions holds at once, so Any leads to C in its first update. A is
    // never entered, though the fixture made it the current state.
    fsm.anyState->Transitions.Add(std::make_shared<Transition>("Any", "C"))
        ->Pipelines.Add(std::make_shared<Pipeline>("Any", "C"));
    EXPECT_EQ(Update(), "enter Any; init Any; do Any; enter C; init C; do C; ");
    // C was initialised in the update before, so it's entered without another init.
    fsm.anyState = fsm.curState;
    EXPECT_EQ(Update(), "leave Any; enter C; do C; ") << "one state in both places works once";
}

TEST_F(FSMTest, TransitionsAreTriedAgainWhenAParameterWasSet) {
    fsm.TransitionTo("A", "B", {If("p", 0, ConditionType::OP_GREATER)});
    fsm.TransitionTo("A", "C", {If("p", 1, ConditionType::OP_GREATER)});
    Update();
    // Writing Value directly goes around SetParamValue, so the transitions aren't tried again
    // although 1 > 0 holds.
    fsm.GetParam("p")->Value = 1; // nobody hears of that
    Update();
    EXPECT_EQ(fsm.curState->Name(), "A");
    fsm.SetParamValue("p", 2);
    Update();
    EXPECT_EQ(fsm.curState->Name(), "C") << "both lead on: the last one decides";
}

TEST_F(FSMTest, ConditionsForTheSameTwoStatesJoin) {
    fsm.TransitionTo("A", "B", {If("p", 1)});
    // Joins the conditions of the first call, so the way to B now asks for p == 1 and p == 2 at
    // once.
    fsm.TransitionTo("A", "B", {If("p", 2)});
    EXPECT_EQ(fsm.GetState("A")->Transitions.Size(), 1u);
    fsm.SetParamValue("p", 2);
    Update();
    EXPECT_EQ(fsm.curState->Name(), "A") << "it can't be both";
    // The last argument false keeps these conditions apart from the earlier ones, and p == 2 alone
    // is enough.
    fsm.TransitionTo("A", "B", {If("p", 2)}, false);
    fsm.SetParamValue("p", 2);
    Update();
    EXPECT_EQ(fsm.curState->Name(), "B");

    fsm.GetState("C")->Transitions.Add(std::make_shared<Transition>("C", "A"));
    fsm.SetCurState("C");
    Update();
    EXPECT_EQ(fsm.curState->Name(), "C") << "no pipeline, no way";
}

TEST_F(FSMTest, EachKindOfParameterIsAskedInItsWay) {
    fsm.AddParam("float", ParamType::OP_FLOAT)->Value = 0.1f;
    fsm.AddParam("double", ParamType::OP_DOUBLE)->Value = 0.1;
    fsm.AddParam(std::make_shared<ParamBoolean>("bool"));
    fsm.AddParam("number", ParamType::OP_BOOLEAN);
    fsm.AddParam(std::make_shared<ParamFunc>("count", [](const auto& objs) { return objs.size() == 2; }));
    fsm.AddParam(std::make_shared<ParamPlayer>("player", TestA()));

    // p is still 0: 0 < 5 holds, while 0 == 0 isn't counted under the combined type.
    EXPECT_TRUE(Holds(If("p", 5, ConditionType{5}))) << "of less and equal, only less counts";
    EXPECT_FALSE(Holds(If("p", 0, ConditionType{5})));
    EXPECT_FALSE(Holds(If("p", 0, ConditionType::OP_NONE)));
    EXPECT_FALSE(Holds(If("q", 0)));
    EXPECT_THROW(Holds(If("p", 0.0)), std::bad_variant_access);
    // The double 0.1 is narrowed to the parameter's float and matches. The other way round, 0.1f
    // widened to double isn't 0.1.
    EXPECT_TRUE(Holds(If("float", 0.1)));
    EXPECT_FALSE(Holds(If("double", 0.1f)));
    EXPECT_TRUE(Holds(If("bool", false)));
    EXPECT_TRUE(Holds(If("bool", true, ConditionType::OP_NOTEQUALS)));
    EXPECT_FALSE(Holds(If("bool", true, ConditionType::OP_LESS)));
    EXPECT_FALSE(Holds(If("number", false))) << "made as a number, whatever its type says";
    EXPECT_FALSE(Holds(If("count", 1)));
    EXPECT_TRUE(Holds(If("count", std::vector<ParamObject>{1, "a"})));
    EXPECT_THROW(Holds(If("player", 1)), std::runtime_error);
}

TEST_F(FSMTest, ParametersTakeOnlyWhatFits) {
    fsm.AddParam(std::make_shared<ParamBoolean>("flag"));
    std::string changes;
    fsm.ParamsChanged.Add([&](FSM&, const ParamsChangedEvent& event) {
        changes += Str(event.lastValue.Value.ToString(), ">", event.curValue.Value.ToString(), " ");
    });
    // An int parameter takes doubles rounded, halves to even (2.5 becomes 2), and text that reads
    // as a number. The event comes even if the value stays the same, as in 12>12.
    for (const ParamObject& value : {ParamObject(3.7), ParamObject(2.5), ParamObject("12"), ParamObject(12)})
        fsm.SetParamValue("p", value);
    EXPECT_EQ(changes, "0>4 4>2 2>12 12>12 ");

    const auto fails = [&](const char* name, ParamObject value, bool autoAsValue = true) {
        return Failure([&] { fsm.SetParamValue(name, std::move(value), autoAsValue); });
    };
    EXPECT_EQ(fails("q", 1), "FSM.SetParamValue param : name : q is not contains");
    EXPECT_EQ(fails("flag", 1), "FSM.SetParamValue param : name : flag, value is invalidated : 1\nException:"
                                "FSM.SetParamValue new param type unhandled, type : OP_BOOLEAN");
    // Without automatic conversion even 1.0 is refused for an int.
    EXPECT_EQ(fails("p", 1.0, false), "FSM.SetParamValue param : name : p, value is invalidated : 1");
    EXPECT_NE(fails("p", 1e10), "none");
    EXPECT_EQ(fsm.GetParamValue<int>("p"), 12);

    EXPECT_EQ(fsm.AddParam("p", ParamType::OP_INT), fsm.GetParam("p"));
    EXPECT_EQ(Failure([&] { fsm.AddParam("p", ParamType::OP_FLOAT); }),
              "FSM AddParam name : p, is already def, but still add param same name, but type different, src type : "
              "OP_INT, new type : OP_FLOAT");
    EXPECT_NE(Failure([&] { fsm.AddParam("player", ParamType::OP_PLAYER); }), "none");
}

TEST_F(FSMTest, TheBlackboardTellsWhatChanges) {
    std::vector<BlackboardUpdateType> told;
    fsm.blackboard.UpdateEvent.Add([&](Blackboard&, BlackboardUpdateType type) { told.push_back(type); });
    fsm.blackboard.AddData("a", 1);
    // The same key again replaces the value and is told as a change. The second removal finds
    // nothing, gives back an empty any and tells nobody.
    fsm.blackboard.AddData("a", 2);
    EXPECT_EQ(std::any_cast<int>(fsm.blackboard.RemoveData("a")), 2);
    EXPECT_FALSE(fsm.blackboard.RemoveData("a").has_value());
    using enum BlackboardUpdateType;
    EXPECT_EQ(told, (std::vector{OP_ADD, OP_MODIFY, OP_REMOVE}));
    EXPECT_THROW(fsm.blackboard.GetData<int>("a"), std::out_of_range);
}
}
