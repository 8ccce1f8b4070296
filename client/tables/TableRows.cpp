/*
 * Looks rows up by place or by id; the throwing look-ups name the table in their message. The
 * search by id is binary and relies on rows in ascending order of id.
 */
#include "client/tables/TableRows.h"
#include "client/tables/TableType.h"
#include "engine/object/Str.h"
#include <algorithm>
#include <stdexcept>

const CSVDataBase& AnyTableRows::AtIndex(const TableType& type, size_t index) const {
    if (index >= m_rows.size())
        throw std::runtime_error(
            Str("the table \"", type.name, "\" has no row at ", index, ", only ", m_rows.size(), " rows"));
    return *m_rows[index];
}

const CSVDataBase* AnyTableRows::FindId(int32_t id) const {
    const auto found = std::ranges::lower_bound(m_rows, id, {}, &CSVDataBase::GetImportantId);
    // The search stops at the first id that isn't smaller: looking for 4 among 3 and 5 stops at 5,
    // hence the comparison.
    return found != m_rows.end() && (*found)->GetImportantId() == id ? *found : nullptr;
}

const CSVDataBase& AnyTableRows::AtId(const TableType& type, int32_t id) const {
    if (const CSVDataBase* row = FindId(id)) return *row;
    throw std::runtime_error(Str("the table \"", type.name, "\" has no row ", id));
}
