#pragma once
#include "engine/object/Handler.h"
#include "engine/object/Math.h"
#include <map>
#include <queue>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// Helpers for scenes that are seen from above: which characters see each other, and keys for timed calls.
namespace EventFactory {
/// What a character sees: a sector in front, and a circle around in which everything is seen. Angles are degrees, 0 is
/// down and 90 is right.
struct ViewScanRange {
    Vec2 m_fCenter;
    float m_fDirectAngle = 0;
    float m_fScanRangeStep = 0; // the sector's width
    float m_fRadius = 0, m_fCircleRadius = 0;
    float m_fTargetAngle = 0; // where the last point was that only the sector could hit

    void setAngleStep(float degrees) { m_fScanRangeStep = std::clamp(degrees, 0.0f, 150.0f); }
    bool PointHitTest(Vec2 point);
    /// From a new place, in a new direction.
    bool ObjScan(Vec2 src, Vec2 target, float planeEulerAngle);
};

/// Keys for timed calls. A key that is given back is given out again first.
class TickManage {
public:
    static TickManage& Instance();
    uint32_t CreateKey();
    void RemoveTickPackage(uint32_t key);

private:
    std::set<uint32_t> m_tickList;
    std::queue<uint32_t> m_freeIds;
    uint32_t m_lastKey = 0;
};

/// The characters that a player knows about.
struct EventPlayerList {
    using Players = std::map<uint32_t, Ref<Tracked>>;
    Players enemyList, friendlyList, radarList;

    static EventPlayerList& Instance();
};
/// What an event can change in those lists.
struct EventTriggerManage : EventPlayerList {
    bool removeEnemy() { return true; }
};

/// Something that happened to a character.
struct EventObject {
    std::string Describe;
    int Opcode = 0;
    bool IsPassed = false;
};

/// Empty handlers, where a game could react to a character that comes into view or stays there.
struct EventListenerProcess {
    static void First_View_Handler(const Ref<Tracked>&, const EventObject&) {}
    static void STAY_IN_VIEW_Handler(const Ref<Tracked>&, const EventObject&) {}
};
/// Makes listeners for what happens to a character.
struct EventTools {
    using Listener = Handler<const EventObject&>;
    static Listener createEventListener(Ref<Tracked> src) {
        return [src](const EventObject& event) { EventListenerProcess::First_View_Handler(src, event); };
    }
};
}

namespace StringExtends {
/// Every text between a start sign and the next end sign: "a[x]b[y]" holds x and y.
std::vector<std::string> SplitExtend(std::string_view value, std::string_view startSign, std::string_view endSign);
}
