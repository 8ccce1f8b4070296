/*
 * Tests what a character can see, hands out keys for timed calls and cuts marked texts out of a
 * string. `ObjScan` stores a new place and direction and then leaves the test to `PointHitTest`,
 * so later hit tests use that pose too. The managers are shared instances that `Service` provides.
 */
#include "spare/toolbox/scene/EventFactory.h"
#include "engine/object/Service.h"

// Cheap distance tests come first, so the angle is worked out, and `m_fTargetAngle` changed, only
// for points between the circle and the outer radius.
bool EventFactory::ViewScanRange::PointHitTest(Vec2 point) {
    const Vec2 way = point - m_fCenter;
    const float distance = way.Length();
    if (distance > m_fRadius) return false;
    if (distance <= m_fCircleRadius) return true;
    m_fTargetAngle = Degrees(std::atan2(way.x, -way.y));
    // The remainder takes the short way round: from 170 to -170 the difference of -340 becomes 20,
    // which a sector 60 wide still holds.
    const float aside = std::remainder(m_fTargetAngle - m_fDirectAngle, 360.0f);
    return std::abs(aside) <= m_fScanRangeStep / 2;
}

bool EventFactory::ViewScanRange::ObjScan(Vec2 src, Vec2 target, float planeEulerAngle) {
    m_fCenter = src;
    m_fDirectAngle = planeEulerAngle;
    return PointHitTest(target);
}

EventFactory::TickManage& EventFactory::TickManage::Instance() { return Service<TickManage>(); }

uint32_t EventFactory::TickManage::CreateKey() {
    uint32_t key = 0;
    if (m_freeIds.empty()) {
        key = ++m_lastKey;
    } else {
        key = m_freeIds.front();
        m_freeIds.pop();
    }
    m_tickList.insert(key);
    return key;
}

// Only a key that is in use goes back into the queue; one given back twice would otherwise reach
// two callers.
void EventFactory::TickManage::RemoveTickPackage(uint32_t key) {
    if (m_tickList.erase(key) > 0) m_freeIds.push(key);
}

EventFactory::EventPlayerList& EventFactory::EventPlayerList::Instance() { return Service<EventPlayerList>(); }

std::vector<std::string> StringExtends::SplitExtend(std::string_view value, std::string_view startSign,
                                                    std::string_view endSign) {
    std::vector<std::string> texts;
    // Two empty signs would match at the front forever without shortening the text.
    if (startSign.empty() && endSign.empty()) return texts;
    for (;;) {
        const size_t start = value.find(startSign);
        if (start == value.npos) return texts;
        value.remove_prefix(start + startSign.size());
        const size_t end = value.find(endSign);
        if (end == value.npos) return texts;
        texts.emplace_back(value.substr(0, end));
        value.remove_prefix(end + endSign.size());
    }
}
