#pragma once
#include "engine/object/Describe.h"
#include <cstdint>
#include <string>
#include <vector>

/// What the platform's SDK tells the game.
struct SdkJsonClass {
    std::string callbackType;
    int32_t statuc = 0;
    std::string data;
};
DESCRIBE(SdkJsonClass, callbackType, statuc, data)

/// An announcement that comes with the login.
struct NoticeMessage {
    int32_t id = 0;
    std::string title, content;
    std::vector<std::string> bannerImages; // addresses of pictures
    std::string createTime, startTime, endTime;
};
DESCRIBE(NoticeMessage, id, title, content, bannerImages, createTime, startTime, endTime)

/// What the authentication endpoint answers.
struct SdkJsonLoginClass {
    struct Content {
        std::string tokenValue; // for the login at the game server
        std::string serverIp;
        int32_t port = 0, serverId = 0;
        std::vector<NoticeMessage> noticeList;
    };
    int32_t code = 0;
    std::string responseContent;
    Content content;
};
DESCRIBE(SdkJsonLoginClass::Content, tokenValue, serverIp, port, serverId, noticeList)
DESCRIBE(SdkJsonLoginClass, code, responseContent, content)
