#include "client/platform/phone/LoopbackPhone.h"
#include "client/app/ApplicationManager.h"
#include "engine/device/Files.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "engine/object/Clock.h"
#include <sstream>

LoopbackPhone::LoopbackPhone(std::string folder) : m_folder(std::move(folder)), m_books(ReadBooks(m_folder)) {
    ApplicationManager::s_OnApplicationUpdate.Add(*this, &LoopbackPhone::Update);
}

LoopbackPhone::Books LoopbackPhone::ReadBooks(const std::string& folder) {
    Books books;
    if (const std::optional<std::string> text = Files::Read(folder + "/books.json")) Read(ParseJson(*text), books);
    return books;
}

std::string LoopbackPhone::GetProperties(const std::string& file, const std::string& key,
                                         const std::string& defaultValue) {
    std::istringstream lines(Files::Read(Str(m_folder, '/', file, ".properties")).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(key + "=")) return line.substr(key.size() + 1);
    return defaultValue;
}

bool LoopbackPhone::GetPrePay(const std::string& storeName) {
    return ("|" + GetProperties("Phone", "PrePay", "") + "|").find("|" + storeName + "|") != std::string::npos;
}

void LoopbackPhone::VeskRequestFunction(const std::string& request) {
    auto ask = ReadAs<Members>(ParseJson(request, BareWords::ReadAsNone));
    const std::string function = ask.contains("FunctionName") ? ask["FunctionName"] : ask["ModuleName"];
    AddRequest(Str(ask["ModuleName"], ' ', function));

    const Members answer = Answer(ask["ModuleName"], function, Grant(function, ask));
    if (function == "OnPay") AddOrder(ask, answer.at("IsSuccess") == "True");
}

void LoopbackPhone::startLogin() {
    AddRequest("startLogin");
    Answer("Login", "startLogin", {{"callbackType", "VRNLOGIN"}, {"data", "player|token"}});
}

LoopbackPhone::Members LoopbackPhone::Answer(const std::string& module, const std::string& function, Members answer) {
    std::map<std::string, Reply> script;
    if (const std::optional<std::string> text = Files::Read(m_folder + "/script.json")) Read(ParseJson(*text), script);
    const Reply& reply = script[function];
    for (const auto& [name, value] : reply.members) answer[name] = value;
    if (answer.empty()) return answer;
    answer.try_emplace("ModuleName", module);
    for (int i = 0; i < reply.times; ++i) m_answers.push_back({reply.after, answer});
    return answer;
}

LoopbackPhone::Members LoopbackPhone::Grant(const std::string& function, const Members& ask) const {
    const auto asked = [&ask](const std::string& name) {
        const auto found = ask.find(name);
        return found == ask.end() ? "" : found->second;
    };
    if (function == "Login")
        return {{"IsSuccess", "True"}, {"AccountId", "loopback"}, {"loginPlatform", asked("SDKName")}};
    if (function == "OnPay")
        return {{"IsSuccess", "True"},
                {"Payment", asked("SDKName") == "WeiXin" ? "WX" : asked("SDKName")},
                {"GoodsID", asked("GoodsID")},
                {"GoodsName", asked("GoodsName")},
                {"GoodsType", asked("GoodsType")},
                {"OrderID", asked("OrderID")},
                {"Price", asked("Price")},
                {"Currency", asked("Currency")},
                {"Receipt", Str("receipt ", m_books.orders.size() + 1)}};
    if (function == "CheckPayLimit")
        return {{"FunctionName", "PayLimitCallBack"}, {"IsPayLimit", "False"}, {"PayAmount", asked("PayAmount")}};
    return {};
}

void LoopbackPhone::AddOrder(const Members& ask, bool isPaid) {
    Order order{.isPaid = isPaid};
    for (const auto& [name, field] : {std::pair("SDKName", &order.storeName),
                                      {"GoodsID", &order.goodsID},
                                      {"OrderID", &order.orderID},
                                      {"UserID", &order.userID}})
        if (const auto found = ask.find(name); found != ask.end()) *field = found->second;
    order.price = ParseNumber<float>(ask.at("Price")).value_or(0);
    if (isPaid) {
        m_books.paid[order.userID] += order.price;
        Report(order);
    }
    m_books.orders.push_back(std::move(order));
    Save();
}

void LoopbackPhone::Report(const Order& paid) {
    const std::optional<std::string> server = Launch::Option("auth");
    if (server && !paid.orderID.empty())
        m_report = Web::Send({.address = *server + "/paid", .form = {{{"order", paid.orderID}}}}, 10'000);
}

void LoopbackPhone::Authenticate(CallBack<const std::optional<LocalPlayer>&> done) {
    const std::string player = GetProperties("Phone", "LocalPlayer", "");
    done(player.empty() ? std::nullopt : std::optional(LocalPlayer{player, player}));
}

void LoopbackPhone::logCommon(const std::string& eventName, const std::string& json) {
    m_books.events.emplace_back(eventName, json);
    Save();
}

void LoopbackPhone::AddRequest(const std::string& request) {
    m_books.requests.push_back(request);
    Save();
}

void LoopbackPhone::Save() const {
    Value books = ToValue(m_books);
    Value::List events; // as members of one object, all of a name would be read as one
    for (const auto& [name, json] : m_books.events) events.push_back(Value::Map{{"Key", name}, {"Value", json}});
    books.Set("events", std::move(events));
    Files::Write(m_folder + "/books.json", WriteJson(books));
}

void LoopbackPhone::Update() {
    std::vector<Members> due;
    std::erase_if(m_answers, [&](Late& answer) {
        if ((answer.after -= Clock::Delta()) > 0) return false;
        due.push_back(std::move(answer.members));
        return true;
    });
    for (const Members& members : due)
        (members.contains("callbackType") ? loggedIn : answered)(WriteJson(ToValue(members)));
}
