#pragma once
#include "engine/object/Component.h"
#include "engine/object/Scenode.h"
#include "engine/panels/Panels.h"
#include <vector>

/// Panels with something behind them that works in every frame: a component, made when its panel first opens. One joins
/// where it is defined:
///
///     const bool s_joined = TestPanels::Add<PingGUI>("Ping");
class TestPanels {
public:
    /// `Test::Draw` says with Dear ImGui what stands in the panel.
    template<class Test> static bool Add(const std::string& title) {
        All().emplace_back(title, [title] {
            struct Made {
                Ref<Test> test;
            };
            Ref<Test>& test = Service<Made>().test;
            if (!test) test = Scenode::Create(title).Add<Test>();
            test->Draw();
        });
        return true;
    }
    /// Puts them among the developers' panels, which no release shows.
    static void Init() {
        for (const auto& [title, draw] : All()) Panels::Add(title, draw, {0.4f, 0.05f, 0.59f, 0.7f});
    }

private:
    static std::vector<std::pair<std::string, std::function<void()>>>& All() {
        static std::vector<std::pair<std::string, std::function<void()>>> panels;
        return panels;
    }
};
