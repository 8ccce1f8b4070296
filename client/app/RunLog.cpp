#include "client/app/RunLog.h"
#include "client/app/ApplicationManager.h"
#include "client/values/TimeText.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Preferences.h"
#include "engine/device/StackTrace.h"
#include "engine/device/WallClock.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include <mutex>

namespace {
constexpr std::string_view Preference = "Log", Extension = ".txt";

std::string Folder() { return Folders::Persistent() + "/Log/"; }

std::string PathOfThisRun() {
    const LocalTime now = WallClock::Local();
    return RunLog::GetPath(Str(Device::Facts().productName, "_Android_", Device::ShortId(), '_', now.year,
                               TwoDigits(now.month), TwoDigits(now.day), '#', TwoDigits(now.hour), '_',
                               TwoDigits(now.minute), '_', TwoDigits(now.second)));
}

/// An open file, and the subscription that fills it. Lines come from any thread.
class Writer {
public:
    ~Writer() { Close(); }
    void Open(const std::string& path) {
        Close();
        try {
            Files::Delete(path);
            Files::CreateFolder(Folder());
            m_file.emplace(path);
            m_room = RunLog::Longest;
        } catch (const std::exception& failure) {
            return Log::Error("LogOutPutThread Init Exception:", failure.what());
        }
        m_subscription = Log::Subscribe([this](const LogLine& line) { Write(line); });
    }
    void Close() {
        if (!m_file) return;
        Log::Unsubscribe(m_subscription); // waits for the lines that are being written
        m_file.reset();
    }

private:
    void Write(const LogLine& line) {
        const std::lock_guard guard(m_lock);
        if (m_room == 0) return;
        const bool isFailure = line.level != LogLevel::Warning && line.level != LogLevel::Info;
        const std::string rule = isFailure ? std::string(117, '-') + "\n" : "";
        const std::string end = isFailure ? Str("\n\n", StackTrace::Of(line).ToString(), "\n") : "\n";
        const LocalTime now = WallClock::Local();
        const std::string entry =
            Str(rule, TwoDigits(now.month), '/', TwoDigits(now.day), '/', now.year, ' ', TwoDigits(now.hour), ':',
                TwoDigits(now.minute), ':', TwoDigits(now.second), '\t', line.text, end, rule);
        m_file->Write(entry);
        m_room -= std::min(m_room, entry.size());
        if (m_room == 0) m_file->Write("This log is full: nothing more of this run is kept.\n");
    }

    std::mutex m_lock;
    std::optional<FileAppender> m_file;
    size_t m_room = 0; // bytes
    int m_subscription = 0;
};
}

void RunLog::Init(bool isOpenLog) {
    const bool isEditor = Device::Facts().platform.ends_with("Editor");
    if (!isEditor && Preferences::Has(Preference)) isOpenLog = Preferences::GetInt(Preference) == 1;
    Preferences::SetInt(Preference, isOpenLog);
    if (!isOpenLog) return;
    Service<Writer>().Open(PathOfThisRun());
    ApplicationManager::s_OnApplicationQuit.Add([] { Service<Writer>().Close(); });
}

std::vector<std::string> RunLog::GetLogFileNameList() { return Files::List(Folder(), Extension); }

std::string RunLog::LoadLogContent(const std::string& logName) {
    if (std::optional<std::string> text = Files::Read(GetPath(logName))) return std::move(*text);
    Log::Error("no run has kept a log named ", logName);
    return "";
}

std::string RunLog::GetPath(const std::string& logName) {
    if (logName.find('/') != std::string::npos) throw std::runtime_error(Str("no name of a log: ", logName));
    return Str(Folder(), logName, Extension);
}
