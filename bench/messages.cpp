#include "bench/Figure.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/ProtocolNetworkService.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"

// What a message costs on its way from the socket's bytes to its handler, beside what protobuf alone takes to read the
// same bytes.

using namespace proto;

namespace {
constexpr int Count = 200'000, ReadSize = 1 << 16;

/// What a game server says most often.
std::string Stream() {
    std::string stream;
    for (int i = 0; i < Count; i += 4) {
        GCPropertyChangedNumberBuf changed;
        changed.set_roleuuid(7'000'000 + i);
        for (int property = 501; property < 504; ++property) (*changed.mutable_properties())[property] = i;
        GCHeroListBuf heroes;
        HeroInfo& hero = *heroes.add_heroinfolist();
        hero.set_uuid(7'000'000 + i);
        hero.set_templateid(20'010 + i % 16);
        hero.set_quality(SSR_PLUS_QUALITY);
        hero.set_level(i % 80);
        for (int property = 401; property < 407; ++property) (*hero.mutable_properties())[property] = Str(i);
        stream += WriteFrame(changed) + WriteFrame(changed) + WriteFrame(changed) + WriteFrame(heroes);
    }
    return stream;
}

template<class Call> void EachFrame(std::string_view stream, Call call) {
    while (!stream.empty()) {
        uint32_t length = 0;
        for (int i = 0; i < 4; ++i) length = length << 8 | static_cast<uint8_t>(stream[i]);
        call(stream.substr(4, length));
        stream.remove_prefix(4 + length);
    }
}
template<class T> int64_t ReadBare(const std::string& content) {
    const auto message = std::make_unique<T>();
    return message->ParseFromString(content);
}
}

int main() {
    const std::string stream = Stream();
    int64_t sum = 0;
    const auto bare = [&] {
        EachFrame(stream, [&](std::string_view body) {
            GameBaseProtobufMessage envelope;
            envelope.ParseFromArray(body.data(), static_cast<int>(body.size()));
            sum += envelope.code() == GC_PROPERTY_CHANGED_NUMBER
                       ? ReadBare<GCPropertyChangedNumberBuf>(envelope.content())
                       : ReadBare<GCHeroListBuf>(envelope.content());
        });
    };

    On<GCPropertyChangedNumberBuf>([&](const GCPropertyChangedNumberBuf&) { ++sum; });
    On<GCHeroListBuf>([&](const GCHeroListBuf&) { ++sum; });
    const auto whole = [&] {
        ProtocolNetworkService codec;
        for (std::string_view rest = stream; !rest.empty();
             rest.remove_prefix(std::min<size_t>(ReadSize, rest.size()))) {
            NetworkNews news;
            codec.SpiltMessage(rest.substr(0, ReadSize), news);
            for (const ProtobufMessage& message : news.gameMessages) NetEventCenter::Broadcast(message);
        }
    };

    // The two take turns, and the best round of each counts, so that other work on the machine disturbs both alike.
    constexpr int Rounds = 15;
    double bareTime = 1e9, wholeTime = 1e9;
    for (int i = 0; i < Rounds; ++i) {
        bareTime = std::min(bareTime, Milliseconds(bare, 1));
        wholeTime = std::min(wholeTime, Milliseconds(whole, 1));
    }
    if (sum != int64_t{2} * Rounds * Count) return 1; // a message was lost
    std::printf("%.2f million messages a second\n", Count / wholeTime / 1000);
    Report("a message's way, beside protobuf alone", wholeTime / bareTime, 1.3, "times");
    return s_figuresOver > 0;
}
