#pragma once

/// What a developer sees first: begin, replay a recording, or look through the files that the game has kept.
class DevelopMenu {
public:
    static void Open();
    static void Close();
};
