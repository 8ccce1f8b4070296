#pragma once

/// The part of the world that a formation has.
class BattleFormation {
public:
    /// Begins at the left and upper edge. Its last two numbers are the right and the lower edge, not sizes.
    struct Bounds {
        float x, y, width, height;
        bool operator==(const Bounds&) const = default;
    };
    /// What the main camera sees.
    static Bounds GetWorldBoundingBox();
};
