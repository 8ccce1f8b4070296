#pragma once
#include <string>
#include <string_view>

/// Ways from one screen to another, by the ids of the table "client_window". Quests, notices and buttons name them.
struct InterfaceJump {
    /// In place of a window: asks the server for the mission that comes next. Its screen opens on the answer.
    static constexpr int NextMission = 1;

    /// Opens the window, before the first camera unless another is named. Nothing happens for an id without a row.
    static void JumpUI(int id, std::string_view camera = "");
    /// By its name. Before the first camera, scripts open it, when there are any.
    static void Jump(const std::string& name, std::string_view camera = "");
    /// From a window back to the main screen. Scripts do it, when there are any.
    static void Leave(const std::string& name);
    /// What opens a window that doesn't just open, whoever leads to it: one that comes with the server's answer, or
    /// not for everybody. Said once beside the window:
    ///
    ///     const bool s_way = InterfaceJump::AddWay("TowerWindow", &TowerWindow::SendOpenTowerBuf);
    static bool AddWay(std::string name, void (*open)());
    /// The player then stays where he is until it comes.
    static bool HasOwnWay(int id);
    /// Whether there is such a window.
    static bool LeadsSomewhere(int id);
};
