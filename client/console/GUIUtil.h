#pragma once
#include <string>

/// What developers' panels share. They are drawn with Dear ImGui: see `Panels`.
class GUIUtil {
public:
    /// In pixels, for all panels.
    static float FontSize();
    static void SetFontSize(float pixels);
    /// Fits the font to the screen, once.
    static void SetGUIStyle();

    /// As wide as its panel, and as high as a line unless said otherwise.
    static bool WideButton(const std::string& caption, float height = 0);
    /// A text of any length, a page at a time.
    static void SafeTextArea(std::string_view content);
    /// Says which of so many pages is shown, and leads to others.
    static void PageRow(int& page, int pageCount);

    /// A window over everything, until somebody has read it.
    static void ShowTips(std::string_view content);
};
