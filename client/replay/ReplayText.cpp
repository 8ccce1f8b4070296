#include "client/replay/ReplayText.h"
#include "engine/object/Log.h"
#include "engine/object/Registry.h"

namespace {
constexpr const char *c_eventNameKey = "e", *c_serializeInfoKey = "s";

std::unique_ptr<IInputEventBase> ReadEvent(std::string_view line) {
    const Value entry = ParseJson(line);
    std::string name, fields;
    Read(entry[c_eventNameKey], name);
    Read(entry[c_serializeInfoKey], fields);
    std::unique_ptr<IInputEventBase> inputEvent = Registry<IInputEventBase>::Create(name);
    inputEvent->Deserialize(fields);
    return inputEvent;
}

int32_t ReadRandom(std::string_view line) {
    const std::optional<int32_t> number = ParseNumber<int32_t>(line);
    return number ? *number : throw std::runtime_error(Str('"', line, "\" is no such number"));
}

/// `what` names the text for the log.
template<class Entry>
std::vector<Entry> ReadLines(std::string_view text, std::string_view what, Entry (*read)(std::string_view)) {
    std::vector<Entry> entries;
    for (int number = 1; !text.empty(); ++number) {
        const size_t end = text.find('\n');
        const std::string_view line = text.substr(0, end);
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
        if (line.empty() || line == "\r") continue;
        try {
            entries.push_back(read(line));
        } catch (const std::exception& failure) {
            const std::string problem = Str(what, ", line ", number, ": ", failure.what());
            if (end != text.npos) throw std::runtime_error(problem);
            Log::Warning("cut off: ", problem);
        }
    }
    return entries;
}
}

std::string ReplayText::LineOf(const IInputEventBase& inputEvent) {
    return WriteJson(
               Value::Map{{c_eventNameKey, inputEvent.ClassName()}, {c_serializeInfoKey, inputEvent.Serialize()}}) +
           "\n";
}

ReplayText ReplayText::Parse(std::string_view events, std::string_view randoms) {
    return {ReadLines(events, "input events", &ReadEvent), ReadLines(randoms, "random numbers", &ReadRandom)};
}
