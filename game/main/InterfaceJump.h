#pragma once
#include <string>

/// Ways from one screen to another, by the ids of the table "client_window". Buttons of the main screens, quests, lost
/// battles and scripts all take them, so that each screen opens alike for everybody: not before it is unlocked, with
/// what the server has to tell of it, and never over an empty screen.
struct InterfaceJump {
    /// In place of a window: asks the server for the chosen mission, whose screen opens on the answer. Where none is
    /// chosen yet, the map opens.
    static constexpr int NextMission = 1;

    /// False, and the player stays where he is, when there is no such window or it is locked; he reads why.
    static bool JumpUI(int id);
    /// The same for any window, by its name.
    static bool JumpUI(const std::string& name);
    /// From a window back to the main screen. Scripts do it, when there are any.
    static void Leave(const std::string& name);
    /// What opens a window that doesn't just open, whoever leads to it: one that comes with the server's answer, or
    /// not for everybody. Said once beside the window:
    ///
    ///     const bool s_way = InterfaceJump::AddWay("TowerWindow", &TowerWindow::SendOpenTowerBuf);
    static bool AddWay(std::string name, void (*open)());
};
