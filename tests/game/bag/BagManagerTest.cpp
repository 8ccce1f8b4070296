#include "game/bag/BagManager.h"
#include "engine/ui/Button.h"
#include "game/badges/RedDotManage.h"
#include "game/bag/BagWindow.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

using namespace proto;

namespace {
/// 1001 to 1003 stand in this order; ten chips 2003 make a hero; there is no item 5.
class BagManagerTest : public WindowTest {
protected:
    static CommonItemInfo Item(const std::string& uuid, int id, int count, int index) {
        CommonItemInfo item;
        item.set_uuid(uuid);
        item.set_templateid(id);
        item.set_count(count);
        item.set_index(index);
        item.set_bagid(1);
        return item;
    }
    static void SayBag(int bag, const std::vector<CommonItemInfo>& items) {
        GCBagUpdateBuf message;
        message.set_bagid(bag);
        for (const CommonItemInfo& item : items) *message.add_items() = item;
        Say(message);
    }
    static void SayItem(const CommonItemInfo& item) {
        GCItemUpdateBuf update;
        *update.mutable_item() = item;
        Say(update);
    }
    static void SayRemoved(int index, int bag = 0) {
        GCRemoveItemBuf removal;
        removal.set_bagid(bag);
        removal.set_index(index);
        Say(removal);
    }
    static std::string Shown() {
        std::string shown;
        for (const BagEntry& entry : Bag().Entries()) shown += Str(entry.id, 'x', entry.count, ' ');
        return shown;
    }
    static BagManager& Bag() { return BagManager::Instance(); }

    GameServer m_server;
};
}

TEST_F(BagManagerTest, ABagIsReplacedWholeAndKeepsWhatCameSingly) {
    SayBag(1, {Item("a", 1003, 3, 0), Item("b", 1003, 2, 1), Item("a", 1001, 9, 2), Item("c", 1001, 1, 3)});
    EXPECT_EQ(Shown(), "1001x1 1003x5 ") << "two records make one entry, and the first of a uuid counts";
    SayBag(2, {Item("d", 1002, 4, 0)});
    SayBag(1, {Item("a", 1003, 3, 0), Item("b", 1003, 2, 1), Item("c", 1001, 1, 3)});
    EXPECT_EQ(Shown(), "1001x1 1002x4 1003x5 ") << "the other bag stays, and nothing counts twice";

    SayItem(Item("b", 1003, 7, 1));
    EXPECT_EQ(Shown(), "1001x1 1002x4 1003x7 ") << "what comes singly is the sum";
    SayRemoved(3);
    SayRemoved(99);
    SayBag(2, {});
    EXPECT_EQ(Shown(), "1003x10 ") << "what was removed doesn't come back";
    SayItem(Item("d", 1002, 0, 4));
    SayItem(Item("e", 1001, 1, 4));
    SayRemoved(4, 1);
    EXPECT_EQ(Shown(), "1003x10 ") << "what is used up makes room for another thing, which goes, too";
    const Quiet log;
    SayItem(Item("e", 5, 1, 8));
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_EQ(Shown(), "1003x10 ");
}

TEST_F(BagManagerTest, ARemovalTakesFromItsOwnBag) {
    const auto inBag = [](int bag, CommonItemInfo item) {
        item.set_bagid(bag);
        return item;
    };
    SayBag(1, {Item("a", 1001, 1, 0), Item("b", 1003, 3, 1)});
    SayBag(2, {inBag(2, Item("c", 1002, 2, 0)), inBag(2, Item("d", 1003, 4, 1))});
    SayRemoved(0, 2);
    EXPECT_EQ(Shown(), "1001x1 1003x7 ");
    SayRemoved(1, 1);
    EXPECT_EQ(Shown(), "1001x1 1003x4 ") << "the other bag has some of it too";

    ComeBack();
    SayBag(1, {Item("a", 1001, 1, 0)});
    EXPECT_EQ(Shown(), "1001x1 1003x4 ") << "a server may tell only what changes after a break";
    SayBag(2, {inBag(2, Item("a", 1001, 1, 0))});
    EXPECT_EQ(Shown(), "1001x1 ") << "it has only changed bags";
    SayItem(Item("a", 1001, 1, 0));
    SayBag(3, {});
    EXPECT_EQ(Shown(), "1001x1 ") << "and back";
    SayBag(2, {});
    EXPECT_EQ(Shown(), "1001x1 ");
}

