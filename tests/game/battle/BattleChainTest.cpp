#include "game/battle/BattleChain.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/devtools/FightScript.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
/// Writes down what is shown, and at which millisecond.
class Notes : public BattlePicture {
public:
    std::vector<std::string> lines;
    float now = 0;
    bool isFilming = false, isBroken = false;

    void Play(RoleBase& role, const std::string& clip) override { Note(role, clip); }
    void Run(RoleBase& role, const std::string&, Ref<RoleBase> target, float beside, float) override {
        if (isBroken) throw std::runtime_error("nobody runs");
        Note(role, Str("runs ", beside, " beside ", target->fightID));
    }
    void GoHome(RoleBase& role) override { Note(role, "goes home"); }
    void Fall(RoleBase& role) override { Note(role, "falls"); }
    void Pause(RoleBase&, bool) override {}
    void Show(RoleBase& role, bool isShown) override { Note(role, isShown ? "seen" : "hidden"); }
    void ShowHud(RoleBase&, bool) override {}
    void Darken(Ref<RoleBase> around) override { lines.push_back(Str(now, around ? " dark" : " light")); }
    void Number(RoleBase& role, ArtFontType kind, int64_t value) override {
        const std::string_view kinds[] = {"", "", "critical ", "", "", "healed ", "missed "};
        Note(role, Str(kinds[static_cast<int>(kind)], value));
    }
    void ChangeHp(RoleBase&, int64_t) override {}
    void ChangeEnergy(RoleBase& role, int64_t change) override { Note(role, Str("energy ", change)); }
    void AddBuff(RoleBase& role, int, const std::string& path) override { Note(role, path); }
    void RemoveBuff(RoleBase& role, int buff) override { Note(role, Str("loses buff ", buff)); }
    void Effect(const BattleEffect& effect) override {
        std::string at;
        for (const auto& role : effect.at) at += Str(' ', role->fightID);
        lines.push_back(Str(now, " ", effect.path, at));
    }
    void HitEffect(RoleBase& role, const std::string& path, Vec3) override { Note(role, path); }
    void Bullet(RoleBase& from, RoleBase& to, const std::string& path, Vec2, float) override {
        Note(from, Str(path, " to ", to.fightID));
    }
    void Shake(int cameraShake) override { lines.push_back(Str(now, " shake ", cameraShake)); }
    void Portrait(int photo) override { lines.push_back(Str(now, " portrait ", photo)); }
    void Sound(const std::string&, int, float) override {}
    void StartFilm(const std::string& name) override {
        lines.push_back(Str(now, " film ", name));
        isFilming = true;
    }
    bool IsFilming() const override { return isFilming; }
    void EndFilm() override { isFilming = false; }

private:
    void Note(const RoleBase& role, const std::string& what) {
        lines.push_back(Str(now, " ", role.fightID, " ", what));
    }
};

class BattleChainTest : public ClientTest {
protected:
    /// Two on each side: heroes 104 and 203, who fight with fire, against a thief and a crab.
    void Fight(std::vector<std::string> turns, int life = 1000) {
        const FightScript script{{104, 203}, {9001, 9003}, std::move(turns), life};
        Take(script.Fight());
    }
    void Take(const proto::GCMissionBattleReportBuf& message) {
        auto& report = BattleReportManager::Instance();
        report.stages.clear();
        report.ProcessRoundData(message.battlereportrecordinfo());
        chain.Start(std::move(report.stages), [this] { notes.lines.push_back(Str(notes.now, " over")); });
    }
    std::vector<std::string> After(float milliseconds) {
        for (const float end = notes.now + milliseconds; notes.now < end;) {
            notes.now += 10;
            chain.Advance(10);
        }
        return std::exchange(notes.lines, {});
    }

    const ContentAssets m_assets;
    Notes notes;
    BattleChain chain{notes};
    using Lines = std::vector<std::string>;
};

TEST_F(BattleChainTest, ABlowComesStepByStep) {
    Fight({"H1 2201 E0 -180"});
    EXPECT_EQ(After(3000), (Lines{"0 H1 runs -1.8 beside E0", "250 H1 attack", "480 slash_ember E0", "550 E0 hit_ember",
                                  "550 E0 hurt", "590 E0 -180", "970 H1 goes home", "1120 over"}));
}

