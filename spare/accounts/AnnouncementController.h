#pragma once
#include "client/accounts/AccountMessages.h"
#include "engine/object/Signal.h"

struct AnnouncementContent2Client : AccountAnswer<AnnouncementContent2Client, MessageClassInterface> {
    std::string id, titleName, content;
    std::vector<GameRewardData> rewardDatas;
    std::string useTag;
};
DESCRIBE(AnnouncementContent2Client, id, titleName, content, rewardDatas, useTag)

/// What the account server announces while the game runs. Scripts show it.
class AnnouncementController {
public:
    /// Begins to listen; once is enough.
    static void Init();
    static Signal<const AnnouncementContent2Client&>& OnAnnouncementMessage();

    /// For features that show announcements later. They put them in themselves.
    static const std::vector<AnnouncementContent2Client>& GetMessageCache();
    static void AddCache(const AnnouncementContent2Client& announcement);
    static void ClearCache();

    /// Tells the server that the player has seen one.
    static void ConfirmMessage(const std::string& id, const std::string& useTag);
};
