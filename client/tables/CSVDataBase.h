#pragma once
#include "engine/object/Math.h"
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct TableType;

/// A row of a config table: the columns that every table begins with. Each table has a row class of its own, which the
/// build makes from tables.schema: `itemCSVData` stands in "tables/item.h".
struct CSVDataBase {
    int32_t Uid = 0;
    int32_t Id = 0;
    std::string E_name, C_name, Desc;

    virtual ~CSVDataBase() = default;
    virtual const TableType& Type() const = 0;

    /// What look-ups order, find and group rows by: `Id` and `E_name`, unless the table has a key of its own.
    int32_t GetImportantId() const;
    const std::string& GetImportantName() const;

    /// Fills the row from the cells of a line; throws at the first column that has none, with those before it filled.
    void Set(std::span<const std::string_view> cells);
    std::vector<std::string> Get() const;
};
