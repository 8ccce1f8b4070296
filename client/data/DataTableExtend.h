#pragma once
#include "client/data/DataGenerate.h"
#include "client/events/Callbacks.h"
#include "engine/object/Log.h"

/// Rows from the text of a table, also from one that lies on a server.
class DataTableExtend {
public:
    /// In the table's order. What is wrong is logged, and the rows before it count.
    template<class T> static std::vector<T> GetTableDatas(std::string_view text) {
        std::vector<T> rows;
        try {
            const std::shared_ptr<DataTable> table = DataTable::Analysis(text);
            for (const std::string& key : table->TableIDs) {
                T row;
                LoadData(row, *table, key);
                rows.push_back(std::move(row));
            }
        } catch (const std::exception& failure) {
            Log::Error("表格数据解析错误：", failure.what());
        }
        return rows;
    }

    /// Calls back with the rows, or with what went wrong; the other one is none.
    template<class T>
    static void DownLoadTableConfig(std::string url,
                                    CallBack<std::optional<std::vector<T>>, std::optional<std::string>> callback) {
        DownLoadText(std::move(url), [callback = std::move(callback)](const std::string& text,
                                                                      const std::optional<std::string>& error) {
            if (error)
                callback(std::nullopt, error);
            else
                callback(GetTableDatas<T>(text), std::nullopt);
        });
    }

private:
    static void DownLoadText(std::string url, CallBack<std::string, std::optional<std::string>> callback);
};
