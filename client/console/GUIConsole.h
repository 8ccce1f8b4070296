#pragma once

/// All that the game has logged since `Init`, page by page, and what memory it takes: panels for developers.
class GUIConsole {
public:
    static void Init();
};
