#include "game/battle/BattleChain.h"
#include "engine/render/SortingGroup.h"
#include "game/battle/BattleRoleInfoMgr.h"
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
    bool isFilming = false;

    void Play(RoleBase& role, const std::string& clip) override { Note(role, clip); }
    void Run(RoleBase& role, const std::string&, Ref<RoleBase> target, float beside, float) override {
        Note(role, Str("runs ", beside, " beside ", target->fightID));
    }
    void GoHome(RoleBase& role) override { Note(role, "goes home"); }
    void Fall(RoleBase& role) override { Note(role, "falls"); }
    void Pause(RoleBase&, bool) override {}
    void Show(RoleBase& role, bool isShown) override { Note(role, isShown ? "seen" : "hidden"); }
    void ShowHud(RoleBase&, bool) override {}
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

private:
    void Note(const RoleBase& role, const std::string& what) {
        lines.push_back(Str(now, " ", role.fightID, " ", what));
    }
};

class BattleChainTest : public ClientTest {
protected:
    BattleChainTest() { SortingGroup::SetLayers({"Default", "RoleLayer"}); }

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
    EXPECT_EQ(fallen, (Lines{"1230 E0 hurt", "1380 E0 hurt", "1530 E0 falls", "2100 over"}));
}
}
