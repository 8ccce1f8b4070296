#include "client/tables/TableType.h"
#include "client/tables/StringPlus.h"
#include "engine/object/Str.h"
#include <stdexcept>

namespace {
constexpr TableColumn CommonColumns[] = {{"Uid", &CSVDataBase::Uid},
                                         {"Id", &CSVDataBase::Id},
                                         {"E_name", &CSVDataBase::E_name},
                                         {"C_name", &CSVDataBase::C_name},
                                         {"Desc", &CSVDataBase::Desc}};

template<class Visit> void EachColumn(const TableType& type, Visit visit) {
    for (const TableColumn& column : CommonColumns) visit(column);
    for (const TableColumn& column : type.columns) visit(column);
}

/// In the order of the kinds that a field can have.
constexpr std::string_view TypeWords[] = {"int", "uint", "long", "float", "bool", "string", "Vec2", "Vec3"};

std::string TypeWord(const TableColumn& column) {
    constexpr size_t kinds = std::size(TypeWords);
    static_assert(std::variant_size_v<TableColumn::Field> == 1 + 3 * kinds);
    const size_t field = column.field.index();
    if (field == 0) return "-";
    return Str(field <= kinds ? "" : field <= 2 * kinds ? "List~" : "Dictionary~", TypeWords[(field - 1) % kinds]);
}
}

int32_t CSVDataBase::GetImportantId() const { return this->*Type().idField; }
const std::string& CSVDataBase::GetImportantName() const { return this->*Type().nameField; }

void CSVDataBase::Set(std::span<const std::string_view> cells) {
    size_t cell = 0;
    EachColumn(Type(), [&](const TableColumn& column) {
        if (cell == cells.size())
            throw std::runtime_error(Str("there is no cell for column ", cell, ", \"", column.name, "\""));
        const std::string_view text = cells[cell++];
        std::visit(
            [&](auto field) {
                if constexpr (!std::is_same_v<decltype(field), std::monostate>) {
                    auto& value = this->*field;
                    value = StringPlusExpand::DataByString<std::remove_reference_t<decltype(value)>>(text);
                }
            },
            column.field);
    });
}

std::vector<std::string> CSVDataBase::Get() const {
    std::vector<std::string> cells;
    EachColumn(Type(), [&](const TableColumn& column) {
        std::visit(
            [&](auto field) {
                if constexpr (std::is_same_v<decltype(field), std::monostate>)
                    cells.emplace_back();
                else
                    cells.push_back(StringPlusExpand::DataToString(this->*field));
            },
            column.field);
    });
    return cells;
}

std::vector<std::vector<std::string>> TableType::HeaderLines() const {
    std::vector<std::string> names, comments, types;
    EachColumn(*this, [&](const TableColumn& column) {
        const bool isKey = (idField != &CSVDataBase::Id && column.field == TableColumn::Field(idField)) ||
                           (nameField != &CSVDataBase::E_name && column.field == TableColumn::Field(nameField));
        names.push_back(Str(column.name, isKey ? " main_key" : ""));
        comments.push_back("-"); // an empty first cell would take the whole line out of the table
        types.push_back(TypeWord(column));
    });
    return {names, comments, types, {"-"}};
}
