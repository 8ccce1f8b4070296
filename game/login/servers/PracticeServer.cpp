#include "game/login/servers/PracticeServer.h"
#include "client/files/PathTool.h"
#include "engine/device/Files.h"
#include "engine/device/FolderLock.h"
#include "engine/device/Folders.h"
#include "engine/device/Launch.h"
#include "engine/device/Listener.h"
#include <filesystem>

PracticeServer::PracticeServer(const std::string& settledGuest) {
    const std::string program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "practice" / "practice_server";
    if (!Files::Exists(program)) return;
    const std::string players = Folders::Persistent() + "/practice";
    const FolderLock lock(players); // the server's, once it runs
    const Listener game, accounts, web;
    std::vector<std::string> options{
        "--sockets", "3 4 5",     "--folder",
        players,     "--updates", Launch::Option("updates").value_or(PathTool::GetPath(ResLoadLocation::Streaming))};
    if (!settledGuest.empty()) options.insert(options.end(), {"--settled", settledGuest});
    m_program.emplace(program, std::move(options),
                      std::vector{game.Socket(), accounts.Socket(), web.Socket(), lock.File()});
    Launch::SetOption("accounts", Str("127.0.0.1:", accounts.Port()));
    const std::string address = Str("http://127.0.0.1:", web.Port());
    Launch::SetOption("servers", address + "/cfg/servers.txt");
    Launch::SetOption("auth", address);
    if (!Launch::Option("country")) Launch::SetOption("country", "TW"); // so that no service on the internet is asked
}
