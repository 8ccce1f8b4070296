#include "client/tables/StringPlus.h"
#include "client/tables/TableType.h"
#include "engine/device/Files.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Scratch.h"
#include "tools/tables/GenerateClassFiles.h"
#include <gtest/gtest.h>

namespace {
/// The row class of a table whose header lines end so.
RowClass Header(const std::string& names, const std::string& comments, const std::string& types) {
    std::vector<GenerateClassFiles::Cells> lines;
    for (const std::string& line : {names, comments, types, std::string("-")}) {
        const std::string whole = ",,,,," + line;
        const std::vector<std::string_view> cells = StringPlus::SplitDelimiter(',', whole);
        lines.emplace_back(cells.begin(), cells.end());
    }
    return GenerateClassFiles::ReadHeader("t", lines);
}

std::string Failure(std::string_view schema) {
    try {
        GenerateClassFiles::ReadSchema(schema);
        return "none";
    } catch (const std::exception& failure) {
        return failure.what();
    }
}
}

TEST(RowClasses, ComeFromTheHeaderLinesOfATable) {
    const Scratch folder;
    const Quiet quiet;
    Files::Write(folder / "part.csv", "Uid,Id,E_name,C_name,Desc,size,,parts main_key,kinds\n"
                                      ",no header line\n-,-,-,-,-,in metres,,its number,\n"
                                      "int,int,string,string,string,float,,int,Dictionary~string\n-\n1,2,,,,,,,\n");
    GenerateClassFiles::CreatCSClass(folder / "", "part", folder / "made");
    EXPECT_EQ(Files::Read(folder / "made/part.h"), R"(#pragma once
#include "client/tables/CSVDataBase.h"
#include <map>

/// A row of the table "part".
struct partCSVData : CSVDataBase {
    /// in metres
    float size{};
    /// its number
    int32_t parts{};
    std::map<int, std::vector<std::string>> kinds;

    static const TableType Table;
    const TableType& Type() const override;
};
)");
    EXPECT_EQ(Files::Read(folder / "made/part.cpp"), R"(#include "tables/part.h"
#include "client/tables/TableType.h"

static constexpr std::array<TableColumn, 4> partColumns = {{
    {"size", &partCSVData::size},
    {},
    {"parts", &partCSVData::parts},
    {"kinds", &partCSVData::kinds},
}};
constinit const TableType partCSVData::Table{
    .name = "part",
    .make = MakeRow<partCSVData>,
    .columns = partColumns,
    .idField = static_cast<int32_t CSVDataBase::*>(&partCSVData::parts),
};
const TableType& partCSVData::Type() const { return Table; }
)");
}

TEST(RowClasses, KeysGoByTheirType) {
    struct Case {
        std::string names, types, idKey, nameKey;
    };
    for (const Case& c : {Case{"a,b", "int,int", "", ""},
                          {"a main_key,b", "int,int", "a", ""},
                          {"a main_key,b main_key", "int,int", "b", ""},
                          {"a main_key,b main_key", "int,string", "a", "b"},
                          {"a main_key,b main_key", "string,int", "b", ""}, // takes the name's place
                          {"a main_key,b key", "uint,int", "", ""}}) {
        const RowClass row = Header(c.names, "-,-", c.types);
        EXPECT_EQ(row.idKey, c.idKey) << c.names << c.types;
        EXPECT_EQ(row.nameKey, c.nameKey) << c.names << c.types;
        EXPECT_EQ(row.fields.size(), 2u);
    }
    EXPECT_THROW(Header("a,b", "-", "int,int"), std::exception);
    EXPECT_THROW(Header("a,b", "-,-", "int"), std::exception);
}

TEST(RowClasses, SchemaErrorsNameTheLine) {
    struct Case {
        std::string_view schema, error;
    };
    for (const Case& c : {Case{"# a, b: c\n\na(y): int x, string y\nb:\n", "none"},
                          {"a:\nb int x", "line 2: a colon must follow the table's name"},
                          {"a:\n\na: int x", "line 3: \"a\" stands here twice"},
                          {"a: number x", "line 1: a column cannot be of type \"number\""},
                          {"a(y): int x", "line 1: the key \"y\" is no column"}})
        EXPECT_EQ(Failure(c.schema), c.error);
}

/// An unnamed column has no field, but its cell is there all the same.
TEST(RowClasses, RowsStepOverUnnamedColumns) {
    struct Row : CSVDataBase {
        int32_t left{}, right{};
        const TableType& Type() const override {
            static constexpr TableColumn columns[] = {{"left", &Row::left}, {}, {"right", &Row::right}};
            static const TableType type{.name = "row", .make = MakeRow<Row>, .columns = columns};
            return type;
        }
    } row;
    row.Set(std::vector<std::string_view>{"1", "2", "", "", "", "3", "4", "5"});
    EXPECT_EQ(row.right, 5);
    EXPECT_EQ(row.Get(), (std::vector<std::string>{"1", "2", "", "", "", "3", "", "5"}));
    EXPECT_THROW(row.Set(std::vector<std::string_view>{"9", "2", "", "", "", "3", "4"}), std::exception);
    EXPECT_EQ(row.Uid, 9);
}
