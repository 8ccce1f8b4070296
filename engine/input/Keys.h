#pragma once
#include "engine/object/Math.h"
#include "engine/object/Signal.h"
#include <string>

/// What the keyboard, or whatever stands in for it, reports.
struct KeyInput {
    enum Kind : uint8_t {
        Down, // also again and again while the key is held
        Up,
        Text,     // typed and settled
        Composing // an input method's draft, which is not part of the text yet; empty when it is done
    } kind;
    std::string text; // the key's name, such as "A", "F2", "Left" or "Return", or what was typed, in UTF-8
    bool control = false, shift = false; // held at the same time
};

/// The keys of the device, worked off at the start of each frame.
class Keys {
public:
    /// The code that reads the device, or a test, reports every change here.
    static void Push(KeyInput input);
    static Signal<const KeyInput&>& Happened();

    static bool IsDown(std::string_view key);
    /// Went down in this frame.
    static bool IsPressedNow(std::string_view key);

    /// Asks the device for typed text, with a keyboard on the screen where there is no other; `place` is where it goes,
    /// in pixels, so that nothing covers it. Told through `TypingChanged`.
    static void StartTyping(Rect place);
    static void StopTyping();
    /// Where text goes, or none when nobody wants any.
    static Signal<const Rect*>& TypingChanged();
};
