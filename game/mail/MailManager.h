#pragma once
#include "client/messaging/Login.h"
#include <map>
#include <vector>

struct MailTimerEvent;
namespace proto {
class GCDeleteMailBuf;
class GCMailListBuf;
class GCMailUpdateBuf;
class MailInfo;
class RewardInfo;
}

/// The player's letters: unread ones first, then those with something in them, then the newest.
class MailManager : public OfLogin<MailManager> {
public:
    MailManager();
    ~MailManager() override;

    /// Asks for the letters. When they come, their screen opens.
    static void SendMailListMsg();
    void SendDrawMailMsg() const;
    static void SendDrawAllMailMsg();
    /// The server asks the player first.
    static void SendDeleteAllMailMsg();

    const std::vector<proto::MailInfo>& Mails() const { return m_mails; }
    int UnreadCount() const;
    /// The letter that the player reads, or null.
    const proto::MailInfo* Chosen() const;
    /// An unread one is opened by the server, which then sends it anew.
    void ChooseMail(const std::string& uuid);
    /// Writes how old a letter is into the text that it is given.
    Ref<MailTimerEvent> Age(const std::string& uuid) const;

    /// The items and currencies in a letter, each kind once.
    static proto::RewardInfo Gifts(const proto::MailInfo& mail);

    // Title and text in the present language.
    static std::string Title(const proto::MailInfo& mail);
    static std::string Content(const proto::MailInfo& mail);

    void Take(const proto::GCMailListBuf& list);
    void Take(const proto::GCMailUpdateBuf& update);
    void Take(const proto::GCDeleteMailBuf& deleted);

private:
    std::vector<proto::MailInfo>::iterator Find(const std::string& uuid);
    void Keep(const proto::MailInfo& mail);
    void StartAge(const proto::MailInfo& mail);
    void Sort();
    void SetDot() const;
    void ClearTimers();

    std::vector<proto::MailInfo> m_mails;
    std::map<std::string, Ref<MailTimerEvent>> m_ages;
    std::string m_chosen;
};
