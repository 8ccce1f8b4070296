#pragma once
#include "message/proto/common_message_desc.pb.h"
#include "practice/Feature.h"

namespace practice {

/// Asks yes or no in a window of the client, whose text has a place for the number.
void AskPlayer(proto::ClientHitWindowType window, proto::OptionDlgType type, int64_t number, const std::string& tag,
               Replies& replies);

/// The player answered the question of that tag.
struct OptionSelected {
    std::string tag;
    bool isYes;
};
}
