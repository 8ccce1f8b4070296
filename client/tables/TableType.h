#pragma once
#include "client/tables/CSVDataBase.h"
#include <array>
#include <map>
#include <memory>
#include <variant>

/// A column: its name in the table, and the field of the row that its cells fill. One without a name fills none.
struct TableColumn {
    /// Each kind of value, lists of them, and dictionaries of such lists.
    template<class... Kinds>
    using FieldOf = std::variant<std::monostate, Kinds CSVDataBase::*..., std::vector<Kinds> CSVDataBase::*...,
                                 std::map<int, std::vector<Kinds>> CSVDataBase::*...>;
    using Field = FieldOf<int32_t, uint32_t, int64_t, float, bool, std::string, Vec2, Vec3>;

    constexpr TableColumn() = default;
    template<class Row, class Kind>
    constexpr TableColumn(std::string_view name, Kind Row::*field)
        : name(name), field(std::in_place_type<Kind CSVDataBase::*>, static_cast<Kind CSVDataBase::*>(field)) {}

    std::string_view name;
    Field field;
};

/// What the reader and the writer know of a table.
struct TableType {
    std::string_view name;
    std::unique_ptr<CSVDataBase> (*make)();
    /// Those that follow the common five.
    std::span<const TableColumn> columns;
    /// What look-ups go by.
    int32_t CSVDataBase::*idField = &CSVDataBase::Id;
    std::string CSVDataBase::*nameField = &CSVDataBase::E_name;

    /// The four lines that a table file begins with.
    std::vector<std::vector<std::string>> HeaderLines() const;
};

template<class Row> std::unique_ptr<CSVDataBase> MakeRow() { return std::make_unique<Row>(); }

/// Every config table, in the order of the schema.
std::span<const TableType* const> AllTables();
