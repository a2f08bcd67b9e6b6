#pragma once

#include "data/master/MasterTable.hpp"

#include <array>

/// The group at this position of the running program's tables; nothing before it was loaded. For the main thread.
const std::shared_ptr<const void>& LoadedMasterGroup(std::size_t position);

/// Base of the row types, which are named as their tables: `story_master::GetData(id)` asks the table, and what it
/// answers is a row. The fields of a row are the table's columns.
template <class Group, class Row, class KeyType = std::int32_t>
struct MasterRow {
    using Key = KeyType;
    using Data = Row;

    /// The first row of this key, or nothing. It keeps its table alive, also when the group is loaded again.
    static std::shared_ptr<const Row> GetData(const Key& key) {
        const std::shared_ptr<const void>& group = LoadedMasterGroup(Group::POSITION);
        const Row* const row = group ? TableIn(group).Find(key) : nullptr;
        return row ? std::shared_ptr<const Row>(group, row) : nullptr;
    }

    /// All rows, in the order of the file.
    static MasterRows<Row> data() {
        const std::shared_ptr<const void>& group = LoadedMasterGroup(Group::POSITION);
        using Table = const MasterTable<Row>;
        return MasterRows<Row>(group ? std::shared_ptr<Table>(group, &TableIn(group)) : nullptr);
    }

    Key ID() const { return KeyOf<Key>(static_cast<const Row&>(*this)); }

private:
    static const MasterTable<Row>& TableIn(const std::shared_ptr<const void>& group) {
        return static_cast<const Group*>(group.get())->template Table<Row>();
    }
};

/// The first entry of a row's nested list with this key; nothing when there is none.
template <class Entry>
const Entry* FindEntry(const std::vector<Entry>& entries, std::int32_t key) {
    for (const Entry& entry : entries)
        if (KeyOf<std::int32_t>(entry) == key)
            return &entry;
    return nullptr;
}

/// One of several columns that are numbered from 1; the other value for any other number.
template <class Column, std::size_t COUNT>
Column NumberedColumn(const std::array<const Column*, COUNT>& columns, int number, std::type_identity_t<Column> other) {
    return number >= 1 && number <= int(COUNT) ? *columns[std::size_t(number - 1)] : std::move(other);
}
