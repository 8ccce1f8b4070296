#pragma once
#include "client/tables/CSVDataBase.h"
#include <cstddef>
#include <iterator>

/// Rows of a table in a fixed order, whatever their class. They never change.
class AnyTableRows {
public:
    using Span = std::span<const CSVDataBase* const>;

    AnyTableRows() = default;
    explicit AnyTableRows(Span rows) : m_rows(rows) {}

    size_t size() const { return m_rows.size(); }
    bool empty() const { return m_rows.empty(); }

protected:
    const CSVDataBase& AtIndex(const TableType& type, size_t index) const;
    const CSVDataBase* FindId(int32_t id) const;
    const CSVDataBase& AtId(const TableType& type, int32_t id) const;

    Span m_rows;
};

/// Rows of one class. Copying costs nothing.
template<class Row> class TableRows : public AnyTableRows {
public:
    using AnyTableRows::AnyTableRows;

    struct Iterator {
        using iterator_category = std::forward_iterator_tag;
        using value_type = Row;
        using difference_type = std::ptrdiff_t;
        using pointer = const Row*;
        using reference = const Row&;

        const CSVDataBase* const* row = nullptr;
        const Row& operator*() const { return static_cast<const Row&>(**row); }
        const Row* operator->() const { return &**this; }
        Iterator& operator++() { return ++row, *this; }
        Iterator operator++(int) { return {row++}; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {m_rows.data()}; }
    Iterator end() const { return {m_rows.data() + m_rows.size()}; }

    /// Throws when there are fewer.
    const Row& operator[](size_t index) const { return static_cast<const Row&>(AtIndex(Row::Table, index)); }
};

/// A table by id: a single row for each, in ascending order.
template<class Row> class TableById : public TableRows<Row> {
public:
    using TableRows<Row>::TableRows;

    /// The row, or null when the table has none.
    const Row* Find(int32_t id) const { return static_cast<const Row*>(this->FindId(id)); }
    /// Throws when the table has none.
    const Row& At(int32_t id) const { return static_cast<const Row&>(this->AtId(Row::Table, id)); }

private:
    using TableRows<Row>::operator[]; // would be taken for a look-up by id
};
