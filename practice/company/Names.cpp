#include "practice/company/Names.h"
#include "client/tables/DataBasePlus.h"
#include "engine/text/Utf8.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/company/Islanders.h"
#include "tables/filterName.h"

using namespace proto;

namespace practice {
namespace {
std::string RandomName(World& world) { return PickText(world, "namesFront") + PickText(world, "namesBack"); }

constexpr int Shortest = 4, Longest = 16;

int Length(const std::string& text) {
    int length = 0;
    for (size_t at = 0; at < text.size();) length += Utf8::Next(text, at) < 128 ? 1 : 2;
    return length;
}

/// Whether it has only signs that clients allow, none of which is a tag's: ASCII letters and digits, "-", and Chinese
/// characters.
bool IsPlain(const std::string& name) {
    for (size_t at = 0; at < name.size();) {
        const char32_t sign = Utf8::Next(name, at);
        const bool isLetter = sign < 128 && (std::isalnum(static_cast<int>(sign)) || sign == '-');
        if (!isLetter && !(0x4E00 <= sign && sign <= 0x9FBB)) return false;
    }
    return true;
}

void TakeFirstName(Player& player, const NewPlayer&, Replies&) { player.Of<Profile>().name = RandomName(player.world); }

void OfferName(Player& player, const CGRandomNameBuf&, Replies& replies) {
    GCRandomNameBuf answer;
    answer.set_randomname(RandomName(player.world));
    replies.Add(answer);
}

void OpenNames(Player&, const CGOpenChangeNameDlgBuf&, Replies& replies) { replies.Add(GCOpenChangeNameDlgBuf()); }

void Rename(Player& player, const CGChangeNameBuf& ask, Replies& replies) {
    if (Length(ask.name()) < Shortest) throw Refused(GAME_INPUT_TOO_SHORT_LANG_TYPE, {Str("4|", Shortest / 2)});
    RefuseLongerThan(ask.name(), Longest);
    if (!IsPlain(ask.name())) throw Refused(GAME_INPUT_ERROR1_LANG_TYPE);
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

void RefuseLongerThan(const std::string& text, int most) {
    if (Length(text) > most) throw Refused(GAME_INPUT_TOO_LONG_LANG_TYPE, {Str("4|", most / 2)});
}
}
