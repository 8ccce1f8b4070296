#include "spare/accounts/AnnouncementController.h"
#include "tests/game/accounts/PhoneTest.h"

namespace {
using AnnouncementTest = PhoneTest;
}

TEST_F(AnnouncementTest, TheAccountServerAnnouncesAndHearsThatItWasSeen) {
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
