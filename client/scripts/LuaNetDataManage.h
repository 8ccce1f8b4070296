#pragma once
#include "client/scripts/ScriptRecords.h"

/// What scripts read of the server's messages.
class LuaNetDataManage {
public:
    /// The fields of a message by the schema's names. Enum values are numbers; a record that isn't there is missing.
    static Value Read(int msgCode, std::string_view msgContent);
    /// The two values of the latest test message, once; none when it is no longer new.
    static std::optional<ScriptRecords> GetTestData();
};
