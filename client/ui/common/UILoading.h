#pragma once
#include "client/ui/UIBaseScenode.h"

// The controls of the loading screen: a picture, a clock that turns, how far the loading is, and something to know.

struct UILoadingBG : UIBaseBG {
    Ref<RawImage> loading_bg_rawimg;
};
DESCRIBE(UILoadingBG, loading_bg_rawimg)

struct UILoadingRoot : UIBaseRoot {
    Ref<Image> star_img;                   // the picture
    Ref<Image> pointer1_img, pointer2_img; // the hands of the clock
    Ref<Image> decoration1_img;            // fills as the loading goes on
    Ref<Text> loading_txt, infor_txt;
};
DESCRIBE(UILoadingRoot, star_img, pointer1_img, pointer2_img, decoration1_img, loading_txt, infor_txt)
