#pragma once
#include "client/data/DataManager.h"
#include "client/events/GlobalEvent.h"
#include "client/events/MemoryEvent.h"
#include "engine/object/Guard.h"
#include "engine/object/TypeName.h"

/// Base of the classes that hold a row of a `DataTable`: described structs with a field "m_" + key for each column that
/// they read. The table is named after the class, without "Generate".
///
///     struct HotUpdatePathData : DataGenerateBase { std::string m_HotupdatePath; };
///     DESCRIBE(HotUpdatePathData, m_HotupdatePath)
struct DataGenerateBase {
    std::string m_key; // of the row
    /// A column that came later than the others. Rows of tables without it keep all the rest.
    static constexpr std::string_view LateColumn = "";
};

/// Fills an object from a row. Throws when the table has no such row, or the row no such value.
template<class T> void LoadData(T& object, const DataTable& table, const std::string& key) {
    const SingleData* row = table.GetLineFromKey(key);
    if (!row) {
        const std::string& type = TypeName<T>();
        const std::string_view ending = type.ends_with("Generate") ? "" : "Generate";
        throw std::runtime_error(Str(type, ending, " LoadData Exception Not Fond key ->", key, "<-"));
    }
    object.m_key = key;
    EachField(object, [&]<class Member>(std::string_view name, Member& member) {
        const auto read = [&] { member = row->Get<Member>(SettingName(name)); };
        if (SettingName(name) == T::LateColumn)
            Guard(T::LateColumn, read);
        else
            read();
    });
}

/// The rows of one such class, each read once, until memory is short. A row that somebody holds never changes.
template<class T> class DataGenerateManager {
public:
    using Row = std::shared_ptr<const T>;

    static Row GetData(const std::string& key) {
        Cache& cache = Service<Cache>();
        if (const auto found = cache.byKey.find(key); found != cache.byKey.end()) return found->second;
        const auto row = std::make_shared<T>();
        LoadData(*row, *GetDataTable(), key);
        cache.list.push_back(row);
        return cache.byKey[key] = row;
    }
    static bool GetExistKey(std::string_view key) { return GetDataTable()->GetLineFromKey(key) != nullptr; }
    static void PreLoad() {
        const std::shared_ptr<const DataTable> table = GetDataTable();
        for (const std::string& key : table->TableIDs) GetData(key);
    }

    /// Every row, read anew; the list in the table's order.
    static std::map<std::string, Row> GetAllData() { return ReadAll().byKey; }
    static std::vector<Row> GetAllDataList() { return ReadAll().list; }

    static std::shared_ptr<const DataTable> GetDataTable() { return DataManager::GetData(TableName()); }
    static void CleanCache() {
        Service<Cache>().byKey.clear();
        Service<Cache>().list.clear();
    }

private:
    struct Cache {
        Cache() {
            GlobalEvent::AddEvent(MemoryEvent::FreeHeapMemory, [] { CleanCache(); });
        }
        std::map<std::string, Row> byKey;
        std::vector<Row> list;
    };

    static const Cache& ReadAll() {
        CleanCache();
        PreLoad();
        return Service<Cache>();
    }
    static const std::string& TableName() {
        static const std::string name = [] {
            constexpr std::string_view generate = "Generate";
            std::string name = TypeName<T>();
            for (size_t at; (at = name.find(generate)) != name.npos;) name.erase(at, generate.size());
            return name;
        }();
        return name;
    }
};
