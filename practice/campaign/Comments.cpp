/*
 * Stores the comments that players leave at places of a story, and lists, adds, likes and reports
 * them on request. They sit in one list of the world, shared by its players, and those of a place
 * are found by comparing the text that PlaceOf builds from the request. Listing a place without
 * comments fills it first, so even a read can change the stored list.
 */
#include "message/proto/bulletscreen_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "practice/company/Islanders.h"

using namespace proto;

namespace practice {
namespace {
constexpr int AlwaysThere = 5; // comments of islanders at each place of a story

struct Comment {
    int64_t id, author, createTime;
    std::string place, content;
    int position = 0, likes = 0;
};
DESCRIBE(Comment, id, author, createTime, place, content, position, likes)
struct Comments { // of all players
    std::vector<Comment> all;
    // Add raises it before use, so the first id is 1.
    int64_t last = 0;
};
DESCRIBE(Comments, all, last)

template<class Ask> std::string PlaceOf(const Ask& ask) {
    return Str(ask.chapter(), "/", ask.section(), "/", ask.performance());
}

// The parts of the place come from the request, as a comment keeps them only as joined text. The
// request must therefore be for the comment's own place.
template<class Place> BulletScreenInfo Show(const Comment& comment, const Place& place) {
    BulletScreenInfo info;
    info.set_bulletscreenid(comment.id);
    info.set_chapter(place.chapter());
    info.set_section(place.section());
    info.set_performance(place.performance());
    info.set_authorid(comment.author);
    info.set_position(static_cast<BulletScreenPositionEnum>(comment.position));
    info.set_content(comment.content);
    info.set_likenum(comment.likes);
    info.set_createtime(comment.createTime);
    return info;
}

// The reference points into the vector, so use it before the next Add, which may move the
// elements.
Comment& Add(World& world, int64_t author, const std::string& place, const std::string& content, int position) {
    Comments& comments = world.Of<Comments>();
    return comments.all.emplace_back(Comment{++comments.last, author, world.Now(), place, content, position});
}

void List(Player& player, const CGBulletScreenListBuf& ask, Replies& replies) {
    World& world = player.world;
    const std::string place = PlaceOf(ask);
    // Once a place has a comment, even a single one by a player, nothing is filled in any more.
    if (std::ranges::count(world.Of<Comments>().all, place, &Comment::place) == 0)
        for (int i = 0; i < AlwaysThere; ++i)
            Add(world, world.Pick(Islanders()).uuid, place, PickText(world, "bullets"), NORMAL);
    GCBulletScreenListBuf answer;
    for (const Comment& comment : world.Of<Comments>().all)
        if (comment.place == place) *answer.add_bulletscreeninfolist() = Show(comment, ask);
    replies.Add(answer);
}

void Write(Player& player, const CGSendBulletScreenBuf& ask, Replies& replies) {
    if (ask.content().empty()) throw Refused(GAME_INPUT_NULL_LANG_TYPE);
    GCSendBulletScreenBuf answer;
    *answer.mutable_bulletscreeninfo() =
        Show(Add(player.world, player.uuid, PlaceOf(ask), ask.content(), ask.position()), ask);
    replies.Add(answer);
}

Comment& Find(World& world, int64_t id) {
    for (Comment& comment : world.Of<Comments>().all)
        if (comment.id == id) return comment;
    throw Refused(ITEM_NOT_EXIST_LANG_TYPE);
}
void Like(Player& player, const CGLikeBulletScreenBuf& ask, Replies& replies) {
    GCLikeBulletScreenBuf answer;
    answer.set_bulletscreenid(ask.bulletscreenid());
    answer.set_likenum(++Find(player.world, ask.bulletscreenid()).likes);
    replies.Add(answer);
}
void Report(Player& player, const CGReportBulletScreenBuf& ask, Replies& replies) {
    // Called for its refusal of an unknown id; the comment itself stays as it is.
    Find(player.world, ask.bulletscreenid());
    GCReportBulletScreenBuf answer;
    answer.set_bulletscreenid(ask.bulletscreenid());
    answer.set_report(1);
    replies.Add(answer);
}

const Feature s_comments{List, Write, Like, Report};
}
}
