#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

/// The first column of a row is its key.
template <class Key, class Row>
Key KeyOf(const Row& row) {
    Key key{};
    bool isFound = false;
    Row::VisitFields(row, [&]<class Column>(const char*, const Column& column) {
        if constexpr (std::convertible_to<Column, Key>)
            if (!std::exchange(isFound, true))
                key = column;
    });
    return key;
}

/// The rows of a table in the order of its file. Never changed once it is built.
template <class Row>
class MasterTable {
public:
    using Key = typename Row::Key;

    MasterTable() = default;
    explicit MasterTable(std::vector<Row> read) : rows(std::move(read)) {
        positions.reserve(rows.size());
        for (std::size_t i = 0; i < rows.size(); i++)
            positions.try_emplace(KeyOf<Key>(rows[i]), i); // the first row of a key wins
    }

    const std::vector<Row>& Rows() const { return rows; }

    const Row* Find(const Key& key) const {
        const auto found = positions.find(key);
        return found == positions.end() ? nullptr : &rows[found->second];
    }

private:
    std::vector<Row> rows;
    std::unordered_map<Key, std::size_t> positions;
};

/// The rows of a table as it stands now. They live as long as this, also when the table is loaded again meanwhile.
template <class Row>
class MasterRows {
public:
    explicit MasterRows(std::shared_ptr<const MasterTable<Row>> table) : table(std::move(table)) {}

    std::size_t size() const { return table ? table->Rows().size() : 0; }
    bool empty() const { return size() == 0; }
    const Row* begin() const { return table ? table->Rows().data() : nullptr; }
    const Row* end() const { return begin() + size(); }
    const Row& operator[](std::size_t i) const { return begin()[i]; }

    /// The row, which from then on keeps the table alive by itself; nothing for the end.
    std::shared_ptr<const Row> Hold(const Row* row) const {
        return row == end() ? nullptr : std::shared_ptr<const Row>(table, row);
    }

private:
    std::shared_ptr<const MasterTable<Row>> table;
};
