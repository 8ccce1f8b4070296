#include "client/net/HTTPTool.h"
#include "client/net/probes/IPGeolocationManager.h"
#include "client/net/probes/VeskPing.h"
#include "client/net/probes/VeskPingManager.h"
#include "client/values/JsonTool.h"
#include "client/values/SingleField.h"
#include "engine/device/Echo.h"
#include "engine/device/Hosts.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/TestServer.h"
#include "tests/engine/Wait.h"

namespace {
/// Answers after so many milliseconds of game time; below 0 it never does.
struct FakeEcho final : Echo {
    explicit FakeEcho(int milliseconds) : milliseconds(milliseconds) {}
    bool IsDone() override { return milliseconds >= 0 && (Clock::UnscaledTime() - start) * 1000 >= milliseconds; }
    int Milliseconds() const override {
        return (Clock::UnscaledTime() - start) * 1000 >= milliseconds ? milliseconds : -1;
    }
    const int milliseconds;
    const double start = Clock::UnscaledTime();
};

class ProbesTest : public ClientTest {
protected:
    ProbesTest() {
        Launch::SetOption("network", "2");
        Hosts::Replace([](const std::string& host) {
            if (host == "nowhere") throw std::runtime_error("nobody knows it");
            return std::vector<HostAddress>{{"ip of " + host}};
        });
        Echo::Replace([this](const std::string& ip) {
            auto& left = times[ip.substr(6)];
            const int next = left.empty() ? -1 : left.front();
            if (!left.empty()) left.erase(left.begin());
            return std::make_unique<FakeEcho>(next);
        });
    }
    ~ProbesTest() override { Launch::SetOption("network", std::nullopt); }

    VeskPingManager::PingStatistics Best(const std::vector<std::string>& hosts, int count = 4) {
        VeskPingManager::PingStatistics best{.host = "none yet"};
        VeskPingManager::PingGetOptimalItem(
            hosts, [&](const auto& found) { best = found; }, 4, count);
        Wait(5);
        return best;
    }

    const Quiet quiet;
    std::map<std::string, std::vector<int>> times; // the answers of each host
};
}

TEST_F(ProbesTest, AHostsPingsAreSummedUp) {
    times["a"] = {10, 11, 12};
    std::string text;
    VeskPingManager::PingStatistics sum;
    VeskPingManager::Ping("a", 4, 4,
                          [&](const std::string& all, const auto& statistics) { text = all, sum = statistics; });
    Wait(4);
    EXPECT_EQ(text, "");
    Wait(0.3f);
    EXPECT_EQ(text, "Start Ping a\nreturn:Success time:10\nreturn:Success time:11\nreturn:Success time:12\n"
                    "return:TimeOut time:-1\nPing Times:4 Pass Times:3\nMin Ping:10ms Max Ping:12ms AVG:11\n");
    EXPECT_EQ(sum.ip, "ip of a");
    EXPECT_TRUE(Scenode::Roots().empty());
}

TEST_F(ProbesTest, TheNearestHostThatAnswersReliablyWins) {
    times = {{"steady", {80, 80, 80, 80}}, {"half", {30, 30}}, {"rare", {5}}, {"slow", {300, 300, 300, 300}}};
    EXPECT_EQ(Best({"slow", "steady", "half", "rare"}).host, "half");
    times = {{"rare", {9}}, {"rarer", {5}}};
    EXPECT_EQ(Best({"silent", "rare", "rarer"}).host, "rarer");
    EXPECT_EQ(Best({"silent"}).pingTimes, 4);
    EXPECT_EQ(Best({"nowhere", ""}).host, "");
    // What can't be asked doesn't hold up the searches after it.
    EXPECT_EQ(Best({"a", "b"}, 0).host, "a");
    EXPECT_EQ(Best({}).host, "");
    times = {{"a", {5}}};
    EXPECT_EQ(Best({"a", "b"}, 1).averagePingTime, 5);
}

