#include "client/values/MathPlus.h"
#include "engine/assets/Assets.h"
#include "engine/device/Files.h"
#include "engine/object/Engine.h"
#include "engine/render/Display.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "practice/Commands.h"
#include "tests/tour/Tour.h"

// The README's pictures. `./tour --readme` takes them again and copies them to docs/.

TOUR(TheReadmeShowsTheGame) {
    const auto shoot = [&](const std::string& name) {
        i.Wait(1);
        Files::Write(Str("build/tour/readme/", name, ".jpg"), Display::Shoot().ToJpg());
    };
    FloatPlus::Ram().seed(); // so that each time the same pictures come out
    i.Enter(practice::Settle);
    shoot("main_screen");

    i.Press("main02Window/DrawEntry_btn_14");
    i.Press("DrawCardWindow/draw_ten_btn");
    i.Press("ShowCardWindow/skip_btn");
    i.Wait(2);
    shoot("recruit");
    i.Press("ShowCardWindow/confirm_btn");
    i.Press("DrawCardWindow/back_btn");

    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_2_btn/click_btn");
    i.See("GameLevel2Window");
    shoot("chapter");

    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow/title_text");
    i.Wait(7);
    for (int line = 1; line <= 7; ++line) {
        i.Press("PlotWindow/dialog_box_btn");
        i.Wait(5);
    }
    shoot("story");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Press("GetItemWindow/shut_down_btn");

    i.Press("GameLevel2Window/play_btn");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.Wait(11); // a good blow
    shoot("battle");

    Engine::Reset();
    Assets::Load<Template>("WorldGallery")->Create(Canvas::Create("UI").Node());
    shoot("world");
}
