#include "game/mail/MailManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/time/Timer.h"
#include "client/values/MathPlus.h"
#include "client/values/ParseArgsHelper.h"
#include "engine/object/Guard.h"
#include "game/MainGameManager.h"
#include "game/badges/RedDotManage.h"
#include "game/mail/MailEvents.h"
#include "game/mail/MailWindow.h"
#include "game/main/InterfaceJump.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mail_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tables/mail.h"

using namespace proto;

namespace {
constexpr int DeleteAll = 20020;

template<class Ask> void Send(Ask ask) {
    ask.set_timestamp(2);
    NetworkManager::Send(ask);
}
/// The text with its arguments, or without them when one is broken.
template<class Text> std::string TextOf(const Text& text, const google::protobuf::RepeatedPtrField<std::string>& args) {
    std::string words = LanguageManage::GetLang(text);
    Guard("letter", [&] { words = ParseArgsHelper::ParseArgs({args.begin(), args.end()}, words); });
    return words;
}
void AskPlayer(const GCShowOptionDlgBuf& question) {
    if (question.clienthitwindowtype() != OP_MAIL_HINT) return;
    const bool isKnown = question.optiondlgtype() == OPTION_DLG_TYPE_DELETE_ALL_MAILS;
    EventFactoryClass::Broadcast(OP_OPEN_MAIL_OPTION_PAENL, isKnown ? TextOf(DeleteAll, question.args()) : "");
}

const ServerMessages s_messages{[] {
    On<GCMailListBuf>(&MailManager::Take);
    On<GCMailUpdateBuf>(&MailManager::Take);
    On<GCDeleteMailBuf>(&MailManager::Take);
    On<GCShowOptionDlgBuf>(&AskPlayer);
    On<GCDrawMailAttachBuf>([](const GCDrawMailAttachBuf& answer) {
        BuryManager::Send("game_event", "game_event_mail_get", {{"action", "get_reward"}});
        GetItemWindow::OpenWindow(answer.rewardinfo());
    });
}};

const bool s_way = InterfaceJump::AddWay("MailWindow", &MailManager::SendMailListMsg);

/// Adds up the entries of each kind.
template<class List, class Kind, class Amount, class SetAmount>
void Collect(List& kinds, const List& entries, Kind kind, Amount amount, SetAmount setAmount) {
    for (const auto& entry : entries) {
        const auto known = std::ranges::find(kinds, (entry.*kind)(), kind);
        if (known == kinds.end())
            *kinds.Add() = entry;
        else
            ((*known).*setAmount)(IntPlus::Add(((*known).*amount)(), (entry.*amount)()));
    }
}
const mailCSVData* Row(const MailInfo& mail) { return DataBasePlus::GetDicInt<mailCSVData>().Find(mail.mailid()); }
}

MailManager::MailManager() = default;
MailManager::~MailManager() { ClearTimers(); }

void MailManager::SendMailListMsg() { Send(CGMailListBuf()); }
void MailManager::SendDrawMailMsg() const {
    CGDrawMailAttachBuf ask;
    ask.set_uuid(m_chosen);
    Send(ask);
}
void MailManager::SendDrawAllMailMsg() { Send(CGDrawAllMailAttachBuf()); }
void MailManager::SendDeleteAllMailMsg() { Send(CGDeleteAllMailWithoutAttachBuf()); }

std::vector<MailInfo>::iterator MailManager::Find(const std::string& uuid) {
    return std::ranges::find(m_mails, uuid, &MailInfo::uuid);
}
const MailInfo* MailManager::Chosen() const {
    const auto found = std::ranges::find(m_mails, m_chosen, &MailInfo::uuid);
    return found == m_mails.end() ? nullptr : &*found;
}

void MailManager::ChooseMail(const std::string& uuid) {
    const auto mail = Find(uuid);
    if (mail == m_mails.end()) return;
    if (std::exchange(m_chosen, uuid) == uuid) return;
    if (mail->mailstatus() == MAIL_READED) return EventFactoryClass::Broadcast(OP_MAIL_CHOOSE_ITEM);
    CGReadMailBuf ask;
    ask.set_uuid(uuid);
    Send(ask);
}

Ref<MailTimerEvent> MailManager::Age(const std::string& uuid) const {
    const auto age = m_ages.find(uuid);
    return age == m_ages.end() ? nullptr : age->second;
}

std::string MailManager::Title(const MailInfo& mail) {
    const auto row = Row(mail);
    return row ? TextOf(row->title, mail.titileargs()) : "";
}
std::string MailManager::Content(const MailInfo& mail) {
    const auto row = Row(mail);
    return row ? TextOf(row->mail_content, mail.contentargs()) : "";
}

RewardInfo MailManager::Gifts(const MailInfo& mail) {
    RewardInfo gifts;
    if (!mail.hasattachment()) return gifts;
    Collect(*gifts.mutable_itemrewardlist(), mail.rewardinfo().itemrewardlist(), &SimpleItemInfo::templateid,
            &SimpleItemInfo::count, &SimpleItemInfo::set_count);
    Collect(*gifts.mutable_currencyrewardlist(), mail.rewardinfo().currencyrewardlist(), &CurrencyInfo::currency,
            &CurrencyInfo::amount, &CurrencyInfo::set_amount);
    return gifts;
}

void MailManager::Keep(const MailInfo& mail) {
    if (const auto known = Find(mail.uuid()); known != m_mails.end()) {
        *known = mail;
    } else {
        Lists::CheckRoom(m_mails.size());
        m_mails.push_back(mail);
    }
}

void MailManager::Take(const GCMailListBuf& list) {
    const std::string chosen = m_chosen;
    m_mails.clear();
    for (const MailInfo& mail : list.mailinfolist()) Keep(mail);
    Sort();
    SetDot();
    if (UIManager::GetUI<MailWindow>()) m_chosen = chosen; // the player reads it
    if (MainGameManager::HasTimeForNews()) MailWindow::OpenWindow();
}

void MailManager::Take(const GCMailUpdateBuf& update) {
    for (const MailInfo& mail : update.maillist()) {
        Keep(mail);
        if (!m_ages[mail.uuid()]) StartAge(mail);
    }
    SetDot();
    EventFactoryClass::Broadcast(OP_MAIL_CHOOSE_ITEM);
}

void MailManager::Take(const GCDeleteMailBuf& deleted) {
    for (const std::string& uuid : deleted.uuids())
        if (const auto mail = Find(uuid); mail != m_mails.end()) m_mails.erase(mail);
    Sort();
    SetDot();
    EventFactoryClass::Broadcast(OP_MAIL_DELETED_FRESH_VIEW);
}

void MailManager::StartAge(const MailInfo& mail) {
    m_ages[mail.uuid()] = Timer::AddMailTimer(mail.createtime(), &LanguageManage::Translate);
}

void MailManager::Sort() {
    std::ranges::stable_sort(m_mails, {}, [](const MailInfo& mail) {
        return std::tuple(mail.mailstatus() == MAIL_READED, !mail.hasattachment(), ~mail.createtime());
    });
    m_chosen.clear();
    ClearTimers();
    for (const MailInfo& mail : m_mails) StartAge(mail);
}

int MailManager::UnreadCount() const {
    return static_cast<int>(std::ranges::count(m_mails, MAIL_UNREAD, &MailInfo::mailstatus));
}
void MailManager::SetDot() const { RedDotManage::Set(MAIL, UnreadCount() > 0); }

void MailManager::ClearTimers() {
    for (const auto& [uuid, age] : std::exchange(m_ages, {}))
        if (age) Timer::DestroyMailTimer(age);
}
