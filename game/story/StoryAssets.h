#pragma once
#include <memory>
#include <string>
#include <vector>

struct StorySection;

/// Has the pictures of a section at hand while it is told. One is loaded in each frame, the first ones first.
class StoryAssets {
public:
    /// Names what the tables lack in the log.
    void Load(const StorySection& section);
    void Step();
    void Clear();

private:
    std::vector<std::string> m_names; // still to come, the next one last
    std::vector<std::shared_ptr<const void>> m_loaded;
};
