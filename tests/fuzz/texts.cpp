// sources: client/values/Fill.cpp engine/device/Files.cpp engine/object/Math.cpp engine/object/Value.cpp
// sources: engine/text/LineBreaks.cpp engine/text/MarkedText.cpp engine/text/TextLayout.cpp engine/text/Utf8.cpp
// libraries: yaml-cpp
#include "client/values/Fill.h"
#include "engine/device/Files.h"
#include "engine/text/TextLayout.h"
#include "tests/engine/text/PlainFont.h"

const std::shared_ptr<Font>& Font::Default() {
    static const std::shared_ptr<Font> font = std::make_shared<PlainFont>();
    return font;
}

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    Files::Write("corpus/tags", "\x0F\x40一<color=red>二<size=30>三 </size></color><b>four\n</b><i>#5");
    return 0;
}

/// Every character stands in one line, wherever the text breaks; and what players write is never a tag.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    if (size < 2) return 0;
    const std::string_view text(reinterpret_cast<const char*>(bytes) + 2, size - 2);
    TextStyle style;
    style.rich = bytes[0] & 1;
    style.wrap = bytes[0] & 2;
    style.truncate = bytes[0] & 4;
    style.fit = bytes[0] & 8;
    TextLayout layout;
    layout.Arrange(text, style, {static_cast<float>(bytes[1]), 100});
    int end = 0;
    for (const TextLayout::Line& line : layout.Lines()) {
        if (line.first != end || line.end < line.first || !(line.height >= 0)) __builtin_trap();
        end = line.end;
    }
    for (size_t i = end; i < layout.Glyphs().size(); ++i)
        if (!layout.Glyphs()[i].hidden) __builtin_trap();

    MarkedText marked;
    marked.Read(Fill("{0}", text), true);
    if (marked.stretches.size() > 1) __builtin_trap();
    return 0;
}
