#include "client/ui/components/ArtFontHelper.h"
#include "engine/text/Text.h"
#include "tests/client/assets/References.h"
#include "tests/client/ui/WindowTest.h"

namespace {
using BattleNumbersTest = WindowTest;
}

TEST_F(BattleNumbersTest, AppearNearTheFighterAndGo) {
    const struct {
        ArtFontType type;
        std::string name, text;
        Vec2 least, most;
    } cases[] = {{ArtFontType::OP_FONT_DAMAGE, "DamageObj", "Damage/Damage", {-0.4f, -0.3f}, {0.3f, 0.2f}},
                 {ArtFontType::OP_FONT_CRIT, "CritObj", "Crit/Damage", {-0.5f, 3.35f}, {0.4f, 4.05f}},
                 {ArtFontType::OP_FONT_HEAL, "HealObj", "BuffAdd/Text", {-0.5f, 3.35f}, {0.4f, 4.05f}},
                 {ArtFontType::OP_FONT_MISS, "MissObj", "", {-0.5f, -0.4f}, {0.4f, 0.3f}}};
    Scenode& fighter = Scenode::Create("fighter");
    for (const auto& c : cases) {
        for (int i = 0; i < 20; ++i) ArtFontHelper::InistantiageArtObj(fighter, c.type, "-12");
        ASSERT_EQ(fighter.ChildCount(), 20);
        for (const auto& number : fighter.Children()) {
            EXPECT_EQ(number->Name(), c.name);
            const Vec3 at = number->LocalPosition();
            constexpr float Nearly = 0.001f;
            EXPECT_TRUE(at.x > c.least.x - Nearly && at.x < c.most.x + Nearly) << c.name << at.x;
            EXPECT_TRUE(at.y > c.least.y - Nearly && at.y < c.most.y + Nearly) << c.name << at.y;
            if (!c.text.empty()) EXPECT_EQ(number->Get(c.text).Get<Text>()->GetText(), "-12");
        }
        for (int i = 0; i < 13; ++i) Engine::Step(0.1f);
        EXPECT_EQ(fighter.ChildCount(), 0) << c.name;
        EXPECT_EQ(References(c.name), 0);
    }
    ArtFontHelper::InistantiageArtObj(fighter, ArtFontType::OP_FONT_ATKUP, "1");
    EXPECT_EQ(fighter.ChildCount(), 0);
}

TEST_F(BattleNumbersTest, MayStandReadyAndShowAgain) {
    Scenode& fighter = Scenode::Create("fighter");
    Scenode& damage = Scenode::Create("Damage", fighter);
    damage.AddComponent(*ComponentClass::Find("HUDScript"));
    Text& text = Scenode::Create("Damage", damage).Add<Text>();
    for (const char* value : {"-1", "-2"}) {
        damage.SetActive(false);
        ArtFontHelper::ChooseFontShow(fighter, ArtFontType::OP_FONT_DAMAGE, value);
        EXPECT_EQ(text.GetText(), value);
        Engine::Step(1);
        EXPECT_TRUE(damage.IsActive());
        Engine::Step(1);
        Engine::Step(1);
        EXPECT_FALSE(damage.IsActive());
    }
    ArtFontHelper::ChooseFontShow(fighter, ArtFontType::OP_FONT_CRIT, "3"); // has no such child
    ArtFontHelper::ChooseFontShow(fighter, ArtFontType::OP_FONT_MISS, "3");
    EXPECT_EQ(text.GetText(), "-2");
}
