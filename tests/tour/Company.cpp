#include "client/ui/components/HyperlinkText.h"
#include "engine/device/Desktop.h"
#include "engine/input/Keys.h"
#include "engine/scene/Camera.h"
#include "engine/text/Text.h"
#include "message/proto/friend_message_desc.pb.h"
#include "practice/Player.h"
#include "tests/client/GameServer.h"
#include "tests/tour/OnAPhone.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(SomebodyAnswersInTheChat) {
    i.Enter();
    i.Press("Main01Window/chat_btn_20");
    i.See("ChatWindow/ChatCell[4]/chat_txt"); // some of the islanders were talking
    i.Type("ChatWindow/chat_input", "帶燈了嗎");
    Keys::Push({KeyInput::Down, "Return"});
    i.See("ChatWindow/my_chat_txt", "帶燈了嗎");
    i.See("ChatWindow/ChatCell[6]/chat_txt");
    i.Type("ChatWindow/chat_input", "我有一盞燈,照得到海的那一頭,也照得到你忘了關的那扇窗");
    i.Press("ChatWindow/yes_btn");
    i.Wait(0.5f);
    i.Shoot("chat");
    i.Press("ChatWindow/yes_btn"); // nothing to say
    i.See("UIPromptCenterWindow");
    i.Press("ChatWindow/close_btn");
}

TOUR(AFriendIsAskedAcceptedAndRemoved) {
    i.network.server.habits.isBrief = true; // its answers don't say who it was
    i.Enter();
    i.Press("Main01Window/friends_btn_19");
    i.See("FriendWindow/none_friend_txt");
    i.Shoot("friends_none");
    i.Press("FriendWindow/add_tgl");
    i.Type("FriendWindow/search_input", "鷺");
    i.Press("FriendWindow/search_btn");
    i.Press("FriendWindow/add_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "您已送出申請");
    i.See("FriendWindow/add_finish_img");
    i.Press("FriendWindow/close_btn");
    i.CantSee("Main01Window/friends_btn_19/RedDot");
    i.Wait(30); // somebody else knocks
    i.See("Main01Window/friends_btn_19/RedDot");
    i.Shoot("friend_waits");
    i.Press("Main01Window/friends_btn_19");
    i.Press("FriendWindow/add_tgl");
    i.See("FriendWindow/agree_btn");
    i.Wait(0.5f);
    i.Shoot("friends_add");
    i.Press("FriendWindow/agree_btn");
    i.See("FriendWindow/none_application_txt");
    i.Press("FriendWindow/list_tgl");
    i.See("FriendWindow/Friend_nilc[1]");
    i.Wait(0.5f);
    i.Shoot("friends");
    i.CantSee("FriendWindow/add_dot_nilc");
    i.Press("FriendWindow/Friend_nilc[0]/delButton");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.CantSee("FriendWindow/Friend_nilc[1]");

    i.Press("FriendWindow/add_tgl");
    proto::CGAddFriendBuf ask;
    ask.set_friendroleuuid(i.Me().uuid);
    i.network.server.Send(practice::Ask(i.network.world.Enter("guest 2"), ask));
    i.Press("FriendWindow/agree_in_one_btn");
    i.Press("FriendWindow/list_tgl");
    i.See("FriendWindow/Friend_nilc[1]");

    proto::GCFriendListBuf full;
    full.add_friendlist();
    full.set_maxfriendnum(1);
    Say(full);
    i.Press("FriendWindow/add_tgl");
    i.Type("FriendWindow/search_input", "鷺");
    i.Press("FriendWindow/search_btn");
    i.Press("FriendWindow/add_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "您的好友已滿，不能再申請了");
}

TOUR(AQuestionnaireIsFilledInForItsReward) {
    i.Enter();
    std::string page;
    Desktop::ReplaceBrowser([&](const std::string& address) { page = address; });
    i.Press("Main01Window/question_btn_35");
    i.See("QuestionnaireWindow/open_txt", "前往填寫");
    i.Wait(0.5f);
    i.Shoot("questionnaire");
    i.Press("QuestionnaireWindow/open_btn");
    i.CantSee("QuestionnaireWindow");
    Desktop::ReplaceBrowser({});
    EXPECT_NE(page.find("questionnaire"), std::string::npos);
    i.Press("Main01Window/question_btn_35");
    i.See("QuestionnaireWindow/open_txt", "領取獎勵");
    i.Press("QuestionnaireWindow/open_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("QuestionnaireWindow/reward_item[0]/got_nilc");
    i.Shoot("questionnaire_done");
    i.CantPress("QuestionnaireWindow/open_btn", "");
    i.Press("QuestionnaireWindow/close_btn");
    i.CantSee("Main01Window/question_btn_35");
}

TOUR(NoticesAreReadBeforeTheGameBegins) {
    const OnAPhone phone; // the news comes with its token
    i.Restart();
    i.See("AnnouncementWindow/annouce_txt");
    i.See("AnnouncementWindow/banner_1_img");
    i.Wait(0.5f);
    i.Shoot("notices");
    i.Press("AnnouncementWindow/Notice_nilc[2]/click_btn");
    i.See("AnnouncementWindow/banner_1_img");
    i.Shoot("notices_link");
    std::string page;
    Desktop::ReplaceBrowser([&](const std::string& address) { page = address; });
    const Ref<Scenode> text = FindControl("AnnouncementWindow/annouce_txt").node;
    const Vec2 link = text->Get<HyperlinkText>()->Links().at(0).boxes.at(0).Center();
    const Vec2 screen = Camera::ScreenSize();
    const float pixelsPerUnit = std::min(screen.x / 1920, screen.y / 1080);
    i.Touch(PlaceOf(*text) + (link - text->Get<Text>()->Area().Center()) * pixelsPerUnit);
    Desktop::ReplaceBrowser({});
    EXPECT_NE(page.find("privacy"), std::string::npos);
    i.Press("AnnouncementWindow/close_btn");
    i.CantSee("AnnouncementWindow");
}
