#include "engine/device/Preferences.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/object/Log.h"
#include "engine/object/Value.h"

namespace {
std::optional<Value> s_stored;
std::string s_path;

Value& Stored() {
    std::string path = Folders::Persistent() + "/Preferences.json";
    if (s_stored && s_path == path) return *s_stored;
    const std::optional<std::string> text = Files::Read(path); // an unreadable file throws, and so is never replaced
    s_path = std::move(path);
    s_stored = Value::Map{};
    if (text) {
        try {
            Value stored = ParseJson(*text);
            stored.Members();
            s_stored = std::move(stored);
        } catch (const ValueError& failure) {
            Log::Error("The preferences are unreadable and start anew; the old ones lie beside them. ", failure.what());
            Files::Write(s_path + ".broken", *text);
        }
    }
    return *s_stored;
}

void Save() {
    try {
        Files::Write(s_path, WriteJson(*s_stored, {.indent = 2}));
    } catch (...) {
        s_stored.reset(); // a value that was not written counts as never set
        throw;
    }
}

void Store(std::string_view key, Value value) {
    if (const Value* old = Stored().Find(key); old && *old == value) return; // reaching the disk takes milliseconds
    Stored().Set(key, std::move(value));
    Save();
}
}

bool Preferences::Has(std::string_view key) { return Stored().Find(key); }

int Preferences::GetInt(std::string_view key, int otherwise) {
    const Value* stored = Stored().Find(key);
    const int64_t* number = stored ? stored->As<int64_t>() : nullptr;
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    const Value* stored = Stored().Find(key);
    const std::string* text = stored ? stored->As<std::string>() : nullptr;
    return std::string(text ? *text : otherwise);
}

void Preferences::SetInt(std::string_view key, int value) { Store(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Store(key, value); }

void Preferences::Delete(std::string_view key) {
    if (std::erase_if(*Stored().As<Value::Map>(), [&](const auto& entry) { return entry.first == key; }) > 0) Save();
}

void Preferences::DeleteAll() {
    Stored() = Value::Map{};
    Save();
}

void Preferences::Reload() { s_stored.reset(); }
