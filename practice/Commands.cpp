#include "practice/Commands.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Data.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Functions.h"
#include "practice/campaign/Guide.h"
#include "practice/company/Mail.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Gift.h"
#include "practice/heroes/Heroes.h"
#include "tables/character.h"
#include "tables/item.h"

using namespace proto;

namespace practice {
namespace {
constexpr int LetterWithout = 2, LetterWith = 10;

/// Whole numbers after the command's name; refuses when there are fewer.
class Arguments {
public:
    explicit Arguments(std::vector<std::string_view> words) : m_words(std::move(words)) {}
    int operator[](size_t index) const {
        const auto number = index < m_words.size() ? ParseNumber<int>(m_words[index]) : std::nullopt;
        if (!number) throw Refused();
        return *number;
    }
    size_t Count() const { return m_words.size(); }

private:
    std::vector<std::string_view> m_words;
};

int CurrencyOf(int moneyType) {
    static const std::map<int, int> currencies{{1, Diamonds}, {2, Gold}, {4, Stamina}, {5, HeroExperience}};
    const auto found = currencies.find(moneyType);
    if (found == currencies.end()) throw Refused();
    return found->second;
}

template<class Row> int Known(int id) {
    if (!DataBasePlus::GetDicInt<Row>().Find(id)) throw Refused();
    return id;
}

using Command = void (*)(Player& player, const Arguments& arguments, Replies& replies);
const std::map<std::string_view, Command> Commands{
    {"!givemoney",
     [](Player& player, const Arguments& a, Replies& replies) {
         Give(player, {.currency = {{CurrencyOf(a[0]), a[1]}}}, replies);
     }},
    {"!costmoney", [](Player& player, const Arguments& a, Replies&) { player.Pay(CurrencyOf(a[0]), a[1]); }},
    {"!giveitem", [](Player& player, const Arguments& a,
                     Replies& replies) { AddItem(player, Known<itemCSVData>(a[0]), a[1], replies); }},
    {"!givehero",
     [](Player& player, const Arguments& a, Replies& replies) {
         PlaceHero(player, AddHero(player, Known<characterCSVData>(a[0]), SYS_DROP, replies).uuid, a[1], replies);
     }},
    {"!passmission",
     [](Player& player, const Arguments& a, Replies& replies) {
         PassUpTo(player, a[0] == HardMode ? HardMode : NormalMode, a[1], replies);
     }},
    {"!guide", [](Player& player, const Arguments&, Replies&) { EndGuides(player); }},
    {"!func", [](Player& player, const Arguments&, Replies& replies) { OpenAllFunctions(player, replies); }},
    {"!addexp",
     [](Player& player, const Arguments& a, Replies& replies) {
         Give(player, {.experience = {{1, a[0]}}}, replies);
     }},
    {"!addmail",
     [](Player& player, const Arguments& a, Replies& replies) {
         const bool hasItem = a.Count() > 1;
         SendMail(player, hasItem ? LetterWith : LetterWithout, {player.Of<Profile>().name},
                  hasItem ? Gift{.item = {{Known<itemCSVData>(a[1]), 1}}} : Gift{}, replies);
     }},
};
}

void RunCommand(Player& player, std::string_view command, Replies& replies) {
    std::vector<std::string_view> words = StringPlus::SplitDelimiter(' ', command);
    const auto found = words.empty() ? Commands.end() : Commands.find(words.front());
    if (found == Commands.end()) throw Refused();
    words.erase(words.begin());
    found->second(player, Arguments(std::move(words)), replies);
}

void Settle(Player& guest) {
    LetTimePass(guest);
    guest.Of<Profile>().isNamed = true;
    for (const std::string& command : Data<std::vector<std::string>>("people", "settled"))
        Happen(guest, [&](Replies& replies) { RunCommand(guest, command, replies); });
}
}
