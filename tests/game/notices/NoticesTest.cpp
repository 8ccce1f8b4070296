#include "game/notices/AnnouncementWindow.h"
#include "tests/client/ui/WindowTest.h"

namespace {
using NoticesTest = WindowTest;
}

TEST_F(NoticesTest, EachLanguageStandsBetweenItsMarks) {
    const auto shown = &AnnouncementWindow::InPresentLanguage;
    EXPECT_EQ(shown("[CN]灯[CN][TW]燈[TW]"), "燈");
    EXPECT_EQ(shown("[TW][TW]"), "");
    for (const char* broken : {"燈", "[TW]燈", ""})
        EXPECT_EQ(shown(broken), Str("字符串 :---->", broken, "<---- 中不存在 [TW], 无法截取目标字符串"));
}
