#include "engine/object/Routines.h"
#include "tests/engine/EngineTest.h"
#include <random>

// Hooks and routines that change the scene at random, at every moment that there is: whatever they do, each component
// gets its own hooks in their order, and nothing of it is called after its end.

namespace {
class Wild : public Component {
public:
    static inline std::mt19937 s_random;
    static inline std::vector<Ref<Scenode>> s_nodes;
    static inline bool s_isTame = false;
    static inline int s_count = 0;

    Wild() { ++s_count; }
    ~Wild() override {
        --s_count;
        EXPECT_TRUE(m_phase == Fresh || m_phase == Ended) << m_phase;
    }

private:
    enum Phase { Fresh, Asleep, Awake, Ended };
    SETTINGS(Wild, m_other)

    void OnCreate() override { Pass(Fresh, Asleep); }
    void OnEnable() override { Pass(Asleep, Awake); }
    void OnStart() override {
        EXPECT_FALSE(std::exchange(m_started, true));
        Pass(Awake, Awake);
    }
    void OnFrame() override {
        EXPECT_TRUE(m_started && Node().IsActive());
        Pass(Awake, Awake);
    }
    void OnEndOfFrame() override { Pass(Awake, Awake); }
    void OnDisable() override { Pass(Awake, Asleep); }
    void OnDestroy() override { Pass(Asleep, Ended); }
    void Pass(Phase from, Phase to) {
        EXPECT_EQ(m_phase, from);
        m_phase = to;
        Act();
    }
    Routine Work(int steps) {
        for (int i = 0; i < steps; ++i) {
            co_await NextFrame();
            EXPECT_TRUE(Node().IsActive() && m_phase != Ended);
            Act();
            if (Roll(4) == 0) co_await EndOfFrame();
            if (Roll(4) == 0) co_await Work(Roll(3));
        }
    }

    static int Roll(int sides) { return static_cast<int>(s_random() % sides); }
    static Ref<Scenode> Any() { return s_nodes.empty() ? nullptr : s_nodes[Roll(static_cast<int>(s_nodes.size()))]; }

    void Act() {
        static int depth = 0;
        const Ref<Scenode> one = Any(), other = Any();
        if (s_isTame || depth > 4 || !one) return;
        struct Deeper {
            Deeper() { ++depth; }
            ~Deeper() { --depth; }
        } const deeper;
        const Ref<Wild> part = one->Get<Wild>();
        switch (Roll(s_count < 300 ? 16 : 11)) { // makes nothing more when there is much already
        case 0: return one->Destroy();
        case 1: return one->SetActive(Roll(2));
        case 2: return Node().SetActive(Roll(2));
        case 3:
            if (other && one != other && !other->IsBelow(*one)) one->SetParent(other);
            return;
        case 4: return one->SetSiblingIndex(Roll(3));
        case 5: return one->DestroyAfter(0.03f);
        case 6:
            if (part) part->SetEnabled(Roll(2));
            return;
        case 7:
            if (part) part->Destroy();
            return;
        case 8:
        case 9:
            if (part && one->IsActive()) part->StartRoutine(part->Work(Roll(5)));
            return;
        case 10: throw std::runtime_error("on purpose");
        case 11: s_nodes.push_back(one->Clone(other)); return;
        case 12:
        case 13:
            s_nodes.push_back(Scenode::Create("node", one));
            s_nodes.back()->Add<Wild>().m_other = other;
            return;
        default:
            std::unique_ptr<Scenode> tree = Scenode::Build("tree");
            tree->Add<Wild>();
            s_nodes.push_back(Scenode::Create("part", *tree));
            s_nodes.back()->Add<Wild>();
            s_nodes.push_back(Scenode::Adopt(std::move(tree), one));
        }
    }

    Phase m_phase = Fresh;
    bool m_started = false;
    Ref<Scenode> m_other;
};

using WildHooksTest = EngineTest;
}

TEST_F(WildHooksTest, EachComponentGetsItsOwnInTheirOrder) {
    const Quiet quiet;
    for (int seed = 0; seed < 10 && !HasFailure(); ++seed) {
        Wild::s_random.seed(seed);
        for (int frame = 0; frame < 40; ++frame) {
            while (Wild::s_nodes.size() < 30) {
                Wild::s_nodes.push_back(Scenode::Create("node"));
                Wild::s_nodes.back()->Add<Wild>();
            }
            Engine::Step(0.016f);
            std::erase_if(Wild::s_nodes, [](const Ref<Scenode>& node) { return !node; });
            if (Wild::s_nodes.size() > 200) Wild::s_nodes.erase(Wild::s_nodes.begin(), Wild::s_nodes.end() - 100);
        }
        Wild::s_nodes.clear();
        Wild::s_isTame = true;
        Engine::Reset();
        Wild::s_isTame = false;
        EXPECT_EQ(Routines::Count(), 0u) << "seed " << seed;
    }
}
