#include "game/devtools/HexagonDemo.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

COMPONENT(HexagonDemo)

namespace {
constexpr int Rings = 3;

// The ways to the neighbours of a hexagon that stands on an edge.
constexpr float Radius = 75, Root3 = 1.7320508f, Aside = 1.5f * Radius, Half = Root3 * Radius / 2;
constexpr Vec2 U{0, 2 * Half}, RU{Aside, Half}, RD{Aside, -Half}, D = -U, LD = -RU, LU = -RD;
}

std::vector<Vec2> HexagonDemo::ChangePosCount(int count) {
    std::vector<Vec2> pos{{}};
    for (int ring = 1; ring < count; ++ring) {
        Vec2 at = U * static_cast<float>(ring);
        for (const Vec2 way : {RD, D, LD, LU, U, RU})
            for (int i = 0; i < ring; ++i, at += way) pos.push_back(at);
    }
    return pos;
}

Color HexagonDemo::ColorOf(int index) {
    constexpr Color Black{0, 0, 0}, Blue{0, 0, 1}, Grey{0.5f, 0.5f, 0.5f}, Green{0, 1, 0}, Red{1, 0, 0},
        Yellow{1, 0.92156863f, 0.015686275f}, OfRing[] = {Black, Blue, Grey, Green, Red, Yellow};
    constexpr int LastRing = 99;
    int ring = 0;
    while (ring <= LastRing && index >= GetCount(ring + 1)) ++ring;
    return ring == 0 || ring > LastRing ? Color() : OfRing[ring % std::size(OfRing)];
}

void HexagonDemo::OnStart() {
    m_hexagons.Init(m_scrollRect);
    m_hexagons.RefreshChile = [pos = ChangePosCount(Rings)](UIHexagonRes& cell, int index) {
        cell.GObj().SetName(Str(cell.GObj().Name(), index));
        cell.GObj().SetLocalPosition(pos[static_cast<size_t>(index)]);
        cell.hexagon_Img->SetTint(ColorOf(index));
    };
    m_hexagons.SetCount(GetCount(Rings));
}
