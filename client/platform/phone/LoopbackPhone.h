#pragma once
#include "client/platform/phone/Phone.h"
#include "engine/object/Ref.h"
#include "engine/object/Value.h"

/// Simulates a phone on other machines, as the files in its folder say:
///
///     Channel.properties     StoreName=WX|IAppPay
///     script.json            { "OnPay": { "after": 6, "times": 2, "members": { "IsSuccess": "False" } } }
///     books.json             all requests and payments, for tests
class LoopbackPhone : public Phone, public Tracked {
public:
    struct Order {
        std::string storeName, goodsID, orderID, userID;
        float price = 0;
        bool isPaid = false;
    };
    struct Books {
        std::vector<Order> orders;
        std::map<std::string, float> paid;                       // by user
        std::vector<std::string> requests;                       // module and function of each, in their order
        std::vector<std::pair<std::string, std::string>> events; // of the statistics: name and JSON text
    };
    /// How it answers one function. Without a script it grants everything at once.
    struct Reply {
        float after = 0;                                          // seconds
        int times = 1;                                            // 0: never
        std::vector<std::pair<std::string, std::string>> members; // replace those of the usual answer
    };

    explicit LoopbackPhone(std::string folder);
    static Books ReadBooks(const std::string& folder);

    std::string GetProperties(const std::string& file, const std::string& key,
                              const std::string& defaultValue) override;
    std::string GetSupportLoginPlatform() override { return GetProperties("Phone", "LoginPlatform", ""); }
    bool GetPrePay(const std::string& storeName) override;
    bool ADIsLoad(const std::string&) override { return true; }
    void VeskRequestFunction(const std::string& request) override;
    void Authenticate(CallBack<const std::optional<LocalPlayer>&> done) override;
    void startLogin() override;
    void openPerson() override { AddRequest("openPerson"); }
    void logCommon(const std::string& eventName, const std::string& json) override;

private:
    using Members = std::map<std::string, std::string>;
    struct Late {
        float after;
        Members members;
    };
    Members Grant(const std::string& function, const Members& ask) const;
    /// Sends the answer as the script says, and returns its members.
    Members Answer(const std::string& module, const std::string& function, Members answer);
    void AddOrder(const Members& ask, bool isPaid);
    /// Reports the payment to the server that the game is started with, as stores do.
    void Report(const Order& paid);
    void AddRequest(const std::string& request);
    void Save() const;
    void Update();

    const std::string m_folder;
    Books m_books;
    std::vector<Late> m_answers; // on their way
    std::shared_ptr<class WebRequest> m_report;
};
DESCRIBE(LoopbackPhone::Order, storeName, goodsID, orderID, userID, price, isPaid)
DESCRIBE(LoopbackPhone::Books, orders, paid, requests, events)
DESCRIBE(LoopbackPhone::Reply, after, times, members)
