#pragma once
#include "client/ui/lists/UIList.h"
#include "engine/ui/Toggle.h"
#include "game/rewards/RewardRow.h"

/// A mission in the curved list: a plate, and below it a band that slides out while the mission is in the middle.
struct UILevel_item : UIBaseNilc {
    static constexpr std::string_view NamePath = "level_item";
    Ref<Toggle> plate_tgl; // on while the mission is in the middle
    Ref<Scenode> plot_bg_img, battle_bg_img, prompt_obj_01, prompt_obj_img;
    Ref<Text> prompt_txt, lock_txt, prompt_reward_obj_txt;
    Ref<Image> beneath_bg;
    Ref<ScrollView> reward_scroll_view;
};
DESCRIBE(UILevel_item, plate_tgl, plot_bg_img, battle_bg_img, prompt_obj_01, prompt_obj_img, prompt_txt, lock_txt,
         prompt_reward_obj_txt, beneath_bg, reward_scroll_view)

struct UILevel_item_chile : UILevel_item {
    RewardRow layers;
    void OnInit() override;
};

/// Stacks cells around one of them, which comes to the middle of a view so high. Each step away from it lies so much
/// further right.
void StackAround(int index, const std::vector<UIRect*>& cells, float viewHeight, float step);

/// A list that bends away from its middle. What lies there is the present entry, and covers its neighbours; when a drag
/// ends, the list jumps to it.
class ScrollViewOrvessaEffect : public UIList<UILevel_item_chile> {
public:
    /// Another entry has come to the middle. The cells are filled anew behind it.
    std::function<void(int index)> indexNowChang;

    /// The heights of a cell's plate and of its band, the room that is added to the plate for what counts as the
    /// middle, and how far cells move right for each such room.
    void InitUI(Ref<ScrollView> scrollView, int plate, int band, int room, int interval);
    int IndexNow() const { return m_indexNow; }
    /// Without telling. `ChangeSizePO` goes there.
    void SetIndexNow(int index) { m_indexNow = index; }
    void ChangeSizePO(int index);

private:
    void Change();
    bool DragEvent();
    void IndexNowChang(int index);
    void ChangeLevel(int index);
    void ChangeChildTopY(int index);
    float AboveMiddle(int index);

    float m_top = 0, m_beneath = 0, m_middle = 0, m_interval = 0;
    int m_indexNow = 0, m_indexBefore = 0; // before the drag
};