TEST_F(ProbesTest, WhatKeepsAPingFromAnAnswer) {
    std::string reasons;
    const auto hear = [&](const VeskPing::PingResult& result) { reasons += Str(EnumName(result.errorReason), " "); };
    EXPECT_FALSE(VeskPing::CreatePing("", hear, {}, 4, 1));
    VeskPing::CreatePing("nowhere", hear, {}, 4, 1);
    Wait(0.1f);
    Launch::SetOption("network", "0");
    VeskPing::CreatePing("a", hear, {}, 4, 1);
    Wait(0.1f);
    EXPECT_EQ(reasons, "UnreachableAddress NetNotReachable ");
}

TEST_F(ProbesTest, EchoesReachThisMachine) {
    Echo::Replace(nullptr);
    Hosts::Replace(nullptr);
    EXPECT_EQ(Hosts::Find("127.0.0.1").front().ip, "127.0.0.1");
    EXPECT_EQ(Hosts::Find("2001:db8::1").front().ip, "2001:0db8:0000:0000:0000:0000:0000:0001");
    const std::unique_ptr<Echo> echo = Echo::Send("127.0.0.1");
    for (int patience = 0; !echo->IsDone() && patience < 2000; ++patience) Web::Poll(0.001f);
    EXPECT_GE(echo->Milliseconds(), 0);
}

TEST_F(ProbesTest, TheFirstServiceThatKnowsTellsWhereTheDeviceIs) {
    const auto find = [](const std::map<std::string, std::string>& answers) {
        Web::ReplaceNetwork([&](const WebAsk& ask) {
            const auto answer = answers.find(ask.address);
            return answer != answers.end() ? answer->second : throw std::runtime_error("no such service");
        });
        std::string found = "nobody has called";
        IPGeolocationManager::GetIPGeolocation([&](const std::optional<IPGeolocationDetail>& detail) {
            found = detail ? Str(detail->formURI, " ", detail->ipv4, detail->ipv6, " ", detail->country_code) : "none";
        });
        Wait(0.2f);
        Web::ReplaceNetwork(nullptr);
        return found;
    };
    Value::Map config;
    for (int i = 1; i <= 5; ++i)
        config.emplace_back(Str("IPGeolocation", i), JsonTool::Object2Json(SingleField(Str("service", i))));
    const MemoryAssets assets({{"URLConfig.json", WriteJson(config)}});
    EXPECT_EQ(find({}), "none");
    Launch::SetOption("country", "TW");
    EXPECT_EQ(find({}), "  TW");
    Launch::SetOption("country", std::nullopt);
    EXPECT_EQ(find({{"service2", R"({"status":"fail","query":"1.2.3.4"})"}, {"service4", "[]"}}), "none");
    EXPECT_EQ(find({{"service2", R"({"status":"success","query":"1.2.3.4","countryCode":"CN"})"}}),
              "service2 1.2.3.4 CN");
    EXPECT_EQ(find({{"service3", R"({"ip":{"ip":"::1","country_code":"FR"}})"}, {"service5", "{}"}}),
              "service3 ::1 FR");
}

TEST_F(ProbesTest, UploadsAFile) {
    std::string request, said, answer = "ok";
    TestServer server([&](const std::string& whole) {
        request = whole;
        return "HTTP/1.1 200 OK\r\n\r\n" + answer;
    });
    const std::string file = m_folder / "replay.txt";
    Files::Write(file, "what happened");
    const auto upload = [&] {
        said.clear();
        HTTPTool::Upload_Request_Thread(server.Address("/collect"), file,
                                        [&](const std::string& text) { said = text; });
        for (int patience = 0; said.empty() && patience < 2000; ++patience) Web::Poll(0.001f), Engine::Step(0.01f);
        return said;
    };
    EXPECT_EQ(upload(), file + "上传完成 ok");
    EXPECT_NE(request.find("filename=\"replay.txt\""), request.npos);
    EXPECT_NE(request.find("what happened"), request.npos);
    answer = "ok ";
    EXPECT_EQ(upload(), file + "上传失败 ok ");
}
