#include "message/proto/redpoint_message_desc.pb.h"
#include "practice/company/Marks.h"

using namespace proto;

namespace practice {
namespace {
struct KnownMarks {
    std::map<int, std::string> marks; // that the client has heard of
};
DESCRIBE(KnownMarks, marks)

std::map<int, std::string> Marks(Player& player) {
    std::map<int, std::string> marks;
    Replies none(player);
    Announce(player, FindMarks{marks}, none);
    return marks;
}

template<class List> void Write(const std::map<int, std::string>& marks, List& list) {
    for (const auto& [type, detail] : marks) {
        RedPointInfo& info = *list.add_redpointinfolist();
        info.set_type(static_cast<RedPointType>(type));
        info.set_redpointstatus(RED_POINT_STATUS_OPEN);
        info.set_redpointnum(1);
        info.set_param(detail);
    }
}

void ListMarks(Player& player, GCRedPointListBuf& list) {
    player.Of<KnownMarks>().marks = Marks(player);
    Write(player.Of<KnownMarks>().marks, list);
}
void UpdateMarks(Player&, GCRedPointUpdateBuf&) {} // clients draw the marks once both have come

/// Tells of marks that are new or say something else than before.
void TellOfNew(Player& player, const TimePassed&, Replies& replies) {
    if (!player.isOnline) return;
    const std::map<int, std::string> marks = Marks(player);
    auto& known = player.Of<KnownMarks>().marks;
    if (marks == known) return;
    GCRedPointUpdateBuf update;
    std::map<int, std::string> news;
    std::ranges::set_difference(marks, known, std::inserter(news, news.end()));
    known = marks;
    Write(news, update);
    if (!news.empty()) replies.Add(update);
}

const Feature s_redPoints{ListMarks, UpdateMarks, TellOfNew};
}
}
