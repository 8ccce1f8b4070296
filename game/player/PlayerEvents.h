#pragma once
#include "client/events/EventCode.h"

namespace proto {
class GCChangeNameBuf;
class GCOpenChangeNameDlgBuf;
class GCRandomNameBuf;
}

// Events about the player's name, attributes, currencies and unlocked functions.
inline constexpr EventCode<proto::GCRandomNameBuf> OP_NAME_GETRONDOMNAME{2301};
inline constexpr EventCode<proto::GCChangeNameBuf> OP_NAME_CHANGENAME{2302};
inline constexpr EventCode<proto::GCOpenChangeNameDlgBuf> OP_NAME_OPENCHANGENAMEDLG{2303};
// Diamonds and star dust are one event: whoever hears of one hears of both.
inline constexpr EventCode<> OP_CHANGE_GOLDCOIN{4201}, OP_CHANGE_DIAMOND{4202}, OP_CHANGE_HERORESOLVE{4202},
    OP_CHANGE_VITALITY{4203}, OP_CHANGE_EXPERIENCE{4213}, OP_CHANGE_LEVEL_UP{4215}, OP_CHANGE_ATTRIBUTE_STRING{4216},
    OP_CHANGE_ATTRIBUTE_NUMBER{4217}, OP_CHANGE_POWER_TIP{4221}, OP_FUNC_UPDAT{4224}, OP_MAINBTN_UPDATE{4226};
/// The server has told who plays, or a new name: what this device remembers of the player can be read.
inline constexpr EventCode<> OP_PLAYER_KNOWN{4228};
