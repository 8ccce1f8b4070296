#include "engine/animation/SkeletonFigure.h"
#include "spare/arena/figures/AnimRoleManager.h"
#include "spare/arena/figures/RenderFsmManage.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"

namespace {
class AnimRoleTest : public ClientTest {
protected:
    /// A figure without a picture, under an object of that name.
    static Scenode& Figure(std::string under) {
        Scenode& figure = Scenode::Create("figure", Scenode::Create(std::move(under)));
        Scenode::Create("model", figure).Add<SkeletonFigure>();
        Scenode::Create("blood", Scenode::Create("HUD", Scenode::Create("HUDCanvas", figure)));
        return figure;
    }
};

TEST_F(AnimRoleTest, TheMachineFollowsWhatItsFigureIsBusyWith) {
    RenderRole& role = Figure("stage").Add<RenderRole>();
    RenderFsmManage& machine = *(role.RoleAI = std::make_shared<RenderFsmManage>(role));
    const auto after = [&](RoleState code) {
        role.aniState = code;
        machine.Tick(); // which hears of it
        machine.Tick(); // which leads on
        return machine.Machine().curState->Name();
    };
    EXPECT_EQ(after(RoleState::OP_ATTACK_1), "Idle") << "it wasn't started";
    machine.Start();
    using enum RoleState;
    for (const auto& [code, state] :
         std::initializer_list<std::pair<RoleState, const char*>>{{OP_ATTACK_1, "Attack_1"},
                                                                  {OP_ATTACK_2, "Attack_1"},
                                                                  {OP_IDLE, "Idle"},
                                                                  {OP_HURT, "Hurt"},
                                                                  {OP_DIE, "Die"},
                                                                  {OP_IDLE, "Idle"},
                                                                  {OP_BORN, "Idle"},
                                                                  {OP_ATTACK_3, "Attack_3"}})
        EXPECT_EQ(after(code), state) << static_cast<int>(code);

    const struct {
        int told;
        const char* state;
        int code; // 11 stays
    } cases[] = {{1, "Born", 1}, {2, "Idle", 11}, {4, "Hurt", 4}, {9, "Attack_1", 11}, {3, "Idle", 2}};
    for (const auto& [told, state, code] : cases) {
        role.aniState = OP_ATTACK_3;
        machine.ChangeState(RoleState{told});
        EXPECT_EQ(machine.Machine().curState->Name(), state);
        EXPECT_EQ(role.aniState, RoleState{code}) << told;
    }
}

TEST_F(AnimRoleTest, FiguresForShowAreFoundByWhatTheyAre) {
    AnimRoleManager& all = AnimRoleManager::Instance();
    AnimRole& first = AnimRole::Create(Figure("left"), "7", RoleTypeAnim::Hero, FuncionAnimEnum::None);
    AnimRole& second = AnimRole::Create(Figure("right"), "8", RoleTypeAnim::Hero, FuncionAnimEnum::None);
    EXPECT_EQ(all.GetAnimRoleByTypeAndName(RoleTypeAnim::Hero, "right"), Ref(second));
    EXPECT_EQ(all.GetAnimRoleByFuncAndName(FuncionAnimEnum::None, "left"), Ref(first));
    EXPECT_FALSE(all.GetAnimRoleByTypeAndName(RoleTypeAnim::Hero, "middle"));
    EXPECT_THROW(all.GetAnimRoleByTypeAndName(RoleTypeAnim::Enemy, "left"), std::out_of_range);
    {
        const Quiet quiet;
        AnimRole::Create(Figure("left"), "7", RoleTypeAnim::Enemy, FuncionAnimEnum::None);
    }
    EXPECT_EQ(all.GetAnimRoleByGuid("7"), Ref(first)) << "the first one stays";
    all.DisposeGuidDic();
    EXPECT_FALSE(all.GetAnimRoleByGuid("7"));
}

TEST_F(AnimRoleTest, AFallenFigureForShowKeepsWhatStandsOverIt) {
    AnimRole& shown = AnimRole::Create(Figure("stage"), "7", RoleTypeAnim::Hero, FuncionAnimEnum::None);
    RenderRole& fighter = Figure("stage").Add<RenderRole>();
    for (RenderRole* role : {static_cast<RenderRole*>(&shown), &fighter}) {
        const bool staysSeen = role == &shown;
        role->PlayDead();
        const auto isSeen = [&] { return role->Node().Get("HUDCanvas/HUD/blood").IsActiveSelf(); };
        EXPECT_EQ(isSeen(), staysSeen);
        role->ActiveHUD(true);
        EXPECT_EQ(isSeen(), staysSeen);
        EXPECT_EQ(role->aniState, staysSeen ? RoleState{} : RoleState::OP_DIE);
    }
}
}
