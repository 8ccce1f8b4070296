#pragma once

/// The terminal that the program was started from, as long as players and not developers look at it.
class Terminal {
public:
    /// Of the log it shows only what has failed from now on.
    static void ShowFailuresOnly();

    /// While this lives, nothing is printed there: many libraries report everything that they look for and don't find.
    class Silence {
    public:
        Silence();
        ~Silence();
        Silence(const Silence&) = delete;
        Silence& operator=(const Silence&) = delete;

    private:
        int m_terminal;
    };
};
