#pragma once
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/input/InputManager.h"
#include "client/net/PairSocket.h"
#include "client/platform/SDKManager.h"
#include "client/platform/phone/LoopbackPhone.h"
#include "client/tables/StringPlus.h"
#include "client/time/Timer.h"
#include "engine/device/Device.h"
#include "game/accounts/PrePay.h"
#include "game/accounts/RealNameManager.h"
#include "game/accounts/StorePayController.h"
#include "tests/client/ui/WindowTest.h"

/// The game on a phone of a given kind, with the account server at the other end of its link.
class PhoneTest : public WindowTest {
protected:
    PhoneTest() { Launch::SetOption("phone", m_phone); }
    ~PhoneTest() override {
        Engine::Reset();
        Launch::SetOption("phone", std::nullopt);
        PairEnd::ReplaceNetwork(nullptr);
        Device::Facts().platform = m_platform;
    }

    /// As after a new start, with what the channel says.
    void Start(const std::string& platform, const std::string& channel, const std::string& phone = "") {
        Engine::Reset();
        Files::Delete(m_phone);
        Device::Facts().platform = platform;
        Files::Write(m_phone + "/Channel.properties", channel);
        Files::Write(m_phone + "/Phone.properties", phone);
        ResourceManager::Initialize(AssetsLoadType::Resources, true);
        ApplicationManager::s_launch = [](ApplicationManager&) {
            Timer::Init();
            InputManager::Init();
        };
        ApplicationManager::Start({});
        PairEnd::ReplaceNetwork([this](const ServerAddress&) { return m_server = std::make_shared<PairEnd>(); });
        JsonMessageProcessingController::Init();
        JsonMessageProcessingController::ConnectToServer(1, "127.0.0.1");
        SDKManager::Init();
        RealNameManager::Init();
        StorePayController::EventAdd();
        StorePayController::Init(
            {{.goodsID = "six", .localizedTitle = "60", .isoCurrencyCode = "CNY", .localizedPrice = 6}});
        Wait(0.1f);
        m_server->Take();
        Books(); // made by the start
    }
    /// The link to the account server ends, and nobody makes a new one.
    void CutOff() { m_server->Close(); }
    void Script(const std::string& json) const { Files::Write(m_phone + "/script.json", json); }
    LoopbackPhone::Books Books() const { return LoopbackPhone::ReadBooks(m_phone); }

    template<class Record> void Say(const Record& record) { Say(TypeName<Record>(), WriteJson(ToValue(record))); }
    void Say(const std::string& type, const std::string& content) {
        m_server->Send(WriteJson(Value::Map{{"MT", type}, {"Content", content}}) + "&");
    }
    /// What the account server has been told since the last question: names and contents.
    std::vector<std::pair<std::string, std::string>> AllTold() {
        std::vector<std::pair<std::string, std::string>> told;
        const std::string sent = m_server->Take();
        for (const std::string_view text : StringPlus::SplitDelimiter('&', sent)) {
            if (text.empty()) continue;
            const Value message = ParseJson(std::string(text));
            auto& [name, content] = told.emplace_back();
            Read(message["MT"], name);
            Read(message["Content"], content);
        }
        return told;
    }
    /// Only the requests of that name; all others are forgotten.
    std::vector<std::string> Told(std::string_view request) {
        std::vector<std::string> told;
        for (auto& [name, content] : AllTold())
            if (name == request) told.push_back(std::move(content));
        return told;
    }
    int Heard(std::string_view request) { return static_cast<int>(Told(request).size()); }
    void LogIn(const std::string& user = "7") {
        UserLogin2Client answer;
        answer.user.userID = user;
        Say(answer);
        Wait(0.1f);
    }
    /// The order for the goods "six".
    static PrePay2Client Order(StoreName store) {
        PrePay2Client order;
        order.storeName = store;
        order.goodsID = "six";
        order.prepay_id = "prepay";
        order.mch_orderID = "order";
        return order;
    }
    static void Wait(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) Engine::Step(0.05f);
    }

private:
    const std::string m_phone = m_folder / "phone", m_platform = Device::Facts().platform;
    std::shared_ptr<PairEnd> m_server;
};
