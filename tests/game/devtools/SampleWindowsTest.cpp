#include "client/states/ApplicationStatusManager.h"
#include "client/ui/lists/ReusingScrollRect.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
class SampleWindowsTest : public WindowTest {
protected:
    SampleWindowsTest()
        : WindowTest({{"tables/goods.txt", "key\tItemName\tCost\ntype\tString\tInt\nb\tSword\t120\na\tLamp\t7\n"}}) {
        UIManager::Init();
    }
};
}

TEST_F(SampleWindowsTest, TheShopListsItsTableAndSlidesOut) {
    const Ref<UIWindowBase> shop = UIManager::OpenUIWindow("ShopWindow");
    const ReusingScrollRect& items = shop->Get<ReusingScrollRect>("Items");
    EXPECT_EQ(items.GetItem(0)->Get<Text>("Text_Name").GetText(), "Sword");
    EXPECT_EQ(items.GetItem(0)->Get<Text>("Text_Cost").GetText(), "$ 120");
    EXPECT_EQ(items.GetItem(1)->Get<Text>("Text_Name").GetText(), "Lamp");
    Wait(1.1f);
    EXPECT_EQ(UIRect::Of(*shop->m_uiRoot)->AnchoredPosition(), Vec2());
    shop->Get<Button>("Button_Close").Click();
    Wait(0.7f);
    EXPECT_EQ(shop->windowStatus, WindowStatus::CloseAnim);
    Wait(0.4f);
    EXPECT_EQ(UIManager::GetHideUI("ShopWindow"), shop);
    UIManager::OpenUIWindow("ShopWindow");
    EXPECT_TRUE(items.GetItem(1)) << "also when it opens again";
}

TEST_F(SampleWindowsTest, TheFightHasItsScene) {
    UIManager::OpenUIWindow("UIWarWindow");
    Wait(0.1f);
    EXPECT_TRUE(Scenes::IsLoaded("BattleScene"));
    UIManager::CloseUIWindow("UIWarWindow");
    Wait(1);
    EXPECT_FALSE(Scenes::IsLoaded("BattleScene"));
}

TEST_F(SampleWindowsTest, AGameLeavesWhileItStillEnters) {
    ApplicationManager::Start({.m_AppMode = AppMode::Release});
    const Ref<UIWindowBase> game = UIManager::OpenUIWindow("GameWindow");
    Wait(0.05f);
    EXPECT_EQ(game->windowStatus, WindowStatus::OpenAnim);
    game->Get<Button>("Button_Return").Click();
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "DemoStatus");
}
