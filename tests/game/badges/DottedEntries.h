#pragma once
#include "game/badges/RedDotManage.h"

/// The ways on the main screens that carry a red dot: "BagEntry QuestEntry ".
inline std::string DottedEntries() {
    std::string names;
    for (const auto& [name, entry] : DescribeEnum(MainInterfaceRPEntry()))
        if (RedDotManage::CheckRedPointStatus(entry)) names += Str(name, " ");
    return names;
}
