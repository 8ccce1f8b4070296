#include "client/peers/ReliableUdp.h"
#include <gtest/gtest.h>
#include <random>

using PeerNetManager::ReliableUdp;

TEST(ReliableUdp, NothingIsLostOrOutOfOrder) {
    std::mt19937 random(7);
    std::vector<std::string> onTheWay[2];
    const auto send = [&](int side) {
        return [&, side](std::string_view datagram) {
            if (random() % 4 == 0) return; // lost
            auto& all = onTheWay[side];
            all.insert(all.begin() + static_cast<long>(random() % (all.size() + 1)), std::string(datagram));
            if (random() % 8 == 0) all.emplace_back(datagram); // twice
        };
    };
    ReliableUdp left(1, send(0)), right(1, send(1)), stranger(2, send(0));
    std::vector<std::string> sent, received, answers;
    for (int i = 0; i < 300; ++i)
        left.Send(sent.emplace_back(std::string(random() % 5000, static_cast<char>('a' + i % 26))));
    right.Send("one answer");
    stranger.Send("not for you");
    for (uint32_t now = UINT32_MAX - 500; received.size() < sent.size() && now != 60'000; now += 10) {
        for (ReliableUdp* each : {&left, &right, &stranger}) each->Update(now);
        for (const std::string& datagram : std::exchange(onTheWay[0], {})) right.Input(datagram, now);
        for (const std::string& datagram : std::exchange(onTheWay[1], {})) left.Input(datagram, now);
        while (const auto message = right.Receive()) received.push_back(*message);
        while (const auto message = left.Receive()) answers.push_back(*message);
    }
    EXPECT_EQ(received, sent);
    EXPECT_EQ(answers, std::vector<std::string>{"one answer"});
}

TEST(ReliableUdp, WhatIsTooLargeIsDropped) {
    std::vector<std::string> datagrams;
    const auto heard = [&](size_t size, size_t tail) {
        ReliableUdp receiver(
            1, [](std::string_view) {}, 3);
        ReliableUdp sender(1, [&](std::string_view datagram) { datagrams.emplace_back(datagram); });
        datagrams.clear();
        sender.Send(std::string(size, 'x'));
        sender.Update(0);
        for (const std::string& datagram : datagrams) receiver.Input(datagram + std::string(tail, 'y'), 0);
        return receiver.Receive().has_value();
    };
    EXPECT_TRUE(heard(3600, 0));
    EXPECT_FALSE(heard(3601, 0)) << "more than three pieces";
    EXPECT_FALSE(heard(3600, 1)) << "pieces that no honest sender makes";
}
