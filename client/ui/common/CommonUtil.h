#pragma once
#include <string>
#include <string_view>

class Image;
class Text;

/// Small things that every screen needs.
namespace CommonUtil {
/// A short text that goes by itself.
void ShowTip(std::string_view message);
/// A text that stays until the player has read it.
void ShowMessageBox(std::string message);

/// Without its colours, and with them again.
void ImageGray(Image& image);
void ImageColor(Image& image);

/// How wide the text is at size 28, whatever its own.
float GetTextWidth(const Text& sText);
}
