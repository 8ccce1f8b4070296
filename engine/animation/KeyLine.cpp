#include "engine/animation/KeyLine.h"
#include "engine/object/Value.h"

namespace {
constexpr std::pair<std::string_view, KeyWay> Ways[] = {{"linear", KeyWay::Linear},
                                                        {"ease", KeyWay::Ease},
                                                        {"in", KeyWay::In},
                                                        {"out", KeyWay::Out},
                                                        {"step", KeyWay::Step}};

float ReadFinite(const Value& from) {
    const auto number = ReadAs<float>(from);
    if (!std::isfinite(number)) from.Fail("a number");
    return number;
}
}

float Travelled(KeyWay way, float part) {
    switch (way) {
    case KeyWay::Linear: return part;
    case KeyWay::Ease: return part * part * (3 - 2 * part);
    case KeyWay::In: return part * part;
    case KeyWay::Out: return part * (2 - part);
    case KeyWay::Step: return 0;
    }
    return part;
}

std::span<const Value> ReadKey(const Value& from, size_t count, float& time, KeyWay& way) {
    const Value::List& parts = from.Items();
    if (parts.size() < count + 1 || parts.size() > count + 2)
        from.Fail(Str("a time and ", count, count == 1 ? " value" : " values"));
    time = ReadFinite(parts[0]);
    way = KeyWay::Linear;
    if (parts.size() > count + 1) {
        const std::string* name = parts.back().As<std::string>();
        const auto found = std::ranges::find_if(Ways, [&](const auto& known) { return name && known.first == *name; });
        if (found == std::end(Ways)) parts.back().Fail("linear, ease, in, out or step");
        way = found->second;
    }
    return std::span(parts).subspan(1, count);
}

void ReadValue(const Value& from, Key<float>& to) { to.value = ReadFinite(ReadKey(from, 1, to.time, to.way)[0]); }
void ReadValue(const Value& from, Key<Vec2>& to) {
    const auto parts = ReadKey(from, 2, to.time, to.way);
    to.value = {ReadFinite(parts[0]), ReadFinite(parts[1])};
}
void ReadValue(const Value& from, Key<Color>& to) { Read(ReadKey(from, 1, to.time, to.way)[0], to.value); }
