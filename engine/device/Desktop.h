#pragma once
#include <functional>
#include <string>

/// What the game shares with the programs beside it.
class Desktop {
public:
    static void CopyText(const std::string& text);
    /// Empty when the clipboard holds no text.
    static std::string PasteText();

    /// Shows a web page outside the game. Only http and https addresses are opened; anything else throws.
    static void OpenAddress(const std::string& address);
    /// Shows a folder of this machine in the program for it.
    static void OpenFolder(const std::string& path);
    /// Lets another function open addresses and folders, for tests; none brings back the browser.
    static void ReplaceBrowser(std::function<void(const std::string& address)> open);
};
