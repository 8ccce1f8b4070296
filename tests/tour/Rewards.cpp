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

    GetItemWindow::OpenWindow(practice::Show({.item = {{1003, 1}}}));
    i.See("GetItemWindow/item_num_txt", "1");
    i.Wait(1);
    i.Shoot("gained_one");
    i.Press("GetItemWindow/shut_down_btn");

    practice::Gift many{.currency = {{2, 2000}, {3, 50}, {4, 30}, {5, 10}}, .hero = {104, 602}}; // twenty in all
    for (int item = 1001; item <= 1014; ++item) many.item[item] = item;
    GetItemWindow::OpenWindow(practice::Show(many));
    i.Wait(3);
    i.Shoot("gained_many");
    for (int drag = 0; drag < 3; ++drag) i.Drag("GetItemWindow/reward_scrv", {-1, 0});
    i.Press("GetItemWindow/RewardItem_nilc[17]/item_click_btn"); // the last one
    i.Press("ItemDetailWindow/return_btn");
    i.Press("GetItemWindow/shut_down_btn");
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
