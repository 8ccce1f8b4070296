#pragma once
#include "client/data/DataTable.h"

/// The client's own tables by name. Each is read once. A table that somebody holds keeps its rows, also after
/// `CleanCache`.
class DataManager {
public:
    /// Throws when there is no such table, or when it is broken.
    static std::shared_ptr<const DataTable> GetData(const std::string& name);
    static bool GetIsExistData(std::string_view name);
    static void CleanCache();
};
