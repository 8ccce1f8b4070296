#pragma once
#include <string>
#include <string_view>

/// Small settings that outlast the game: whole numbers and texts by key. Each is in its file as soon as it is set.
class Preferences {
public:
    static bool Has(std::string_view key);
    /// What is stored, or the given value when nothing of that kind is.
    static int GetInt(std::string_view key, int otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = "");

    static void SetInt(std::string_view key, int value);
    static void SetText(std::string_view key, std::string_view value);

    static void Delete(std::string_view key);
    static void DeleteAll();

    /// Forgets what was read, as a new start does.
    static void Reload();
};
