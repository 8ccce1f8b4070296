#pragma once
#include "client/replay/ReplayText.h"

class FileAppender;

/// Recordings in the persistent folder "DevelopReplay", two files each.
class ReplayFiles {
public:
    static std::string GetReplayEventFilePath(const std::string& fileName);
    static std::string GetReplayRandomFilePath(const std::string& fileName);
    /// The names of all recordings.
    static std::vector<std::string> GetRelpayFileNames();
    /// Throws when it is damaged. A file that is missing counts as empty.
    static ReplayText Load(const std::string& fileName);
};

/// A recording that grows. Each line is in its file at once, so that it survives a crash that it causes.
class ReplayWriter {
public:
    /// Named after the present time. A file that can't be made is missing, and the log says so.
    ReplayWriter();
    ~ReplayWriter();

    void WriteInputEvent(const IInputEventBase& inputEvent);
    void WriteRandomRecord(int random);

private:
    std::unique_ptr<FileAppender> m_EventWriter, m_RandomWriter;
};
