#include "engine/text/Text.h"
#include "game/mail/MailManager.h"
#include "game/story/PlotManage.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

using namespace proto;

namespace {
class MailTest : public WindowTest {
protected:
    static void Fill(MailInfo& mail, const std::string& uuid, int64_t written, MailStatus status, bool hasGift) {
        mail.set_uuid(uuid);
        mail.set_mailid(1);
        mail.set_createtime(written);
        mail.set_mailstatus(status);
        mail.set_hasattachment(hasGift);
    }
    std::string Order() const {
        std::string order;
        for (const MailInfo& mail : mails.Mails()) order += mail.uuid();
        return order;
    }
    static std::string Count() { return UIManager::GetUI("MailWindow")->Get<Text>("mail_num_txt").GetText(); }

    GameServer m_server;
    MailManager& mails = MailManager::Instance();
};
}

TEST_F(MailTest, LettersComeInOrderAndAreOpenedByTheServer) {
    GCMailListBuf list;
    Fill(*list.add_mailinfolist(), "a", 900, MAIL_UNREAD, false);
    Fill(*list.add_mailinfolist(), "b", 500, MAIL_READED, true);
    Fill(*list.add_mailinfolist(), "c", 100, MAIL_UNREAD, true);
    Fill(*list.add_mailinfolist(), "d", 900, MAIL_UNREAD, false);
    Fill(*list.add_mailinfolist(), "e", 901, MAIL_UNREAD, false);
    Say(list);
    EXPECT_EQ(Order(), "ceadb");
    EXPECT_EQ(Count(), "4 / 5");

    mails.ChooseMail("a");
    mails.ChooseMail("a");
    EXPECT_EQ(m_server.Heard<CGReadMailBuf>().size(), 1u);
    GCMailUpdateBuf read;
    Fill(*read.add_maillist(), "a", 900, MAIL_READED, false);
    Say(read);
    Engine::Step(0.1f);
    EXPECT_EQ(Order(), "ceadb") << "nothing moves while it is read";
    EXPECT_EQ(Count(), "3 / 5");

    GCDeleteMailBuf gone;
    for (const char* uuid : {"a", "d", "e", "unknown"}) gone.add_uuids(uuid);
    Say(gone);
    EXPECT_EQ(Order(), "cb");
    EXPECT_FALSE(mails.Chosen());
    Engine::Step(0.1f);
    EXPECT_EQ(Count(), "1 / 2");
}

TEST_F(MailTest, LateLettersInterruptNoStory) {
    ASSERT_TRUE(PlotManage::Instance().Begin(1, 1, 1));
    Say(GCMailListBuf());
    EXPECT_FALSE(UIManager::GetUI("MailWindow"));
    PlotManage::Instance().Close();
    Say(GCMailListBuf());
    EXPECT_TRUE(UIManager::GetUI("MailWindow"));
}

TEST_F(MailTest, WhatAServerGetsWrongCostsOneLetter) {
    GCMailListBuf list;
    Fill(*list.add_mailinfolist(), "a", INT64_MIN, MAIL_UNREAD, false);
    Fill(*list.add_mailinfolist(), "b", INT64_MAX, MAIL_UNREAD, false);
    list.mutable_mailinfolist(0)->set_mailid(4);
    list.mutable_mailinfolist(0)->add_titileargs("broken");
    Say(list);
    Engine::Step(0.1f);
    EXPECT_EQ(Order(), "ba");
    const std::string title = MailManager::Title(mails.Mails()[1]);
    EXPECT_NE(title.find("{0}"), title.npos) << title;
}

TEST_F(MailTest, NoServerSendsLettersWithoutEnd) {
    const Quiet quiet;
    for (const int first : {0, 4000, 8000}) {
        GCMailUpdateBuf more;
        for (int i = 0; i < 4000; ++i) Fill(*more.add_maillist(), Str(first + i), 1, MAIL_UNREAD, false);
        Say(more);
    }
    EXPECT_EQ(mails.Mails().size(), 10'000u);
}

TEST_F(MailTest, EachKindOfGiftIsListedOnce) {
    MailInfo mail;
    mail.set_hasattachment(true);
    for (const int count : {2, 3}) {
        SimpleItemInfo& item = *mail.mutable_rewardinfo()->add_itemrewardlist();
        item.set_templateid(3);
        item.set_count(count);
        CurrencyInfo& currency = *mail.mutable_rewardinfo()->add_currencyrewardlist();
        currency.set_currency(3); // the same number, another thing
        currency.set_amount(count * 10);
    }
    const RewardInfo gifts = MailManager::Gifts(mail);
    ASSERT_EQ(gifts.itemrewardlist_size(), 1);
    EXPECT_EQ(gifts.itemrewardlist(0).count(), 5);
    ASSERT_EQ(gifts.currencyrewardlist_size(), 1);
    EXPECT_EQ(gifts.currencyrewardlist(0).amount(), 50);
    mail.mutable_rewardinfo()->mutable_currencyrewardlist(0)->set_amount(INT64_MAX);
    EXPECT_EQ(MailManager::Gifts(mail).currencyrewardlist(0).amount(), INT64_MAX);
}
