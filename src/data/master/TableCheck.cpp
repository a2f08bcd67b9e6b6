#include "data/master/TableCheck.hpp"

#include "data/master/MasterGroups.hpp"
#include "engine/core/Log.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/records/Json.hpp"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace {

/// Takes the row, the cell in it, and what is wrong there.
using TellInTable = std::function<void(const std::string& row, const std::string& cell, const std::string& mistake)>;

/// Packed names end with "_".
std::string Unpacked(const std::string& name) {
    return name.substr(0, name.size() - 1);
}

bool IsDate(const std::string& text) {
    try {
        DateTime::Parse(text);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

template <class Row>
void CheckRows(Json& rows, const TellInTable& tell);

template <std::integral Column>
bool Fits(Json& cell, const std::string&, const Column&, const TellInTable&) {
    const auto* const number = cell.As<std::int64_t>();
    return number && std::in_range<Column>(*number);
}

bool Fits(Json& cell, const std::string& name, const std::string&, const TellInTable&) {
    const auto* const text = cell.As<std::string>();
    return text && (text->empty() || !name.ends_with("_date") || IsDate(*text));
}

template <class Entry>
bool Fits(Json& cell, const std::string& name, const std::vector<Entry>&, const TellInTable& tell) {
    if (!cell.As<JsonArray>())
        return false;
    CheckRows<Entry>(cell, [&](const std::string& row, const std::string& inner, const std::string& mistake) {
        tell("", name + ", row " + row + ", " + inner, mistake);
    });
    return true;
}

/// Nothing when all is well.
template <class Row>
std::string MistakeIn(Json& cell, const std::string& name, const TellInTable& tell) {
    const Row empty;
    std::string mistake = "there is no such column";
    Row::VisitFields(empty, [&](const char* column, const auto& value) {
        if (column == name)
            mistake = Fits(cell, name, value, tell) ? "" : cell.ToString() + " can't stand there";
    });
    return mistake;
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

/// Takes out what can't be read.
template <class Row>
void CheckRows(Json& rows, const TellInTable& tell) {
    for (Json& entry : *rows.As<JsonArray>()) {
        JsonObject& cells = *entry.As<JsonObject>();
        const std::string row = NameOf<Row>(cells);
        const TellInTable tellOfRow = [&](const std::string&, const std::string& cell, const std::string& mistake) {
            tell(row, cell, mistake);
        };
        std::vector<std::string> wrong;
        for (const std::string& packedName : cells.Names()) {
            const std::string name = Unpacked(packedName);
            const std::string mistake = MistakeIn<Row>(*cells.Find(packedName), name, tellOfRow);
            if (mistake.empty())
                continue;
            tell(row, name, mistake);
            wrong.push_back(packedName);
        }
        if (wrong.empty())
            continue;
        JsonObject kept;
        for (const std::string& name : cells.Names())
            if (std::ranges::count(wrong, name) == 0)
                kept.Add(name, *cells.Find(name));
        entry = std::move(kept);
    }
}

template <class Group>
void CheckGroup(JsonObject& tables, const TellCell& tell) {
    for (const std::string& packedName : tables.Names()) {
        const std::string table = Unpacked(packedName);
        Json& rows = *tables.Find(packedName)->As<JsonObject>()->Find("data_");
        bool isKnown = false;
        const auto check = [&]<class Row>(const MasterTable<Row>&) {
            if (TypeName(typeid(Row)) == table) {
                isKnown = true;
                CheckRows<Row>(rows, std::bind_front(tell, table));
            }
        };
        std::apply([&](const auto&... known) { (check(known), ...); }, Group().tables);
        if (!isKnown)
            throw std::runtime_error("master/" + TypeName(typeid(Group)) + "/" + table +
                                     ".json: there is no such table");
    }
}

}

std::string CheckTables(const std::string& group, const std::string& packed, const TellCell& tell) {
    Json file = Json::Parse(packed);
    JsonObject& tables = *file.As<JsonObject>()->Find("data_")->As<JsonObject>();
    const auto check = [&]<class Group>(const Group&) {
        if (TypeName(typeid(Group)) == group)
            CheckGroup<Group>(tables, tell);
    };
    std::apply([&](const auto&... groups) { (check(groups), ...); }, MasterGroups());
    return file.ToString();
}
