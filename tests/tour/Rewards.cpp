#include "game/rewards/GetCardWindow.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/goods/Gift.h"
#include "tests/tour/Tour.h"

TOUR(WhatWasGainedCanBeLookedAt) {
    i.Enter();
    GetItemWindow::OpenWindow(practice::Show({.currency = {{2, 2000}, {3, 50}}, .item = {{1003, 3}, {1004, 1}}}));
    i.See("GetItemWindow/item_name_txt", "前人手札");
    i.Wait(1);
    i.Shoot("gained");
    i.Press("GetItemWindow/item_click_btn");
    i.See("ItemDetailWindow/item_num_txt", "3");
    i.Shoot("item_detail");
    i.Press("ItemDetailWindow/return_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("GetItemWindow");

    practice::Gift many{.currency = {{2, 2000}, {3, 50}, {5, 10}}, .hero = {104, 602}};
    for (int item = 1001; item <= 1014; ++item) many.item[item] = item;
    GetItemWindow::OpenWindow(practice::Show(many));
    i.Wait(3);
    i.Shoot("gained_many");
    i.Drag("GetItemWindow/reward_scrv", {-1, 0});
    i.Press("GetItemWindow/shut_down_btn");

    GetCardWindow::OpenWindow(104);
    i.See("GetCardWindow/card_name_txt", "螢");
    i.Wait(1);
    i.Shoot("new_hero");
    i.Press("GetCardWindow/close_btn");
}

TOUR(ANewLevelIsCelebratedOnce) {
    i.Enter();
    i.network.server.Send(practice::Happen(i.Me(), [&](practice::Replies& replies) {
        practice::Give(i.Me(), {.experience = {{1, 200}}}, replies);
    }));
    i.See("PlayerLvUpWindow/level_now_txt");
    i.Wait(1);
    i.Shoot("level_up");
    i.Press("PlayerLvUpWindow/black_rawimg");
    i.CantSee("PlayerLvUpWindow");
}
