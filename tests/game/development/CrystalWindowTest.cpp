#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/ui/Button.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
class CrystalWindowTest : public WindowTest {
protected:
    CrystalWindowTest() {
        GCPropertyChangedStringBuf player;
        (*player.mutable_properties())[SHARED_CRYSTAL_MAX_ROLE_PROPERTY] = "2";
        (*player.mutable_properties())[SHARED_CRYSTAL_NUM_ROLE_PROPERTY] = "2";
        Say(player);
        GCHeroListBuf heroes;
        for (const int64_t hero : {7, 8}) {
            heroes.add_heroinfolist()->set_uuid(hero);
            heroes.mutable_heroinfolist()->rbegin()->set_templateid(104);
        }
        Say(heroes);
    }
    static void Stand(int64_t first, int64_t second) {
        GCOpenSharedCrystalDlgBuf crystal;
        for (const int64_t hero : {first, second}) {
            SharedCrystalItemInfo& place = *crystal.add_sharedcrystaliteminfolist();
            place.set_index(crystal.sharedcrystaliteminfolist_size() - 1);
            place.set_herouuid(hero);
        }
        Say(crystal);
    }

    GameServer m_server;
};
}

TEST_F(CrystalWindowTest, WhoIsToLeaveLeavesWhereverHeStandsByThen) {
    Stand(7, 8);
    const Ref<UIWindowBase> window = UIManager::OpenUIWindow("CrystalWindow");
    const auto remove = [&] { // whoever stands in the first place
        window->GetScenode("crystal_scrv").FindDeep("click_btn")->Get<Button>()->Click();
        Engine::Step(0.1f);
    };
    remove();
    Stand(8, 7); // another device has moved them
    window->Get<Button>("yes_btn").Click();
    const auto orders = m_server.Heard<CGRemoveSharedCrystalBuf>();
    ASSERT_EQ(orders.size(), 1u);
    EXPECT_EQ(orders[0].index(), 1);

    remove();
    Stand(0, 0);
    window->Get<Button>("yes_btn").Click();
    EXPECT_TRUE(m_server.Heard<CGRemoveSharedCrystalBuf>().empty());
}

TEST_F(CrystalWindowTest, EachQuestionGetsItsOwnAnswer) {
    UIManager::OpenUIWindow("CrystalWindow");
    for (const char* tag : {"first", "second"}) {
        GCShowOptionDlgBuf question;
        question.set_clienthitwindowtype(OP_CARD_CRYSTAL_HINT);
        question.set_tag(tag);
        Say(question);
    }
    std::string answered;
    for (int i = 0; i < 2; ++i) UIManager::GetUI<UIPromptPopWindow>()->Get<Button>("confirm_btn").Click();
    for (const CGSelectOptionBuf& answer : m_server.Heard<CGSelectOptionBuf>()) answered += answer.tag() + ' ';
    EXPECT_EQ(answered, "second first ") << "the last one lies over the other";
}
