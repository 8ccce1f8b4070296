#include "client/tables/DataBasePlus.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/Feature.h"
#include "tables/filterName.h"
#include "tables/languageTW.h"

using namespace proto;

namespace practice {
namespace {
struct NameTexts { // the first and the last text of each half
    std::array<int, 2> front, back;
};
DESCRIBE(NameTexts, front, back)

std::string RandomName(World& world) {
    const auto texts = DataBasePlus::GetDicInt<languageTWCSVData>();
    const auto pick = [&](const std::array<int, 2>& range) {
        return texts.At(range[0] + world.Roll(range[1] - range[0] + 1)).text;
    };
    const auto& names = Data<NameTexts>("places", "names");
    return pick(names.front) + pick(names.back);
}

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
