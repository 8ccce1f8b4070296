#pragma once
#include "practice/World.h"

namespace practice {

/// What the game asks of the web before it connects, by path:
///
///     /cfg/servers.txt            the regions; this is what the game is started with
///     /cfg/HotUpdatePathData.txt  where each channel finds new content
///     /update/Android/1.0/…       the bundles of an update
///     /cfg/select.txt             the game servers of a region
///     /where/1 … /where/5         what country the player is in, each in another form
///     /auth                       the platform's login; answers with what the game server wants to hear
///     /paid                       a store reports that an order has been paid
///     /questionnaire.html         a page that the game opens
class WebFiles {
public:
    /// `address` is where these files lie ("http://127.0.0.1:8080"), `gamePort` where the game server listens.
    WebFiles(World& world, std::string address, int gamePort);

    /// The file, or the answer to a form; none for an unknown path.
    std::optional<std::string> Answer(std::string_view path, const std::string& form);

    std::string updates;                              // the folder of the bundles that games are to have
    std::map<std::string, int, std::less<>> failures; // how many of the next requests fail, by path

private:
    std::string Login(const std::string& form);

    World& m_world;
    std::string m_address;
    int m_gamePort;
};
}