TEST_F(BattleChainTest, WhoeverIsHitOftenFallsOnlyAtTheLastBlow) {
    Fight({"H1 2401 E0 -600 E0 -600 E0 -600!", "H0 1201 E0 -10"});
    Lines fallen;
    for (const std::string& line : After(6000))
        if (line.find("hurt") != line.npos || line.find("falls") != line.npos || line.find("over") != line.npos)
            fallen.push_back(line);
    EXPECT_EQ(fallen, (Lines{"1230 E0 hurt", "1380 E0 hurt", "1530 E0 falls", "2450 over"}));
}

TEST_F(BattleChainTest, APowerDarkensThePlaceAndMeetsAll) {
    Fight({"H0 1401 E0 -100 E1 -120! E0 b1"});
    const Lines lines = After(4000);
    for (const char* expected : {"0 dark", "0 E0 hidden", "0 H1 hidden", "0 H0 cast", "0 portrait 1", "700 light",
                                 "700 E0 seen", "700 power_lamp E0 E1", "550 ring_ember E0 E1", "920 shake 2",
                                 "920 E0 buff_burn", "960 E0 -100", "960 E1 critical -120", "1500 over"})
        EXPECT_TRUE(std::ranges::count(lines, expected)) << expected;
    EXPECT_FALSE(std::ranges::count(lines, "0 H0 hidden"));
}

TEST_F(BattleChainTest, WhatIsThrownFliesAndWhatMissesSaysSo) {
    Fight({"H0 1201 E1 miss"});
    EXPECT_EQ(After(2000), (Lines{"0 H0 cast", "500 H0 bolt_ember to E1", "760 E1 hit_ember", "800 E1 missed 0",
                                  "1180 H0 goes home", "1330 over"}));
}

TEST_F(BattleChainTest, WhatLastsMayKill) {
    Fight({"E0 90120 E0 t1:-1000 H0 -50", "H0 1201 H1 a-200 H1 20"});
    const Lines lines = After(3000);
    EXPECT_EQ((Lines{lines.begin(), lines.begin() + 4}),
              (Lines{"0 E0 -1000", "0 E0 falls", "0 H0 cast", "0 H1 energy -200"}))
        << "whoever has fallen has no turn";
    EXPECT_TRUE(std::ranges::count(lines, "800 H1 healed 20"));
}

TEST_F(BattleChainTest, WhatLastsTakesOrHealsOnceAndNobodyGetsMoreThanHeLost) {
    Fight({"E0 90120 E0 t1:-900 E0 t7:300 H0 -50", "H0 1201 E0 -350 E0 700", "H1 2201 E0 -990"});
    Lines numbers, fallen;
    for (const std::string& line : After(6000)) {
        if (line.find("E0 -") != line.npos || line.find("healed") != line.npos) numbers.push_back(line);
        if (line.find("falls") != line.npos) fallen.push_back(line);
    }
    EXPECT_EQ((Lines{numbers.begin(), numbers.begin() + 2}), (Lines{"0 E0 -900", "0 E0 healed 300"}));
    EXPECT_EQ(std::ranges::count_if(numbers, [](const std::string& line) { return line.ends_with("E0 -900"); }), 1);
    EXPECT_EQ(fallen.size(), 1u);
}

TEST_F(BattleChainTest, NobodyFallsTwiceInAStage) {
    const FightScript script{{104, 203}, {9001, 9003}, {"H1 2401 E0 -900 E0 -50", "H0 1201 E1 -10"}};
    proto::GCMissionBattleReportBuf message = script.Fight();
    auto& turn =
        *message.mutable_battlereportrecordinfo()->mutable_roundreportrecordinfos(0)->mutable_actionreportrecordinfos(
            0);
    auto& burnt = *turn.mutable_recordcontentinfoexecuteactionreports(0)->mutable_reportiteminfos(0);
    burnt.mutable_buffinfo()->set_buffid(1);
    burnt.mutable_buffinfo()->set_buffstatus(proto::ING); // and the next blow meets somebody who lies already
    (*burnt.mutable_value())[proto::HP] = "-1000";
    Take(message);
    const Lines lines = After(6000);
    EXPECT_EQ(std::ranges::count_if(lines, [](const std::string& line) { return line.ends_with("E0 falls"); }), 1);
    EXPECT_TRUE(std::ranges::any_of(lines, [](const std::string& line) { return line.ends_with("E1 -10"); }));
}

