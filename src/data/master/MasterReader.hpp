#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/core/Log.hpp"

#include <simdjson.h>

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

/// Reads the rows of a master file straight from the parser: the files are large, and read at every start. A member is
/// named as its column with "_" behind it. What the file lacks stays 0 or empty.
class MasterReader {
public:
    using Element = simdjson::dom::element;

    explicit MasterReader(simdjson::dom::object members) : members(members), next(members.begin()) {}

    /// Throws when the text is no group.
    template <class Group>
    static std::shared_ptr<const Group> ReadGroup(std::string_view text) {
        simdjson::dom::parser parser;
        MasterReader file(simdjson::dom::object(parser.parse(text.data(), text.size())));
        const std::optional<Element> tables = file.Find("data");
        if (!tables)
            throw std::runtime_error("no tables in the master file");
        auto group = std::make_shared<Group>();
        std::apply([&](auto&... table) { (ReadTable(simdjson::dom::object(*tables), table), ...); }, group->tables);
        return group;
    }

    /// A row in a file of its own.
    template <class Row>
    static Row ReadRow(std::string_view text) {
        simdjson::dom::parser parser;
        MasterReader members{simdjson::dom::object(parser.parse(text.data(), text.size()))};
        Row row;
        Row::VisitFields(row, members);
        return row;
    }

    template <class Column>
    void operator()(const char* name, Column& column) {
        if (const std::optional<Element> value = Find(name))
            Read(*value, column);
    }

private:
    static bool IsMember(std::string_view member, std::string_view column) {
        return member.size() == column.size() + 1 && member.back() == '_' && member.starts_with(column);
    }

    /// Most files have the columns in our order, so the search goes on where the last one ended.
    std::optional<Element> Find(std::string_view column) {
        for (const auto& [from, to] : {std::pair(next, members.end()), std::pair(members.begin(), next)})
            for (auto member = from; member != to; ++member)
                if (IsMember(member.key(), column)) {
                    const Element value = member.value();
                    next = ++member;
                    return value;
                }
        return std::nullopt;
    }

    template <class Row>
    static void ReadTable(simdjson::dom::object tables, MasterTable<Row>& table) {
        std::vector<Row> rows;
        if (const std::optional<Element> member = MasterReader(tables).Find(TypeName(typeid(Row))))
            MasterReader(simdjson::dom::object(*member))("data", rows);
        table = MasterTable<Row>(std::move(rows));
    }

    template <std::integral Column>
    static void Read(Element value, Column& column) {
        column = static_cast<Column>(std::int64_t(value));
    }
    static void Read(Element value, std::string& column) { column = std::string_view(value); }
    /// Rows are written without what is 0 or empty, in any order, but mostly as the row before.
    template <class Row>
    static void Read(Element value, std::vector<Row>& rows) {
        static const std::vector<Column> columns = ColumnsOf<Row>();
        const simdjson::dom::array elements(value);
        rows.reserve(elements.size());
        std::vector<const Column*> order; // of the last row's members
        for (const Element element : elements) {
            char* const row = reinterpret_cast<char*>(&rows.emplace_back());
            std::size_t place = 0;
            for (const auto member : simdjson::dom::object(element)) {
                if (place == order.size())
                    order.push_back(nullptr);
                const Column*& column = order[place++];
                if (!column || !IsMember(member.key, column->name))
                    column = FindColumn(columns, member.key);
                if (column)
                    column->read(member.value, row + column->place);
            }
        }
    }

    struct Column {
        std::string_view name;
        std::ptrdiff_t place; // in its row
        void (*read)(Element value, void* column);
    };

    template <class Row>
    static std::vector<Column> ColumnsOf() {
        std::vector<Column> columns;
        Row row;
        Row::VisitFields(row, [&]<class Type>(const char* name, Type& column) {
            columns.push_back({name, reinterpret_cast<char*>(&column) - reinterpret_cast<char*>(&row),
                               [](Element value, void* place) { Read(value, *static_cast<Type*>(place)); }});
        });
        return columns;
    }

    static const Column* FindColumn(const std::vector<Column>& columns, std::string_view member) {
        const auto found =
            std::ranges::find_if(columns, [member](const Column& column) { return IsMember(member, column.name); });
        return found == columns.end() ? nullptr : &*found;
    }

    simdjson::dom::object members;
    simdjson::dom::object::iterator next;
};
