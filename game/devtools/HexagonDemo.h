#pragma once
#include "client/ui/UIBaseScenode.h"
#include "client/ui/lists/UIList.h"

struct UIHexagonRes : UIBaseNilc {
    static constexpr std::string_view NamePath = "HexagonRes";
    Ref<Image> hexagon_Img;
};
DESCRIBE(UIHexagonRes, hexagon_Img)

/// A field of hexagons around a middle one, each ring in its colour.
class HexagonDemo : public Component {
public:
    /// How many lie in so many rings, the middle being the first.
    static int GetCount(int num) { return num > 0 ? 1 + 3 * num * (num - 1) : 1; }
    /// Where they lie: ring after ring, each clockwise from the top.
    static std::vector<Vec2> ChangePosCount(int count);
    static Color ColorOf(int index);

private:
    SETTINGS(HexagonDemo, m_scrollRect)
    void OnStart() override;

    Ref<ScrollView> m_scrollRect;
    UIList<UIHexagonRes> m_hexagons;
};
