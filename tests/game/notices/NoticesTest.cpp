#include "game/notices/AnnouncementController.h"
#include "game/notices/AnnouncementWindow.h"
#include "tests/game/accounts/PhoneTest.h"

namespace {
class NoticesTest : public PhoneTest {};
}

TEST_F(NoticesTest, EachLanguageStandsBetweenItsMarks) {
    const auto shown = &AnnouncementWindow::InPresentLanguage;
    EXPECT_EQ(shown("[CN]灯[CN][TW]燈[TW]"), "燈");
    EXPECT_EQ(shown("[TW][TW]"), "");
    for (const char* broken : {"燈", "[TW]燈", ""})
        EXPECT_EQ(shown(broken), Str("字符串 :---->", broken, "<---- 中不存在 [TW], 无法截取目标字符串"));
}

TEST_F(NoticesTest, TheAccountServerAnnouncesAndHearsThatItWasSeen) {
    Start("Android", "");
    AnnouncementController::Init();
    AnnouncementController::Init();
    AnnouncementController::OnAnnouncementMessage().Add(&AnnouncementController::AddCache);
    Say("AnnouncementContent2Client",
        R"({"id":"7","titleName":"燈節","rewardDatas":[{"rewardType":"Item","key":"1001","number":2}],"useTag":"x"})");
    Wait(0.1f);
    ASSERT_EQ(AnnouncementController::GetMessageCache().size(), 1u);
    const AnnouncementContent2Client heard = AnnouncementController::GetMessageCache().front();
    EXPECT_EQ(heard.titleName, "燈節");
    EXPECT_EQ(heard.rewardDatas.at(0).number, 2);
    AnnouncementController::ConfirmMessage(heard.id, heard.useTag);
    EXPECT_EQ(Heard("AnnouncementConfirm2Server"), 1);
}
