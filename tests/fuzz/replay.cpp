// sources: client/replay/ReplayText.cpp engine/object/TypeName.cpp engine/object/Value.cpp
// libraries: yaml-cpp
#include "client/replay/ReplayText.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"

void Log::AddText(std::string&, std::string_view) {}
void Log::Tell(LogLevel, std::string) {}
void IInputEventBase::Reset() {}

namespace {
struct Gesture : InputEvent<Gesture, InputUIEventBase> {
    std::vector<float> m_pos;
};
DESCRIBE_MORE(Gesture, InputUIEventBase, m_pos)
const bool s_known = Registry<IInputEventBase>::Add<Gesture>("Gesture");

std::string Rewrite(const ReplayText& replay) {
    std::string lines;
    for (const auto& inputEvent : replay.events) lines += ReplayText::LineOf(*inputEvent);
    return lines;
}
}

/// What can be read is written so that it reads back the same.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(bytes), size);
    ReplayText replay;
    try {
        replay = ReplayText::Parse(text, text.substr(0, text.find('{')));
    } catch (const std::runtime_error&) {
        return 0;
    }
    const std::string lines = Rewrite(replay);
    if (Rewrite(ReplayText::Parse(lines, "")) != lines) __builtin_trap();
    return 0;
}
