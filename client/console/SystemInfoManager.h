#pragma once
#include <string>
#include <vector>

/// What is known about the device, in pages of names and values.
class SystemInfoManager {
public:
    struct SystemInfoData {
        std::string name, content;
    };
    struct Page {
        std::string name;
        std::vector<SystemInfoData> rows;
    };
    /// As it was when somebody first asked.
    static const std::vector<Page>& SystemInfos();
    /// All of it as one text, whose values may stand out in green.
    static std::string GetTxetInfo(bool isHaveColor);
};
