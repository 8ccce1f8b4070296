#pragma once
#include <functional>
#include <string>

/// The right to write to a folder, which one program has at a time. It ends with this object and with the program,
/// however that ends; a program that is handed `File` keeps it as long.
class Claim {
public:
    /// Throws when somebody else has it, and doesn't give it back within a moment.
    explicit Claim(const std::string& folder);
    ~Claim();
    Claim(const Claim&) = delete;
    Claim& operator=(const Claim&) = delete;

    int File() const { return m_file; }

private:
    int m_file;
};

/// Says that this program uses a folder, as others may at the same time.
class Presence {
public:
    /// Waits for whoever is just cleaning up there.
    explicit Presence(const std::string& folder);
    ~Presence();
    Presence(const Presence&) = delete;
    Presence& operator=(const Presence&) = delete;

    /// Does something that would hurt others, if none are there. Who comes meanwhile waits.
    void IfAlone(const std::function<void()>& work) const;

private:
    int m_file;
};
