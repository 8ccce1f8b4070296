#pragma once
#include <functional>
#include <string>

/// An exclusive lock: only the program that has it may write to the folder. It ends with this object, or when the
/// program ends in any way. A child process that gets `File` keeps the lock until it ends too.
class FolderLock {
public:
    /// Throws when another program has it and doesn't release it within a moment.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    int File() const { return m_file; }

private:
    int m_file;
};

/// A shared lock: says that this program uses a folder. Others may use it at the same time.
class SharedFolderLock {
public:
    /// Waits while another program runs `IfAlone`.
    explicit SharedFolderLock(const std::string& folder);
    ~SharedFolderLock();
    SharedFolderLock(const SharedFolderLock&) = delete;
    SharedFolderLock& operator=(const SharedFolderLock&) = delete;

    /// Does work that would disturb other programs, if none uses the folder. A program that comes meanwhile waits.
    void IfAlone(const std::function<void()>& work) const;

private:
    int m_file;
};
