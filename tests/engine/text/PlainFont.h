#pragma once
#include "engine/text/Font.h"

/// A font with simple measures: Chinese characters are as wide as the size, all others half as wide.
class PlainFont : public Font {
public:
    float Advance(char32_t character, FontStyle) override { return character < 0x2000 ? 0.5f : 1; }
    float LineHeight() const override { return 1; }
    float Middle() const override { return 0.5f; }
    Picture Draw(char32_t, const Pen&) override { return {}; }
};
