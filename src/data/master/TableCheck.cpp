#include "data/master/TableCheck.hpp"

#include "data/master/MasterGroups.hpp"
#include "engine/core/Log.hpp"
#include "engine/core/Within.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/records/Json.hpp"

#include <stdexcept>
#include <utility>

namespace {

/// Packed names end with "_".
std::string Unpacked(const std::string& name) {
    return name.substr(0, name.size() - 1);
}

template <std::integral Column>
bool Fits(const Json& cell, const std::string&, const Column&) {
    const auto* const number = cell.As<std::int64_t>();
    return number && std::in_range<Column>(*number);
}

bool Fits(const Json& cell, const std::string& column, const std::string&) {
    const auto* const text = cell.As<std::string>();
    if (text && !text->empty() && column.ends_with("_date"))
        DateTime::Parse(*text);
    return text;
}

template <class Row>
void CheckRows(const Json& rows, const std::string& where);

template <class Entry>
bool Fits(const Json& cell, const std::string& column, const std::vector<Entry>&) {
    if (!cell.As<JsonArray>())
        return false;
    CheckRows<Entry>(cell, column);
    return true;
}

template <class Row>
void CheckCell(const std::string& name, const Json& cell) {
    const Row empty;
    bool isKnown = false, fits = false;
    Row::VisitFields(empty, [&](const char* column, const auto& value) {
        if (column == name) {
            isKnown = true;
            fits = Fits(cell, name, value);
        }
    });
    if (!isKnown)
        throw std::runtime_error("there is no such column");
    if (!fits)
        throw std::runtime_error(cell.ToString() + " can't stand there");
}

/// What is in its first column.
template <class Row>
std::string NameOf(const JsonObject& cells) {
    const Row empty;
    std::string key;
    Row::VisitFields(empty, [&key](const char* column, const auto&) { key = key.empty() ? column : key; });
    const Json* const name = cells.Find(key + "_");
    return name ? name->ToString() : "without " + key;
}

template <class Row>
void CheckRows(const Json& rows, const std::string& where) {
    for (const Json& row : *rows.As<JsonArray>()) {
        const JsonObject& cells = *row.As<JsonObject>();
        for (std::size_t i = 0; i < cells.Names().size(); i++) {
            const std::string name = Unpacked(cells.Names()[i]);
            Within(where + ", row " + NameOf<Row>(cells) + ", " + name,
                   [&] { CheckCell<Row>(name, cells.Values()[i]); });
        }
    }
}

template <class Group>
void CheckGroup(const JsonObject& tables) {
    for (std::size_t i = 0; i < tables.Names().size(); i++) {
        const std::string name = Unpacked(tables.Names()[i]);
        const std::string where = "master/" + TypeName(typeid(Group)) + "/" + name + ".json";
        const Json& rows = tables.Values()[i].As<JsonObject>()->Values().front();
        bool isKnown = false;
        const auto check = [&]<class Row>(const MasterTable<Row>&) {
            if (TypeName(typeid(Row)) == name) {
                isKnown = true;
                CheckRows<Row>(rows, where);
            }
        };
        std::apply([&](const auto&... table) { (check(table), ...); }, Group().tables);
        if (!isKnown)
            throw std::runtime_error(where + ": there is no such table");
    }
}

}

void CheckTables(const std::string& group, const std::string& packed) {
    const Json file = Json::Parse(packed);
    const JsonObject& tables = *file.As<JsonObject>()->Values().front().As<JsonObject>();
    const auto check = [&]<class Group>(const Group&) {
        if (TypeName(typeid(Group)) == group)
            CheckGroup<Group>(tables);
    };
    std::apply([&](const auto&... groups) { (check(groups), ...); }, MasterGroups());
}
