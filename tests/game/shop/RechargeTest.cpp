#include "engine/ui/Button.h"
#include "game/shop/RechargeWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

TEST_F(ClientTest, WhoseRechargeWasRefusedPaysAgainWithoutAQuestion) {
    const ContentAssets assets;
    GameServer server;
    GCFuncListBuf functions;
    functions.add_funcinfolist()->set_functype(403);
    Say(functions);
    GCRechargeInfoBuf month;
    month.set_age(30);
    Say(month);
    RechargeWindow::OpenWindow();
    const auto payments = [&] {
        Engine::Step(0.01f);
        UIManager::GetUI("RechargeWindow")->Node().FindDeep("shop_item_btn")->Get<Button>()->Click();
        return server.Heard<CGRechargeBuf>().size();
    };
    for (const int text : {IOS_CHARGE_FAIL_LANG_TYPE, LOCAL_CHARGE_BALANCE_ERR_LANG_TYPE}) {
        EXPECT_EQ(payments(), 1u);
        Refuse(text);
    }
    EXPECT_EQ(payments(), 1u);
    Refuse(POWER_IS_MAX_LANG_TYPE); // may be about something else
    EXPECT_EQ(payments(), 0u);
    EXPECT_TRUE(UIManager::GetUI("UIPromptPopWindow"));
}
