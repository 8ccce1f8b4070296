#pragma once
#include "client/messaging/Login.h"
#include "client/toolbox/scene/UIRectPlus.h"
#include "engine/object/Describe.h"
#include <set>
#include <string>

namespace proto {
class GCRedPointListBuf;
class GCRedPointUpdateBuf;
enum RedPointType : int;
}

/// What on the main screens can carry a red dot. Their buttons' names begin so: "BagEntry_btn_6".
enum class MainInterfaceRPEntry {
    UnknownType,
    LevelEntry,
    BagEntry,
    CardEntry,
    QuestEntry,
    MailEntry,
    DrawEntry,
    TowerEntry,
    StarEntry
};
DESCRIBE_ENUM(MainInterfaceRPEntry, UnknownType, LevelEntry, BagEntry, CardEntry, QuestEntry, MailEntry, DrawEntry,
              TowerEntry, StarEntry)

enum class RedDotType { Dot, ExclamationMark, New };

/// Knows which buttons carry a red dot. The server sends the whole list (OP_GET_RED_POINT) and each change
/// (OP_GET_RED_POINT_UPDATE); a feature that can tell by itself sets its own type.
class RedDotManage : public OfLogin<RedDotManage> {
public:
    /// Whether the button carries a dot.
    static bool CheckRedPointStatus(MainInterfaceRPEntry entry);
    static bool IsDue(proto::RedPointType type) { return Instance().m_due.contains(type); }
    static void Set(proto::RedPointType type, bool isDue);

    // Draws a badge on any rectangle, for what has none in its template. It is the direct child "RedDot".
    /// Shows the badge that is there, unchanged, or makes one.
    static void AddRedDot(RedDotType type, UIRect& rect, UIRectPlus::Edge edge);
    /// Gives it another picture and place, and leaves it hidden if it is.
    static void ChangeRedDot(RedDotType type, UIRect& rect, UIRectPlus::Edge edge);
    static void RemoveRedDot(const UIRect& rect);

    /// What a feature remembers of its dots on this device: a text for each type and player, empty at first. Before
    /// `OP_PLAYER_KNOWN` nothing is kept: then each feature reads it, and saves what has come meanwhile.
    static std::string GetRedDotIOData(proto::RedPointType type);
    static void SaveRedDotIO(proto::RedPointType type, std::string_view txt);
    static void ClearRedDotIO(proto::RedPointType type);

    void ReceiveList(const proto::GCRedPointListBuf& list);
    void ReceiveUpdate(const proto::GCRedPointUpdateBuf& update);

private:
    /// The player's record, named as in older games. A name may hold anything, and this one becomes a file's. When the
    /// player gets another name, it does too.
    static const std::string& Record();

    std::string m_record;
    std::set<proto::RedPointType> m_due;
    std::set<proto::RedPointType> m_listed; // counts from the first update on
    int m_drawn = 0;
};
