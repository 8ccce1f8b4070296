#include "practice/campaign/Functions.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/func_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Gift.h"
#include "tables/func.h"

using namespace proto;

namespace practice {
namespace {
struct Functions {
    std::vector<int> open; // rows of the table func
};
DESCRIBE(Functions, open)

bool IsOpen(Player& player, const funcCSVData& row) {
    return static_cast<uint32_t>(player.Of<Profile>().level) >= row.limitlevel &&
           (row.limitmissionid == 0 || HasWon(player, static_cast<int>(row.limitmissionid)));
}

/// Opens the functions whose conditions are met, or all functions, and returns which were new.
GCFuncUpdateBuf Open(Player& player, bool all = false) {
    GCFuncUpdateBuf news;
    std::vector<int>& open = player.Of<Functions>().open;
    for (const funcCSVData& row : DataBasePlus::GetDicInt<funcCSVData>()) {
        if (std::ranges::find(open, row.Id) != open.end() || !(all || IsOpen(player, row))) continue;
        open.push_back(row.Id);
        news.add_funcinfolist()->set_functype(row.Id);
    }
    return news;
}

void ListFunctions(Player& player, GCFuncListBuf& list) {
    Open(player);
    for (const int id : player.Of<Functions>().open) list.add_funcinfolist()->set_functype(id);
}

void TellOfNew(Player& player, Replies& replies) {
    if (const GCFuncUpdateBuf news = Open(player); news.funcinfolist_size() > 0) replies.Add(news);
}
void AfterLevel(Player& player, const LevelReached&, Replies& replies) { TellOfNew(player, replies); }
void AfterVictory(Player& player, const MissionWon&, Replies& replies) { TellOfNew(player, replies); }

const Feature s_functions{ListFunctions, AfterLevel, AfterVictory};
}

void OpenAllFunctions(Player& player, Replies& replies) { replies.Add(Open(player, true)); }
}
