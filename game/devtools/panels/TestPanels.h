#pragma once
#include "engine/object/Scenode.h"
#include "engine/panels/Panels.h"
#include <vector>

/// Panels with something behind them that works in every frame: a component, made when its panel first opens. One joins
/// where it is defined:
///
///     const bool s_joined = TestPanels::Add<PingGUI>("Ping", 0.7f);
class TestPanels {
public:
    /// `Test::Draw` says with Dear ImGui what stands in the panel. `height` is a part of the screen's.
    template<class Test> static bool Add(const std::string& title, float height) {
        const auto draw = [title] {
            struct Made {
                Ref<Test> test;
            };
            Ref<Test>& test = Service<Made>().test;
            if (!test) test = Scenode::Create(title).Add<Test>();
            test->Draw();
        };
        All().push_back({title, draw, height});
        return true;
    }
    /// Puts them among the developers' panels, which no release shows.
    static void Init() {
        for (const auto& [title, draw, height] : All()) Panels::Add(title, draw, {0.4f, 0.05f, 0.59f, height});
    }

private:
    struct Panel {
        std::string title;
        std::function<void()> draw;
        float height;
    };
    static std::vector<Panel>& All() {
        static std::vector<Panel> panels;
        return panels;
    }
};
