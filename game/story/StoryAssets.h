#pragma once
#include <memory>
#include <string>
#include <vector>

struct StorySection;

/// Keeps the pictures of a section loaded while it is told. One is loaded in each frame, in the order of the story.
class StoryAssets {
public:
    /// Logs what the tables lack.
    void Load(const StorySection& section);
    void Step();
    void Clear();

private:
    std::vector<std::string> m_names; // still to come, the next one last
    std::vector<std::shared_ptr<const void>> m_loaded;
};
