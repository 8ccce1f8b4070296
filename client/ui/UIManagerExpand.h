#pragma once

class UIWindowBase;

/// What windows do at each opening: their music plays, and their texts take the present language.
struct UIManagerExpand {
    static void OnOpenAction(const UIWindowBase& window);
};

/// The way back to the main screen, which many screens take when they close.
struct UIWIndowBaseExpand {
    static void Close();
};
