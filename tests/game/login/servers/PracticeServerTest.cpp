#include "game/login/servers/PracticeServer.h"
#include "client/net/Link.h"
#include "client/net/ProtocolNetworkService.h"
#include "engine/device/Launch.h"
#include "engine/device/Web.h"
#include "message/proto/player_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"
#include <chrono>
#include <thread>

using namespace proto;

namespace {
using PracticeServerTest = ClientTest;

/// Lets real time pass, for a few seconds at most.
template<class Done> bool Becomes(Done done) {
    for (int i = 0; i < 1000; ++i) {
        if (done()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        Engine::Step(0.005f);
    }
    return false;
}

TEST_F(PracticeServerTest, AnswersOverRealSocketsAndEndsWithTheGame) {
    std::optional<PracticeServer> server(std::in_place);
    const auto regions = Launch::Option("servers");
    Launch::SetOption("servers", std::nullopt);
    ASSERT_TRUE(regions);
    const auto fetch = [](const std::string& address) {
        const auto file = Web::Get(address, 1'000'000);
        Becomes([&] { return file->IsDone(); });
        return file->Body();
    };
    const std::string servers = fetch(regions->substr(0, regions->rfind('/')) + "/select.txt");
    constexpr std::string_view Address = "default\t127.0.0.1\tnull\t";
    const size_t at = servers.find(Address);
    ASSERT_NE(at, servers.npos) << servers;

    Link link(std::make_unique<ProtocolNetworkService>());
    link.SetServer("127.0.0.1", std::stoi(servers.substr(at + Address.size())));
    link.Connect();
    ASSERT_TRUE(Becomes([&] { return link.IsConnect(); }));
    CGPlayerCookieLoginBuf login;
    login.set_tokenvalue("7");
    link.Send(WriteFrame(login));
    link.Send(WriteFrame(CGEnterSceneBuf()));
    std::vector<int> heard;
    EXPECT_TRUE(Becomes([&] {
        for (const ProtobufMessage& message : link.TakeNews().gameMessages) heard.push_back(message.msgCode);
        return std::ranges::count(heard, 1006) > 0;
    }));
    EXPECT_EQ(heard.front(), 1004);

    server.reset();
    EXPECT_TRUE(Becomes([&] { return !link.IsConnect(); }));
}

TEST_F(PracticeServerTest, TwoNeverKeepTheSamePlayers) {
    std::optional<PracticeServer> server(std::in_place);
    EXPECT_NE(Failure([] { PracticeServer(); }).find("--persistent"), std::string::npos);
    server.reset();
    EXPECT_EQ(Failure([] { PracticeServer(); }), "none"); // whoever starts at once waits for the other's end
    for (const char* option : {"servers", "accounts", "auth", "country"}) Launch::SetOption(option, std::nullopt);
}
}
