/*
 * Registers the template settings that create and style a Text. Each style word is paired with a
 * reader that changes one part of a TextStyle; the setting copies the node's present style, lets
 * the reader alter the copy and sets it back, so several words on one node add up. Edge and shadow
 * start from a fresh value each time instead and replace what was there. Whichever word comes
 * first adds the Text.
 */
#include "engine/scene/Template.h"
#include "engine/text/Text.h"

// What templates can say of texts. docs/TEMPLATES.md lists all of it.

namespace {
// The cast holds only while AlignWord and Align list their places in the same order: `bottom_left`
// and LowerLeft are both 6.
void ReadAlign(const Value& value, TextStyle& style) { style.align = static_cast<Align>(ReadAs<AlignWord>(value)); }

template<FontStyle Flag> void ReadFontStyle(const Value& value, TextStyle& style) {
    // Takes out its own flag alone, so `italic: true` after `bold: true` keeps the bold.
    const int flag = static_cast<int>(Flag), rest = static_cast<int>(style.fontStyle) & ~flag;
    style.fontStyle = static_cast<FontStyle>(rest | (ReadAs<bool>(value) ? flag : 0));
}

/// `fit: true` or `fit: [smallest, largest]`.
void ReadFit(const Value& value, TextStyle& style) {
    // A plain bool leaves minSize and maxSize as they were; with maxSize 0 the text then grows up
    // to its ordinary size.
    if (!value.IsList()) return Read(value, style.fit);
    const auto [smallest, largest] = ReadAs<std::array<float, 2>>(value);
    style.fit = true;
    style.minSize = smallest;
    style.maxSize = largest;
}

/// `edge: true` for the usual dark one, `edge: 0.3` for another width, `edge: "#4A2412"` for another colour, or both.
void ReadEdge(const Value& value, TextEdge& edge) {
    constexpr float Usual = 0.2f;
    if (value.IsMap()) return Read(value, edge);
    // Gives the usual width and the default colour first, so a colour alone still yields an edge
    // of 0.2.
    edge = {Usual};
    if (const bool* on = value.As<bool>())
        edge.width = *on ? Usual : 0;
    else if (value.IsText())
        Read(value, edge.color);
    else
        Read(value, edge.width);
}

/// `shadow: true`, `shadow: [right, up]`, or both members.
void ReadShadow(const Value& value, TextShadow& shadow) {
    constexpr Vec2 Usual{0, -3};
    if (value.IsMap()) return Read(value, shadow);
    shadow = {Usual};
    if (const bool* on = value.As<bool>())
        shadow.offset = *on ? Usual : Vec2();
    else
        Read(value, shadow.offset);
}

using ReadStyle = void (*)(const Value& value, TextStyle& style);
#define MEMBER(member) [](const Value& value, TextStyle& style) { Read(value, style.member); }
// The word `font` sets the size; the font itself is `typeface`.
constexpr std::pair<std::string_view, ReadStyle> StyleWords[] = {
    {"font", MEMBER(size)},
    {"typeface", MEMBER(font)},
    {"bold", ReadFontStyle<FontStyle::Bold>},
    {"italic", ReadFontStyle<FontStyle::Italic>},
    {"align", ReadAlign},
    {"line_spacing", MEMBER(lineSpacing)},
    {"letter_spacing", MEMBER(letterSpacing)},
    {"wrap", MEMBER(wrap)},
    {"truncate", MEMBER(truncate)},
    {"rich", MEMBER(rich)},
    {"fit", ReadFit},
};
#undef MEMBER

// The value is of no interest; initialising it is what runs the registration.
const bool s_added = [] {
    TemplateWords::AddSetting(
        "text", [](Scenode& node, const Value& value) { node.GetOrAdd<Text>().SetText(ReadAs<std::string>(value)); });
    for (const auto& [word, read] : StyleWords)
        TemplateWords::AddSetting(std::string(word), [read](Scenode& node, const Value& value) {
            Text& text = node.GetOrAdd<Text>();
            TextStyle style = text.Style();
            read(value, style);
            text.SetStyle(style);
        });
    TemplateWords::AddSetting("edge", [](Scenode& node, const Value& value) {
        TextEdge edge;
        ReadEdge(value, edge);
        node.GetOrAdd<Text>().SetEdge(edge);
    });
    TemplateWords::AddSetting("shadow", [](Scenode& node, const Value& value) {
        TextShadow shadow;
        ReadShadow(value, shadow);
        node.GetOrAdd<Text>().SetShadow(shadow);
    });
    return true;
}();
}
