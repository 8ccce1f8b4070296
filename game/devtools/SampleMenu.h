#pragma once

/// Opens the sample windows for developers: a tab at the edge of the screen, in every build mode but `Release`.
class SampleMenu {
public:
    static void Init();
};
