#include "practice/company/Islanders.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/base_message_desc.pb.h"
#include "message/proto/chat_message_desc.pb.h"
#include "message/proto/common_message_desc.pb.h"
#include "practice/Commands.h"
#include "practice/Data.h"
#include "practice/company/Chat.h"
#include "practice/company/Names.h"
#include "tables/character.h"
#include "tables/languageTW.h"

using namespace proto;

namespace practice {
namespace {
constexpr int64_t AnswerAfter = 2'000, SomethingNewAfter = 60'000;

struct Talk { // in the world channel
    int64_t answersAt = 0, nextAt = 0;
    bool isGreeted = false;
};
DESCRIBE(Talk, answersAt, nextAt, isGreeted)

struct Greeting { // what everybody answers alike
    std::string heard;
    int answer;
};
DESCRIBE(Greeting, heard, answer)
const Greeting& Hello() { return Data<Greeting>("places", "greeting"); }

constexpr int CommandScope = 4; // no channel: a developer's command
constexpr int LongestLine = 50;
constexpr int NobodyThere = 41004; // a row of the table sys_lang_sheet

GCChatMsgBuf Line(World& world, int64_t speaker, const std::string& text) {
    const RoleInfo from = ShowRole(world, speaker);
    GCChatMsgBuf line;
    line.set_scope(WORLD);
    line.set_fromroleuuid(Str(from.roleuuid()));
    line.set_fromrolename(from.name());
    line.set_fromrolehead(from.head());
    line.set_fromroleheadframe(from.headframe());
    line.set_content(text);
    return line;
}
void Say(Player& player, int64_t speaker, const std::string& text, Replies& replies) {
    const GCChatMsgBuf line = Line(player.world, speaker, text);
    for (Player* listener : player.world.Online()) replies.Add(*listener, line);
}

std::string TextOf(int id) { return DataBasePlus::GetDicInt<languageTWCSVData>().At(id).text; }

/// The texts answer each other, so they come in their order, one a minute.
std::string LineIn(const World& world, int minutes) {
    const auto& [first, last] = Data<std::array<int, 2>>("places", "chat");
    return TextOf(first + static_cast<int>((world.Now() / SomethingNewAfter + minutes) % (last - first + 1)));
}

constexpr int Overheard = 5;

/// The last lines before the player came.
void Overhear(Player& player, std::vector<GCChatMsgBuf>& lines) {
    if (player.isReturning) return;
    for (int i = 0; i < Overheard; ++i)
        lines.push_back(Line(player.world, Islanders()[i % Islanders().size()].uuid, LineIn(player.world, i)));
}

/// The answer is a line of chat that only the developer hears.
void Command(Player& player, const std::string& command, Replies& replies) {
    RunCommand(player, command, replies);
    GCChatMsgBuf done;
    done.set_scope(PRIVATE);
    done.set_content(command);
    replies.Add(done);
}

void Hear(Player& player, const CGChatMsgBuf& ask, Replies& replies) {
    if (ask.scope() == CommandScope) return Command(player, ask.content(), replies);
    if (ask.scope() != WORLD) throw Refused(CHAT_PLAYER_NOT_ONLINE_LANG_TYPE);
    if (ask.content().empty()) throw Refused(GAME_INPUT_NULL_LANG_TYPE);
    RefuseLongerThan(ask.content(), LongestLine);
    Say(player, player.uuid, ask.content(), replies);
    Talk& talk = player.Of<Talk>();
    talk.answersAt = player.world.Now() + AnswerAfter;
    talk.isGreeted = ask.content().find(Hello().heard) != std::string::npos;
    Announce(player, Spoke{}, replies);
}

/// An islander answers the player, and now and then one says something unasked.
void Chat(Player& player, const TimePassed&, Replies& replies) {
    if (!player.isOnline) return;
    Talk& talk = player.Of<Talk>();
    const int64_t now = player.world.Now();
    if (talk.nextAt == 0) talk.nextAt = now + SomethingNewAfter;
    const bool answers = talk.answersAt && talk.answersAt <= now;
    if (!answers && talk.nextAt > now) return;
    const std::string line = !answers         ? LineIn(player.world, Overheard - 1)
                             : talk.isGreeted ? TextOf(Hello().answer)
                                              : PickText(player.world, "chat");
    talk = {.nextAt = now + SomethingNewAfter};
    Say(player, player.world.Pick(Islanders()).uuid, line, replies);
}

const Feature s_islanders{Hear, Overhear, Chat};
}

const std::vector<Islander>& Islanders() {
    static const std::vector<Islander> all = [] {
        std::vector<Islander> islanders;
        const auto heroes = DataBasePlus::GetDicInt<characterCSVData>();
        for (const int hero : {502, 802, 1302, 602, 1402, 902}) {
            const auto index = static_cast<int>(islanders.size());
            if (const characterCSVData* row = heroes.Find(hero))
                islanders.push_back({FirstIslander + index, row->C_name, 8 + 3 * index, hero});
        }
        return islanders;
    }();
    return all;
}

RoleInfo ShowRole(World& world, int64_t uuid) {
    RoleInfo role;
    role.set_roleuuid(uuid);
    if (const auto islander = std::ranges::find(Islanders(), uuid, &Islander::uuid); islander != Islanders().end()) {
        role.set_name(islander->name);
        role.set_level(islander->level);
        role.set_head(islander->head);
        return role;
    }
    Player* player = world.Find(uuid);
    if (!player) throw Refused(NobodyThere);
    const Profile& profile = player->Of<Profile>();
    role.set_name(profile.name);
    role.set_level(profile.level);
    role.set_head(profile.head);
    role.set_headframe(profile.headFrame);
    return role;
}

std::string PickText(World& world, const std::string& range) {
    const auto& [first, last] = Data<std::array<int, 2>>("places", range);
    return TextOf(first + world.Roll(last - first + 1));
}
}
