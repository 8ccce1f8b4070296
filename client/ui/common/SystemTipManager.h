#pragma once
#include <cstdint>
#include <string>

namespace proto {
class GCSystemMessageBuf;
}

/// Shows the server's messages to the player, in the words of the table sys_lang_sheet.
///
/// The text's places are filled by the message's arguments: "1|2|100" is 100 of the currency 2, "2|1001|3" three of
/// the item 1001, "4|text" a text, "5|24001" the text of that row. Several arguments fill a place each, and only the
/// last two kinds can. An argument that can't be read is logged, and nothing shows.
struct SystemTipManager {
    static void ShowTip(const proto::GCSystemMessageBuf& data);
    /// One that has no places, by its number.
    static void ShowTip(int32_t content);
    /// Of a failure the server tells a number and words: the text of that number, or else its own words.
    static void ShowFailure(int32_t number, const std::string& words);
};
