#pragma once
#include "client/ui/UIBaseScenode.h"
#include "client/ui/UIWindowBase.h"
#include <set>

/// What code expects of templates: each screen and each cell adds itself, and a test checks the templates against it.
class ExpectedControls {
public:
    /// `View` says which controls a screen of that name uses.
    template<class View> static bool AddScreen(std::string_view name) {
        return Add(name, [](Scenode& root) {
            const Ref<UIWindowBase> window = root.Get<UIWindowBase>();
            if (!window) return std::string("a window");
            window->FindParts();
            ControlFinder finder;
            typename View::BGClass bg;
            typename View::RootClass content;
            finder.Fill(bg, window->m_bgMask);
            finder.Fill(content, window->m_uiRoot);
            return finder.Missing();
        });
    }
    template<class Cell> static bool AddCell(std::string_view name) {
        return Add(name, [](Scenode& root) {
            ControlFinder finder;
            Cell cell;
            finder.Fill(cell, Ref(root));
            return finder.Missing();
        });
    }

    /// The templates that there must be.
    static std::set<std::string> Names();
    /// What a copy of the template lacks; empty when it has all, or when nobody expects anything of it.
    static std::string MissingIn(Scenode& copy);

private:
    using Check = std::string (*)(Scenode& root);
    static bool Add(std::string_view name, Check check);
};
