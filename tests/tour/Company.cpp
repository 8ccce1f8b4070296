#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(SomebodyAnswersInTheChat) {
    i.Enter();
    i.Press("Main01Window/chat_btn_20");
    i.Type("ChatWindow/chat_input", "帶燈了嗎");
    i.Press("ChatWindow/yes_btn");
    i.See("ChatWindow/my_chat_txt", "帶燈了嗎");
    i.See("ChatWindow/chat_txt");
    i.Wait(0.5f);
    i.Shoot("chat");
    i.Press("ChatWindow/yes_btn"); // nothing to say
    i.Press("ChatWindow/close_btn");
}

TOUR(AFriendIsAskedAcceptedAndRemoved) {
    i.Enter();
    i.Press("Main01Window/friends_btn_19");
    i.Press("FriendWindow/add_tgl");
    i.Type("FriendWindow/search_input", "茶");
    i.Press("FriendWindow/search_btn");
    i.Press("FriendWindow/add_btn");
    i.Wait(0.5f);
    i.Shoot("friends_add");
    i.Wait(30);
    i.Press("FriendWindow/list_tgl");
    i.Wait(0.5f);
    i.Shoot("friends");
    i.Press("FriendWindow/delButton");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.CantSee("FriendWindow/delButton");
}