TEST_F(BattleChainTest, AFilmHoldsTheBattle) {
    const FightScript script{{404}, {9001}, {"H0 4401 E0 -100"}};
    Take(script.Fight());
    const Lines before = After(2000);
    EXPECT_EQ(before.back(), "300 film cg_tide_returns");
    notes.isFilming = false;
    const Lines after = After(2000);
    EXPECT_TRUE(std::ranges::count(after, "2960 E0 -100")) << "2000 + 920 + 40";
}

TEST_F(BattleChainTest, SkippedTheStageRunsOutAndTheRestIsLeftOut) {
    Fight({"H1 2201 E0 -180", "H1 2201 E0 -180", "E1 90120 H0 t1:-30 E0 500", "H0 1201 E1 -2000 E1 50"});
    After(100);
    chain.Skip();
    const Lines lines = After(5000);
    EXPECT_EQ(std::ranges::count(lines, "590 E0 -180"), 1);
    EXPECT_EQ(lines.back(), "1120 over");
    const auto life = [](const char* name) { return BattleRoleInfoMgr::Instance().GetRoleByFightID(name)->Hp; };
    EXPECT_EQ(life("H0"), 970) << "what nobody has seen has happened all the same";
    EXPECT_EQ(life("E0"), 1000) << "hit twice, then healed";
    EXPECT_EQ(life("E1"), -1000) << "and whoever has fallen stays there";
}

TEST_F(BattleChainTest, AmountsAtTheLimitsOfTheirTypeStayWithinThem) {
    const std::string least = Str(INT64_MIN), most = Str(INT64_MAX);
    Fight({Str("H1 2401 E0 ", least, " E0 -5"), Str("H0 1201 E1 ", most, " H0 a", most, " H0 a", most)});
    After(6000);
    const auto role = [](const char* name) { return BattleRoleInfoMgr::Instance().GetRoleByFightID(name); };
    EXPECT_TRUE(role("E0")->IsDead);
    EXPECT_EQ(role("E1")->Hp, 1000);
}

TEST_F(BattleChainTest, WhatIsMissingCostsOnlyItself) {
    const FightScript script{
        {104, 203}, {9001, 9003}, {"H0 99999 E0 -10", "X7 1201 E0 -20", "H0 1201 X9 -30 E0 -40 E0 b99"}};
    proto::GCMissionBattleReportBuf message = script.Fight();
    auto& action =
        *message.mutable_battlereportrecordinfo()->mutable_roundreportrecordinfos(0)->mutable_actionreportrecordinfos(
            0);
    (*action.mutable_recordcontentinfoexecuteactionreports(0)->add_reportiteminfos()->mutable_value())[0] = "many";
    Take(message);
    Lines numbers;
    for (const std::string& line : After(5000))
        if (line.find('-') != line.npos || line.find("over") != line.npos) numbers.push_back(line);
    EXPECT_EQ(numbers, (Lines{"0 E0 -10", "800 E0 -40", "1330 over"}));
}

TEST_F(BattleChainTest, AStageThatFailsLeadsToTheNext) {
    notes.isBroken = true;
    Fight({"H1 2401 E0 -10", "H0 1201 E0 -40"});
    const Lines lines = After(4000);
    EXPECT_TRUE(std::ranges::count(lines, "2630 E0 -40")) << "when all that was to come is over, at 1830";
    EXPECT_EQ(lines.back(), "3160 over");
}

TEST_F(BattleChainTest, AnotherReportTakesThePlaceOfTheFirst) {
    Fight({"H1 2201 E0 -180", "H1 2201 E0 -180"});
    After(100);
    const FightScript script{{}, {}, {"H0 1201 E1 -7"}};
    proto::GCMissionBattleReportBuf second = script.Fight();
    Take(second);
    const Lines lines = After(5000);
    EXPECT_FALSE(std::ranges::count(lines, "590 E0 -180"));
    EXPECT_EQ(lines.back(), "1430 over");
}
}
