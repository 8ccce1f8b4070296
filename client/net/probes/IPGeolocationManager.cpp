#include "client/net/probes/IPGeolocationManager.h"
#include "client/data/ConfigManager.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "engine/object/Component.h"
#include "engine/object/Guard.h"
#include "engine/object/Routine.h"
#include "engine/object/Scenode.h"
#include <chrono>

namespace {
/// What a service calls things.
struct Form {
    const char *ip, *city, *country, *country_code;
    const char* inner = nullptr;  // all stands in this member
    const char* status = nullptr; // this one says "success"
};
constexpr Form Forms[] = {
    {"ip", "city", "country", "country_code"},
    {.ip = "query", .city = "city", .country = "country", .country_code = "countryCode", .status = "status"},
    {.ip = "ip", .city = "city", .country = "country", .country_code = "country_code", .inner = "ip"},
    {"ip", "city", "country", "country_code"},
    {"ipAddress", "city", "countryName", "countryCode"},
};

std::string TextOf(const Value& record, std::string_view key) {
    std::string text;
    if (const Value* const value = record.Find(key)) Read(*value, text);
    return text;
}

void ReadDetail(const Form& form, const std::string& answer, IPGeolocationDetail& detail) {
    const Value whole = ParseJson(answer);
    const Value& place = form.inner ? whole[form.inner] : whole;
    if (!place.IsMap()) place.Fail("an object");
    if (form.status && TextOf(place, form.status) != "success")
        throw std::runtime_error(detail.formURI + " GetHttpResult status not success:" + answer);
    detail.SetIP(TextOf(place, form.ip));
    detail.city = TextOf(place, form.city);
    detail.country = TextOf(place, form.country);
    detail.country_code = TextOf(place, form.country_code);
}

/// One question to all services. Its object goes when the last of them is done.
class Probe : public Component {
public:
    CallBack<std::optional<IPGeolocationDetail>> callBack;

    void Run(const std::vector<std::pair<std::string, Form>>& services) {
        m_open = services.size();
        for (const auto& [address, form] : services) StartRoutine(Ask(address, form));
    }

private:
    Routine Ask(std::string address, Form form) {
        const auto start = std::chrono::steady_clock::now();
        const std::shared_ptr<WebRequest> request =
            Web::Send({.address = address, .isPublic = true, .limit = 10}, 10'000);
        co_await request;
        const std::chrono::duration<float> took = std::chrono::steady_clock::now() - start;
        IPGeolocationDetail detail{.formURI = address, .useTime = took.count()};
        if (request->Error().empty())
            Take(form, request->Body(), detail);
        else
            Log::Error(address, " GetHttpResult error:", request->Error());
        if (--m_open > 0) co_return;
        if (callBack) callBack(std::nullopt);
        Node().Destroy();
    }

    void Take(const Form& form, const std::string& answer, IPGeolocationDetail& detail) {
        try {
            ReadDetail(form, answer, detail);
        } catch (const std::exception& failure) {
            return Log::Error(detail.formURI, "GetHttpResult 解析失败:", answer, "\n", failure.what());
        }
        Log::Info(detail.formURI, " 返回信息:[", detail.useTime, "]\n res:", answer);
        const auto call = std::exchange(callBack, nullptr);
        Guard("geolocation", [&] { call(detail); });
    }

    size_t m_open = 0;
};
}

void IPGeolocationDetail::SetIP(const std::string& ip) {
    if (ip.find('.') != ip.npos)
        ipv4 = ip;
    else if (ip.find(':') != ip.npos)
        ipv6 = ip;
}

void IPGeolocationManager::GetIPGeolocation(CallBack<std::optional<IPGeolocationDetail>> callBack) {
    if (const auto country = Launch::Option("country")) return callBack(IPGeolocationDetail{.country_code = *country});
    std::vector<std::pair<std::string, Form>> services;
    for (size_t i = 0; i < std::size(Forms); ++i)
        if (const auto address = URLManager::GetURL(Str("IPGeolocation", i + 1)))
            services.emplace_back(*address, Forms[i]);
    if (services.empty()) return callBack(std::nullopt);
    Probe& probe = Scenode::Create("[IPGeolocationManager]").Add<Probe>();
    probe.callBack = std::move(callBack);
    probe.Run(services);
}
