#pragma once
#include "engine/device/Files.h"
#include "engine/device/Launch.h"
#include <cstdlib>
#include <filesystem>

/// An empty folder for the length of a test, which is also the game's persistent one.
class Scratch {
public:
    Scratch() : m_before(Launch::Option("persistent")) {
        std::string name = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
        if (!::mkdtemp(name.data())) throw std::runtime_error("no folder for tests");
        m_folder = name;
        Launch::SetOption("persistent", m_folder);
    }
    ~Scratch() {
        Launch::SetOption("persistent", m_before);
        Files::Delete(m_folder);
    }
    Scratch(const Scratch&) = delete;
    Scratch& operator=(const Scratch&) = delete;

    std::string operator/(std::string_view name) const { return m_folder + "/" + std::string(name); }

private:
    std::optional<std::string> m_before;
    std::string m_folder;
};
