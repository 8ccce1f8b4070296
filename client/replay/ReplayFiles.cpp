#include "client/replay/ReplayFiles.h"
#include "client/files/PathTool.h"
#include "client/files/ResourceIOTool.h"
#include "client/values/TimeText.h"
#include "engine/device/Files.h"
#include "engine/device/WallClock.h"
#include "engine/object/Guard.h"

namespace {
constexpr std::string_view c_eventExpandName = ".inputEvent", c_randomExpandName = ".random";

std::string Folder() { return PathTool::GetAbsolutePath(ResLoadLocation::Persistent, "DevelopReplay"); }

std::string NameOfNow() {
    const LocalTime now = WallClock::Local();
    return Str("Replay", now.year, '-', TwoDigits(now.month), '-', TwoDigits(now.day), '#', TwoDigits(now.hour), '-',
               TwoDigits(now.minute), '-', TwoDigits(now.second));
}

std::unique_ptr<FileAppender> Open(const std::string& path) {
    std::unique_ptr<FileAppender> file;
    Guard("recording", [&] {
        Files::Delete(path);
        file = std::make_unique<FileAppender>(path);
    });
    return file;
}
}

std::string ReplayFiles::GetReplayEventFilePath(const std::string& fileName) {
    return Str(Folder(), '/', fileName, c_eventExpandName);
}
std::string ReplayFiles::GetReplayRandomFilePath(const std::string& fileName) {
    return Str(Folder(), '/', fileName, c_randomExpandName);
}

std::vector<std::string> ReplayFiles::GetRelpayFileNames() {
    Files::CreateFolder(Folder());
    return Files::List(Folder(), c_eventExpandName);
}

ReplayText ReplayFiles::Load(const std::string& fileName) {
    return ReplayText::Parse(ResourceIOTool::ReadStringByFile(GetReplayEventFilePath(fileName)),
                             ResourceIOTool::ReadStringByFile(GetReplayRandomFilePath(fileName)));
}

ReplayWriter::ReplayWriter() {
    const std::string name = NameOfNow();
    m_RandomWriter = Open(ReplayFiles::GetReplayRandomFilePath(name));
    m_EventWriter = Open(ReplayFiles::GetReplayEventFilePath(name));
}
ReplayWriter::~ReplayWriter() = default;

void ReplayWriter::WriteInputEvent(const IInputEventBase& inputEvent) {
    if (m_EventWriter) Guard("Write Dev Log Error!", [&] { m_EventWriter->Write(ReplayText::LineOf(inputEvent)); });
}

void ReplayWriter::WriteRandomRecord(int random) {
    if (m_RandomWriter) Guard("Write Dev Log Error!", [&] { m_RandomWriter->Write(Str(random, '\n')); });
}