TEST_F(BagManagerTest, ServersNumberTheirBagsAndThingsAsTheyLike) {
    const auto nameless = [](CommonItemInfo item) {
        item.clear_uuid();
        item.clear_bagid();
        return item;
    };
    SayBag(7, {nameless(Item("", 1001, 1, 0)), nameless(Item("", 1002, 2, 1)), nameless(Item("", 1003, 3, 2))});
    EXPECT_EQ(Shown(), "1001x1 1002x2 1003x3 ") << "what has no uuid isn't the same";
    SayItem(nameless(Item("", 1002, 5, 1)));
    SayRemoved(0, 7);
    EXPECT_EQ(Shown(), "1002x5 1003x3 ");
    SayItem(nameless(Item("", 1002, 0, 1)));
    EXPECT_EQ(Shown(), "1003x3 ") << "none of it is left";
    SayBag(7, {nameless(Item("", 1003, std::numeric_limits<int>::max(), 2)), nameless(Item("", 1003, 9, 3))});
    EXPECT_EQ(BagManager::GetItemNum(1003), std::numeric_limits<int>::max());
    SayRemoved(2, 1);
    EXPECT_EQ(Shown(), "1003x9 ");
}

TEST_F(BagManagerTest, WhatIsNewStaysSoUntilTheSecondChoice) {
    SayBag(1, {Item("a", 1001, 1, 0)});
    SayItem(Item("b", 1002, 1, 1));
    SayItem(Item("c", 1003, 1, 2));
    SayPlayer(42);
    EXPECT_EQ(RedDotManage::GetRedDotIOData(BAG), "1002|1003");
    Bag().Select(1002);
    EXPECT_TRUE(Bag().IsNew(1002));
    Bag().Select(1003);
    EXPECT_FALSE(Bag().IsNew(1002));
    Bag().Select(1003);
    EXPECT_FALSE(Bag().IsNew(1003));

    EXPECT_FALSE(Bag().IsShowRedDot());
    SayItem(Item("d", 2003, 1000, 3));
    EXPECT_TRUE(Bag().IsShowRedDot());
}

TEST_F(BagManagerTest, UsingTakesTheWholeStackAndSellingWhatWasChosen) {
    SayBag(1, {Item("a", 1001, 7, 4)});
    Bag().Select(1001);
    Bag().OnUseItem();
    const auto uses = m_server.Heard<CGUseItemBuf>();
    ASSERT_EQ(uses.size(), 1u);
    EXPECT_EQ(std::tuple(uses[0].timestamp(), uses[0].bagid(), uses[0].index(), uses[0].count()),
              std::tuple(2, 1, 4, 7));
    Bag().OnSellItem(1001, 3);
    EXPECT_EQ(m_server.Heard<CGSellItemBuf>().at(0).count(), 3);

    SayRemoved(4);
    const Quiet log;
    Bag().OnSellItem(1001, 1);
    Bag().OnUseItem();
    EXPECT_EQ(m_server.Heard<CGSellItemBuf>().size(), 0u);
    EXPECT_NE(log.Lines().at(0).find("出售有误 ID:1001"), std::string::npos);
}

TEST_F(BagManagerTest, TheDialogSellsWhatItShowsAsLongAsItIsThere) {
    SayBag(1, {Item("a", 1001, 7, 0), Item("b", 1003, 9, 1)});
    BagWindow::OpenWindow();
    UseItemWindow::OpenWindow(1003);
    Bag().Select(1001);
    UIManager::GetUI<UseItemWindow>()->Get<Button>("Button_Yes").Click();
    EXPECT_EQ(m_server.Heard<CGSellItemBuf>().at(0).index(), 1);

    UseItemWindow::OpenWindow(1001);
    SayBag(1, {Item("b", 1003, 9, 1)});
    Engine::Step(0.1f);
    EXPECT_FALSE(UIManager::GetUI<UseItemWindow>());
}

TEST_F(BagManagerTest, EachStackIsAskedForWhatItHolds) {
    SayBag(1, {Item("a", 1001, 3, 0), Item("b", 1003, 9, 1), Item("c", 1001, 4, 2)});
    Bag().Select(1001);
    const auto stacks = [](const auto& orders) {
        std::string stacks;
        for (const auto& order : orders) stacks += Str(order.count(), " from ", order.index(), ", ");
        return stacks;
    };
    Bag().OnSellItem(1001, 2);
    EXPECT_EQ(stacks(m_server.Heard<CGSellItemBuf>()), "2 from 0, ");
    Bag().OnSellItem(1001, 5);
    EXPECT_EQ(stacks(m_server.Heard<CGSellItemBuf>()), "3 from 0, 2 from 2, ");

    Bag().OnUseItem();
    EXPECT_EQ(stacks(m_server.Heard<CGUseItemBuf>()), "3 from 0, 4 from 2, ");
    SayRemoved(0, 1);
    Bag().OnUseItem();
    EXPECT_EQ(stacks(m_server.Heard<CGUseItemBuf>()), "") << "the other stack is on its way";
    SayRemoved(2, 1);
    EXPECT_EQ(Shown(), "1003x9 ");
}
