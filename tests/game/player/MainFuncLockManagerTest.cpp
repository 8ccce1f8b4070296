#include "game/player/MainFuncLockManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/func_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class MainFuncLockManagerTest : public ClientTest {
protected:
    template<class Message> static void Open(std::initializer_list<int> functions) {
        Message message;
        for (const int type : functions) message.add_funcinfolist()->set_functype(type);
        Say(message);
    }
    static bool IsOpen(int window) {
        return MainFuncLockManager::ChenckButtonState(MainFuncLockManager::GetButtonId(window).value());
    }

    const ContentAssets m_assets;
};
constexpr int Map = 2, Shop = 7, Tower = 13, Mail = 15, Friends = 19;

TEST_F(MainFuncLockManagerTest, ButtonsOpenWithTheirFunctions) {
    int updates = 0;
    EventFactoryClass::AddListener(OP_MAINBTN_UPDATE, [&] { ++updates; });
    EXPECT_FALSE(IsOpen(Friends)); // nothing has come yet

    Open<GCFuncListBuf>({200, 303});
    EXPECT_TRUE(IsOpen(Map) && IsOpen(Mail) && IsOpen(Friends));
    EXPECT_FALSE(IsOpen(Shop));
    EXPECT_EQ(updates, 0);

    Open<GCFuncUpdateBuf>({304});
    EXPECT_TRUE(IsOpen(Shop) && IsOpen(Mail));
    EXPECT_EQ(updates, 1);

    Open<GCFuncListBuf>({200});
    EXPECT_FALSE(IsOpen(Mail));
    EXPECT_TRUE(MainFuncLockManager::CheckIsOpenEmail()); // what was open once stays known
}

TEST_F(MainFuncLockManagerTest, FunctionsOfANewerServerCostOnlyThemselves) {
    const Quiet log;
    Open<GCFuncListBuf>({202, 9999, 304});
    EXPECT_TRUE(IsOpen(Tower) && IsOpen(Shop));
    EXPECT_EQ(log.Lines().size(), 1u);
}

TEST_F(MainFuncLockManagerTest, EveryLockedButtonSaysWhatItWaitsFor) {
    for (int window = 1; window < 100; ++window) {
        const int button = MainFuncLockManager::GetButtonId(window).value_or(0);
        EXPECT_EQ(MainFuncLockManager::GetLockNoticeString(button).empty(), button == 0) << window;
    }
}
}
