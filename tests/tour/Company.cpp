#include "client/app/ApplicationManager.h"
#include "client/app/SdkJson.h"
#include "engine/device/Desktop.h"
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

TOUR(AQuestionnaireIsFilledInForItsReward) {
    i.Enter();
    std::string page;
    Desktop::ReplaceBrowser([&](const std::string& address) { page = address; });
    i.Press("Main01Window/question_btn_35");
    i.Wait(0.5f);
    i.Shoot("questionnaire");
    i.Press("QuestionnaireWindow/open_btn");
    i.CantSee("QuestionnaireWindow");
    Desktop::ReplaceBrowser({});
    EXPECT_NE(page.find("questionnaire"), std::string::npos);
    i.Press("Main01Window/question_btn_35");
    i.See("QuestionnaireWindow/open_txt", "领取奖励");
    i.Press("QuestionnaireWindow/open_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("QuestionnaireWindow/close_btn");
    i.CantSee("Main01Window/question_btn_35");
}

TOUR(NoticesAreReadBeforeTheGameBegins) {
    i.See("MainLoginWindow/start_btn");
    ApplicationManager::NoticeList() = {
        {.id = 1,
         .title = "[CN]灯节[CN][TW]燈節[TW]",
         .content = "[TW]今晚開幕。\\n更多請看<a href=https://example.com/news>告示</a>[TW]",
         .bannerImages = {i.network.world.webAddress + "/banner.png"}},
        {.id = 2, .title = "維護", .content = "浪太大，明天再開。"}};
    i.Open("AnnouncementWindow");
    i.See("AnnouncementWindow/annouce_txt");
    i.See("AnnouncementWindow/banner_1_img");
    i.Wait(0.5f);
    i.Shoot("notices");
    i.Press("AnnouncementWindow/Notice_nilc[1]/click_btn");
    i.See("AnnouncementWindow/annouce_txt", "浪太大，明天再開。");
    i.Press("AnnouncementWindow/close_btn");
    i.CantSee("AnnouncementWindow");
}
