#pragma once
#include "client/ui/lists/UIList.h"

struct UILevel_cell_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "level_cell_nilc";
    Ref<Scenode> complete_nilc, chosed_nilc, lock_nilc, RedDot;
    Ref<Scenode> complete_icon_war_img, complete_icon_plot_img, chosed_icon_war_img, chosed_icon_plot_img;
    Ref<Scenode> lock_icon_war_img, lock_icon_plot_img;
    Ref<Text> chosed_title_txt, name_txt, war_complete_txt;
    Ref<Button> click_btn;
};
DESCRIBE(UILevel_cell_nilc, complete_nilc, chosed_nilc, lock_nilc, war_complete_txt, RedDot, complete_icon_war_img,
         complete_icon_plot_img, chosed_icon_war_img, chosed_icon_plot_img, lock_icon_war_img, lock_icon_plot_img,
         chosed_title_txt, name_txt, click_btn)

/// A list of missions that bends away from its middle while it scrolls.
class CheckpointList : public UIList<UILevel_cell_nilc> {
public:
    void InitComponent(Ref<ScrollView> scrollView);
    /// Brings a mission into view.
    void ControlPosition(int index);

private:
    void RefreshEnd();
    void ControlChildrenPosition();
};
