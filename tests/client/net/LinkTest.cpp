#include "client/net/Link.h"
#include "client/net/ProtocolNetworkService.h"
#include "engine/device/Hosts.h"
#include "tests/client/ClientTest.h"
#include "tests/client/net/ServerSocket.h"
#include "tests/engine/Quiet.h"
#include <chrono>
#include <filesystem>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <thread>

using namespace std::chrono;

namespace {
/// The game server's codec, which also knows a heartbeat.
class TestCodec : public ProtocolNetworkService {
    std::string PackMessage(const std::string& type, const Value&) const override { return WriteFrame(1, type); }
};

/// Against real sockets and threads.
class LinkTest : public ClientTest {
protected:
    LinkTest() { Begin(); }
    void Begin() {
        link = std::make_unique<Link>(std::make_unique<TestCodec>());
        link->SetServer("127.0.0.1", server.Port());
    }
    void Connect() {
        link->Connect();
        server.Accept();
        WaitFor("Connecting Connected ");
    }
    /// Until it has reported just that.
    void WaitFor(const std::string& expected) {
        for (int patience = 0; states.size() < expected.size() && patience < 10000; ++patience) Hear();
        EXPECT_EQ(std::exchange(states, {}), expected);
    }
    std::vector<std::string> Messages(size_t count) {
        for (int patience = 0; messages.size() < count && patience < 10000; ++patience) Hear();
        return std::exchange(messages, {});
    }
    void Hear() {
        NetworkNews news = link->TakeNews();
        for (const NetworkState state : news.states) states += Str(EnumName(state), " ");
        for (ProtobufMessage& message : news.gameMessages) messages.push_back(std::move(message.msgContent));
        std::this_thread::sleep_for(1ms);
    }
    static long Threads() {
        return std::distance(std::filesystem::directory_iterator("/proc/self/task"),
                             std::filesystem::directory_iterator());
    }

    const Quiet quiet;
    ServerSocket server;
    std::unique_ptr<Link> link;
    std::string states;
    std::vector<std::string> messages;
};
using Texts = std::vector<std::string>;
}

TEST_F(LinkTest, FramesMayBeSplitAnywhere) {
    const std::string stream = WriteFrame(1, "one") + WriteFrame(0, "") + WriteFrame(3, "three");
    for (size_t split = 0; split <= stream.size(); ++split) {
        ProtocolNetworkService codec;
        NetworkNews news;
        codec.SpiltMessage(stream.substr(0, split), news);
        codec.SpiltMessage(stream.substr(split), news);
        ASSERT_EQ(news.gameMessages.size(), 3u) << split;
        ASSERT_EQ(news.gameMessages[2].msgContent, "three") << split;
    }
    Connect();
    for (const char byte : stream) server.Send({&byte, 1});
    EXPECT_EQ(Messages(3), (Texts{"one", "", "three"}));
}

