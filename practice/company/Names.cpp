#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/company/Islanders.h"
#include "tables/filterName.h"

using namespace proto;

namespace practice {
namespace {
std::string RandomName(World& world) { return PickText(world, "namesFront") + PickText(world, "namesBack"); }

/// Letters count as one, all others as two.
int Length(const std::string& name) {
    int length = 0;
    for (const char c : name) length += static_cast<int8_t>(c) >= 0 ? 1 : (c & 0x40) != 0 ? 2 : 0;
    return length;
}

void TakeFirstName(Player& player, const NewPlayer&, Replies&) { player.Of<Profile>().name = RandomName(player.world); }

void OfferName(Player& player, const CGRandomNameBuf&, Replies& replies) {
    GCRandomNameBuf answer;
    answer.set_randomname(RandomName(player.world));
    replies.Add(answer);
}

void OpenNames(Player&, const CGOpenChangeNameDlgBuf&, Replies& replies) { replies.Add(GCOpenChangeNameDlgBuf()); }

void Rename(Player& player, const CGChangeNameBuf& ask, Replies& replies) {
    if (Length(ask.name()) < 4) throw Refused(GAME_INPUT_TOO_SHORT_LANG_TYPE);
    if (Length(ask.name()) > 16) throw Refused(GAME_INPUT_TOO_LONG_LANG_TYPE);
    for (const filterNameCSVData& word : DataBasePlus::GetList<filterNameCSVData>())
        if (!word.dirtywords.empty() && ask.name().find(word.dirtywords) != std::string::npos)
            throw Refused(GAME_INPUT_ERROR1_LANG_TYPE);
    for (Player* other : player.world.Everybody())
        if (other != &player && other->Of<Profile>().name == ask.name())
            throw Refused(DUPLICATE_ROLE_NAME_LANG_TYPE, {"4|" + ask.name()});
    Profile& profile = player.Of<Profile>();
    profile.name = ask.name();
    profile.isNamed = true;
    GCChangeNameBuf answer;
    answer.set_name(ask.name());
    replies.Add(answer);
}

const Feature s_names{TakeFirstName, OfferName, OpenNames, Rename};
}
}
