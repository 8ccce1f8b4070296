#include "client/assets/ScenodeManager.h"
#include "engine/scene/Template.h"
#include "tests/client/ClientTest.h"
#include "tests/client/assets/References.h"
#include "tests/engine/MemoryAssets.h"

namespace {
std::string s_heard;

struct Card : PoolObject {
    void OnFetch() override {
        s_heard += 'f';
        throw std::runtime_error("not today");
    }
    void OnRecycle() override { s_heard += 'r'; }
    void OnObjectDestroy() override { s_heard += 'd'; }
};
COMPONENT(Card)

class ScenodeManagerTest : public ClientTest {
protected:
    ScenodeManagerTest() {
        s_heard.clear();
        ResourceManager::Initialize(AssetsLoadType::Resources, true);
    }

    const MemoryAssets m_assets{{"cells/Card.yaml", "with: { Card: }"}};
    const Quiet m_quiet;
};
}

TEST_F(ScenodeManagerTest, ParksCopiesAndHandsThemOutAgain) {
    Scenode& window = Scenode::Create("window");
    window.SetPosition({10, 0, 0});
    const Ref<Scenode> first = ScenodeManager::CreateScenodeByPool("Card", window);
    const Ref<Scenode> second = ScenodeManager::CreateScenodeByPool("Card");
    EXPECT_EQ(References("Card"), 2);
    EXPECT_EQ(first->Parent(), Ref(window));
    EXPECT_EQ(first->Position(), (Vec3{10, 0, 0}));

    first->SetName("Card(Clone)");
    ScenodeManager::DestroyScenodeByPool(first);
    ScenodeManager::DestroyScenodeByPool(second, false);
    EXPECT_EQ(first->Name(), "Card");
    EXPECT_FALSE(first->IsActive());
    EXPECT_TRUE(second->IsActive());
    EXPECT_EQ(second->Position(), (Vec3{9000, 9000, 9000}));
    EXPECT_EQ(second->Parent()->Name(), "ObjectPool");

    const Ref<Scenode> fresh = ScenodeManager::CreateScenode("Card");
    EXPECT_EQ(References("Card"), 3) << "new, whatever is parked";
    EXPECT_EQ(ScenodeManager::CreateScenodeByPool("Card"), first);
    EXPECT_EQ(References("Card"), 3);
    EXPECT_EQ(s_heard, "ffrrff") << "and what a hook throws is only logged";

    ScenodeManager::DestroyScenodeByPool(second);
    EXPECT_NE(m_quiet.Lines().back().find("Repeat Destroy"), std::string::npos);
    second->Destroy();
    EXPECT_EQ(ScenodeManager::CreateScenodeByPool("Card"), nullptr) << "destroyed behind the pool's back";
    EXPECT_TRUE(ScenodeManager::CreateScenodeByPool("Card"));
    EXPECT_THROW(ScenodeManager::CreateScenodeByPool("Nobody"), std::runtime_error);
}

TEST_F(ScenodeManagerTest, OnlyCopiesMadeByNameHoldTheAsset) {
    const auto card = ResourceManager::Load<Template>("Card");
    const auto make = [&] {
        return std::array{ScenodeManager::CreateScenode("Card"), ScenodeManager::CreateScenode(*card),
                          ScenodeManager::CreateScenode(card->Tree())};
    };
    for (const Ref<Scenode>& copy : make()) ScenodeManager::DestroyScenode(copy);
    EXPECT_EQ(References("Card"), 1);
    for (const Ref<Scenode>& copy : make()) ScenodeManager::DestroyScenodeByPool(copy);
    EXPECT_EQ(References("Card"), 2) << "parked copies keep theirs";
    ScenodeManager::CleanPool();
    EXPECT_EQ(References("Card"), 1);
    EXPECT_FALSE(ScenodeManager::IsExist("Card"));

    make()[0]->Destroy();
    ScenodeManager::CleanPool();
    EXPECT_EQ(References("Card"), 1) << "destroyed with its parent";
    EXPECT_TRUE(ScenodeManager::IsExist("Card"));
}

TEST_F(ScenodeManagerTest, EmptyingOneNameGivesOneReferenceBack) {
    const auto parkTwo = [](auto&& what) {
        const std::array copies{ScenodeManager::CreateScenode(what), ScenodeManager::CreateScenode(what)};
        for (const Ref<Scenode>& copy : copies) ScenodeManager::DestroyScenodeByPool(copy);
    };
    const auto card = ResourceManager::Load<Template>("Card");
    parkTwo(*card);
    ScenodeManager::CleanPoolByName("Card");
    EXPECT_EQ(References("Card"), 1);
    parkTwo("Card");
    ScenodeManager::CleanPoolByName("Card");
    EXPECT_EQ(References("Card"), 2);
    ScenodeManager::CleanPoolByName("Nobody");
}

TEST_F(ScenodeManagerTest, ParksLaterWhatStillExists) {
    ApplicationManager::Start(ApplicationSettings{});
    const Ref<Scenode> stays = ScenodeManager::CreateScenode("Card"), goes = ScenodeManager::CreateScenode("Card");
    ScenodeManager::DestroyScenodeByPool(stays, 0.5f);
    ScenodeManager::DestroyScenodeByPool(goes, 0.5f);
    goes->Destroy();
    Engine::Step(0.3f);
    EXPECT_TRUE(stays->IsActive());
    Engine::Step(0.3f);
    EXPECT_FALSE(stays->IsActive());
}
