#pragma once
#include "client/ui/Screen.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/ScrollView.h"
#include "engine/video/VideoPlayer.h"
#include "game/story/StoryPlayer.h"
#include "game/story/StoryRoles.h"

class PlotCtrl;

struct UIOptions_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Options_nilc";
    Ref<Button> Options_btn;
    Ref<Text> Options_txt;
};
DESCRIBE(UIOptions_nilc, Options_btn, Options_txt)

struct UIPlotBG : UIBaseBG {
    Ref<Image> bg_image;
    Ref<Scenode> air_nilc;
};
DESCRIBE(UIPlotBG, bg_image, air_nilc)

struct UIPlotRoot : UIBaseRoot {
    Ref<Scenode> character_drawing, bg_kavro;
    Ref<Image> cg_img;
    Ref<VideoPlayer> mp4_anim;
    Ref<Scenode> title_UI;
    Ref<Text> title_text;
    Ref<Scenode> dialog_box;
    Ref<Text> text_display_text;
    Ref<Scenode> dialog_box_name_left_nilc, dialog_box_name_right_nilc, dialog_box_name_under_nilc;
    Ref<Text> role_name_lift_text, role_name_right_text, head_portrait_txt;
    Ref<Image> head_portrait_image, next_image;
    Ref<Button> dialog_box_btn, story_tiaoguo_btn, story_zhanting_btn, barrage_btn;
    Ref<Scenode> function_button, Options_nic;
    Ref<ScrollView> Options_right_scrv;
};
DESCRIBE(UIPlotRoot, character_drawing, bg_kavro, cg_img, mp4_anim, title_UI, title_text, dialog_box, text_display_text,
         dialog_box_name_left_nilc, dialog_box_name_right_nilc, dialog_box_name_under_nilc, role_name_lift_text,
         role_name_right_text, head_portrait_txt, head_portrait_image, next_image, dialog_box_btn, story_tiaoguo_btn,
         story_zhanting_btn, barrage_btn, function_button, Options_nic, Options_right_scrv)

/// What differs from one story screen to another.
struct StoryLook {
    std::array<float, 4> fontSizes{0, 42, 60, 72}; // by the size of a line; 0 keeps the one before
    float growth = 1.43f;                          // of a backdrop that moves: no gap opens on its way
    float autoplayPause = 1.5f;                    // after each line
    bool staysOpen = false;                        // when the story is over
    bool canBlink = false;                         // the figures
};

struct PlotModel : UIBaseModel {
    StoryLook look;
    Shown<bool> isAutoplay{this, false};
};

/// Draws a story, as `StoryPlayer` tells it to.
class PlotView : public UIBaseView<UIPlotBG, UIPlotRoot, PlotCtrl, PlotModel>, public StoryStage {
public:
    void Prepare(const StorySession& session) override;
    void ShowTitle(const std::string& title) override;
    void MoveBackdrop(int effect) override;
    bool PlayRoles(const StorySession& session, int pass) override { return m_roles->Play(session.roles, pass); }
    float ShowCG(const func_cgCSVData& cg) override;
    void HideCG() override;
    void PauseFilm(bool isPaused) override;
    float Speak(const func_dialog_boxCSVData* box) override;
    void Write(const std::string& line, size_t written) override;
    void ShowChoices(const std::vector<std::string>& choices) override;
    void End() override;
    float Fade(int part) override;
    void Leave() override;
    void Blink() { m_roles->Blink(); }

private:
    void OnUIInitCompleted() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override;
    void ShowName(const func_dialog_boxCSVData& box);
    void ShowParticles(int effect);
    // Each answers with the seconds that it needs.
    float ShowFigure(int id);
    float ShowFilm(int id);
    float ShowPicture(int id);

    std::optional<StoryRoles> m_roles;
    UIList<UIOptions_nilc> m_choices;
    Ref<Scenode> m_figure; // a moving figure over everything
};