TEST_F(LinkTest, SilenceIsBorneForTenSeconds) {
    Connect();
    int limit = 0;
    for (int file = 0; file < 1000; ++file) { // the link's own is among them
        int one = 0;
        socklen_t size = sizeof one;
        if (::getsockopt(file, IPPROTO_TCP, TCP_USER_TIMEOUT, &one, &size) == 0) limit = std::max(limit, one);
    }
    EXPECT_EQ(limit, 10'000); // milliseconds
}

TEST_F(LinkTest, ABurstComesWholeAndInOrder) {
    Connect();
    std::string burst;
    Texts expected;
    for (int i = 0; i < 10000; ++i) burst += WriteFrame(7, expected.emplace_back(Str("message ", i)));
    server.Send(burst);
    EXPECT_EQ(Messages(10000), expected);
}

TEST_F(LinkTest, ABrokenMessageCostsItselfOnly) {
    Connect();
    server.Send(WriteFrame(1, "before") + std::string("\0\0\0\2\x5a\x09", 6) + WriteFrame(1, "after"));
    EXPECT_EQ(Messages(2), (Texts{"before", "after"}));
}

TEST_F(LinkTest, WhatCameBeforeABreakCountsAndHalfAFrameDoesNot) {
    Connect();
    server.Send(WriteFrame(1, "whole") + WriteFrame(1, "half").substr(0, 7));
    server.Hang();
    WaitFor("ConnectBreak ");
    EXPECT_EQ(Messages(1), Texts{"whole"});
    Connect();
    server.Send(WriteFrame(1, "new"));
    EXPECT_EQ(Messages(1), Texts{"new"});
    link->Close();
    WaitFor("ConnectBreak ");
}

TEST_F(LinkTest, AServerThatStopsReadingHoldsUpNobody) {
    Connect();
    const std::string megabyte(1 << 20, 'x');
    for (int i = 0; i < 20; ++i) link->Send(megabyte); // more than the system keeps for it
    link->Close();
    WaitFor("ConnectBreak ");
}

TEST_F(LinkTest, WhatWasSentBeforeTheEndStillGoesOut) {
    Connect();
    link->Send("farewell");
    link->Close();
    EXPECT_EQ(server.ReceiveAll(), "farewell");
}

TEST_F(LinkTest, AnAnnouncedLengthTakesNoMemoryAndOneThatNoneHasEndsTheConnection) {
    Connect();
    server.Send(std::string("\x00\x0f\xff\xff", 4) + "a few bytes of a megabyte");
    link->Send("still there");
    EXPECT_EQ(server.Receive(11), "still there");
    link->Close();
    WaitFor("ConnectBreak ");
    for (const char* length : {"\x7f\xff\xff\xff", "\xff\xff\xff\xff"}) {
        Connect();
        server.Send(WriteFrame(1, "before") + length);
        WaitFor("ConnectBreak ");
        EXPECT_EQ(Messages(1), Texts{"before"});
    }
}

TEST_F(LinkTest, ASilentServerCountsAsGone) {
    link->SetHeartBeat(0);
    for (int connection = 0; connection < 2; ++connection) {
        Connect();
        EXPECT_EQ(server.Receive(WriteFrame(1, "HB").size()), WriteFrame(1, "HB"));
        WaitFor("ConnectBreak ");
    }
}

TEST_F(LinkTest, AServerWhoseAnswersWaitHereIsStillThere) {
    link->SetHeartBeat(0);
    Connect();
    std::jthread talking([&] {
        for (int i = 0; i < 8000; ++i) server.Send(WriteFrame(1, std::string(1000, 'x')));
    });
    std::this_thread::sleep_for(2s);
    EXPECT_TRUE(link->TakeNews().states.empty());
    link.reset(); // or the server would still wait
}

TEST_F(LinkTest, WhoeverSaysTooMuchHasToWait) {
    Connect();
    constexpr size_t Count = 8000;
    std::jthread talking([&] {
        for (size_t i = 0; i < Count; ++i) server.Send(WriteFrame(1, std::string(1000, 'x')));
    });
    std::this_thread::sleep_for(100ms);
    size_t heard = 0, most = 0;
    for (int patience = 0; heard < Count && patience < 10000; ++patience) {
        const size_t waited = link->TakeNews().gameMessages.size();
        most = std::max(most, waited);
        heard += waited;
        std::this_thread::sleep_for(1ms);
    }
    EXPECT_EQ(heard, Count);
    EXPECT_LE(most, 200u);
    link.reset(); // or the server would still wait
}

TEST_F(LinkTest, AnAttemptCanBeGivenUpAtOnce) {
    server.IgnoreCalls();
    const auto start = steady_clock::now();
    link->Connect();
    link->Send("too early"); // is no break
    link->Connect();         // goes on with the same
    link->Close();
    WaitFor("Connecting ConnectBreak FaildToConnect ");
    link->Connect();
    link.reset();
    EXPECT_LT(steady_clock::now() - start, 5s);
}

TEST_F(LinkTest, WhoeverSpeaksWhileItOpensBreaksNothing) {
    struct Opening : SocketBase {
        explicit Opening(SocketOwner& owner) : thread([&owner] { owner.OnStatus(NetworkState::Connected); }) {}
        ~Opening() override { thread.join(); }
        void Send(std::string_view) override {}
        std::thread thread;
    };
    const auto open = [](const ServerAddress&, SocketOwner& owner) { return std::make_unique<Opening>(owner); };
    for (int time = 0; time < 300; ++time) {
        link = std::make_unique<Link>(std::make_unique<TestCodec>(), open);
        link->Connect();
        while (!link->IsConnect()) link->Send("a word");
        EXPECT_EQ(std::ranges::count(link->TakeNews().states, NetworkState::ConnectBreak), 0);
    }
}

TEST_F(LinkTest, AfterAStormOfAttemptsOneConnectionIsLeftAndNoThread) {
    link.reset();
    const long threads = Threads();
    Begin();
    for (int i = 0; i < 300; ++i) {
        link->Connect();
        if (i % 3 == 0) link->Close();
        if (i % 7 == 0) link->Send("x");
        if (i % 50 == 0) Begin();
    }
    link->Close();
    link->TakeNews();
    server.AcceptAll();
    Connect();
    server.Send(WriteFrame(1, "calm"));
    EXPECT_EQ(Messages(1), Texts{"calm"});
    EXPECT_EQ(Threads(), threads + 1);
    link.reset();
    EXPECT_EQ(Threads(), threads);
}

TEST_F(LinkTest, ANameIsFoundBeforeItIsCalled) {
    link->SetServer("localhost", server.Port());
    EXPECT_EQ(link->Address().ip, Hosts::Find("localhost").front().ip);
    Hosts::Replace([](const std::string&) -> std::vector<HostAddress> { throw std::runtime_error("unknown"); });
    EXPECT_THROW(link->SetServer("nowhere", 1), std::runtime_error);
    EXPECT_EQ(link->Address().port, server.Port()) << "the last good one stays";
    Hosts::Replace(nullptr);
}

TEST_F(LinkTest, NobodyListens) {
    link->SetServer("127.0.0.1", 1);
    link->Connect();
    WaitFor("Connecting FaildToConnect ");
    EXPECT_EQ(quiet.Lines(), Texts{"IP :127.0.0.1 Port: 1 :Connection refused"});
}
