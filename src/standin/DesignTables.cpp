#include "standin/DesignTables.hpp"

#include "content/WrittenTables.hpp"
#include "engine/format/ParseNumber.hpp"

#include <algorithm>
#include <map>
#include <mutex>
#include <stdexcept>

namespace StandIn {

namespace {

const Json& Member(const Json& object, std::string_view name) {
    const auto* const members = object.As<JsonObject>();
    const Json* const found = members ? members->Find(std::string(name) + "_") : nullptr;
    return found ? *found : throw std::runtime_error("the design tables lack " + std::string(name));
}

std::vector<DesignRow> RowsIn(const Json& rows) {
    const auto* const list = rows.As<JsonArray>();
    return list ? std::vector<DesignRow>(list->begin(), list->end()) : std::vector<DesignRow>();
}

Content& Source() {
    static Content source(CONTENT_FOLDER);
    return source;
}

/// Read when it is first asked for.
const Json& Group(const std::string& name) {
    static std::mutex mutex;
    static std::map<std::string, Json> groups;
    const std::lock_guard lock(mutex);
    Json& group = groups[name];
    if (group.IsNull())
        group = Json::Parse(WrittenTables(Source(), name));
    return group;
}

}

void SetDesignContent(Content content) {
    Source() = std::move(content);
}

std::int64_t DesignRow::operator[](std::string_view column) const {
    const auto* const number = Member(*row, column).As<std::int64_t>();
    return number ? *number : throw std::runtime_error("no number in " + std::string(column));
}

std::string DesignRow::Text(std::string_view column) const {
    const auto* const text = Member(*row, column).As<std::string>();
    return text ? *text : throw std::runtime_error("no text in " + std::string(column));
}

std::vector<DesignRow> DesignRow::Table(std::string_view column) const {
    return RowsIn(Member(*row, column));
}

std::vector<DesignRow> DesignTable(const std::string& group, std::string_view table) {
    return RowsIn(Member(Member(Member(Group(group), "data"), table), "data"));
}

std::int64_t DesignSetting(std::string_view key) {
    const Json& rows = Member(Member(Member(Group("SettingGroup"), "data"), "common_setting"), "data");
    for (const Json& row : *rows.As<JsonArray>())
        if (*Member(row, "keyname").As<std::string>() == key)
            return ParseNumber<std::int64_t>(*Member(row, "value").As<std::string>());
    throw std::runtime_error("no setting " + std::string(key));
}

DesignRow FindDesign(const std::string& group, std::string_view table, std::string_view column, std::int64_t value) {
    const std::vector<DesignRow> rows = DesignTable(group, table);
    const auto found = std::ranges::find_if(rows, [&](const DesignRow& row) { return row[column] == value; });
    if (found == rows.end())
        throw std::runtime_error(std::string(table) + " lacks " + std::to_string(value));
    return *found;
}

}
