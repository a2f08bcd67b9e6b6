#include "standin/DesignTables.hpp"

#include "content/WrittenTables.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/text/ParseNumber.hpp"

#include <algorithm>
#include <mutex>
#include <optional>
#include <stdexcept>

namespace StandIn {

namespace {

const Json* FindMember(const Json& object, std::string_view name) {
    const auto* const members = object.As<JsonObject>();
    return members ? members->Find(std::string(name) + "_") : nullptr;
}

const Json& Member(const Json& object, std::string_view name) {
    const Json* const found = FindMember(object, name);
    return found ? *found : throw std::runtime_error("the design tables lack " + std::string(name));
}

/// 0 or empty in a row that lacks the column, as in the client.
template <class Value>
Value Cell(const Json& row, std::string_view column) {
    const Json* const cell = FindMember(row, column);
    if (!cell)
        return {};
    const Value* const value = cell->As<Value>();
    return value ? *value : throw std::runtime_error("what stands in " + std::string(column) + " can't be read");
}

/// The rows live as long as what they lie in.
std::vector<DesignRow> RowsIn(const std::shared_ptr<const Json>& whole, const Json& rows) {
    std::vector<DesignRow> found;
    if (const auto* const list = rows.As<JsonArray>())
        for (const Json& row : *list)
            found.emplace_back(std::shared_ptr<const Json>(whole, &row));
    return found;
}

struct Design {
    std::mutex mutex;
    std::optional<Content> source; // of groups that are read when they are first asked for
    DesignGroups groups;
};

Design& TheDesign() {
    static Design design;
    return design;
}

std::shared_ptr<const Json> Group(const std::string& name) {
    Design& design = TheDesign();
    const std::lock_guard lock(design.mutex);
    if (const auto known = design.groups.find(name); known != design.groups.end())
        return known->second;
    if (!design.source)
        throw std::runtime_error(design.groups.empty() ? "nobody has said where the design tables are"
                                                       : "the design tables lack " + name);
    return design.groups[name] = std::make_shared<const Json>(Json::Parse(WrittenTables(*design.source, name)));
}

}

void SetDesignContent(const Content& content) {
    Design& design = TheDesign();
    const std::lock_guard lock(design.mutex);
    design.source = content;
    design.groups.clear();
}

DesignGroups ReadDesignContent(const GameFiles& packed) {
    DesignGroups groups;
    for (auto& [name, tables] : packed.DesignTables())
        groups[name] = std::make_shared<const Json>(std::move(tables));
    return groups;
}

void SetDesignContent(DesignGroups groups) {
    Design& design = TheDesign();
    const std::lock_guard lock(design.mutex);
    design.source.reset();
    design.groups = std::move(groups);
}

std::int64_t DesignRow::operator[](std::string_view column) const {
    return Cell<std::int64_t>(*row, column);
}

std::string DesignRow::Text(std::string_view column) const {
    return Cell<std::string>(*row, column);
}

std::int64_t DesignRow::Time(std::string_view column) const {
    constexpr TimeSpan JAPAN{9 * TimeSpan::HOUR};
    const std::string date = Text(column);
    if (date.empty())
        return 0; // long ago, as in the game
    return (DateTime::Parse(date) - DateTime::Of(1970, 1, 1) - JAPAN).ticks / TimeSpan::MILLISECOND;
}

std::vector<DesignRow> DesignRow::Table(std::string_view column) const {
    const Json* const rows = FindMember(*row, column);
    return rows ? RowsIn(row, *rows) : std::vector<DesignRow>();
}

std::vector<DesignRow> DesignTable(const std::string& group, std::string_view table) {
    const std::shared_ptr<const Json> whole = Group(group);
    return RowsIn(whole, Member(Member(Member(*whole, "data"), table), "data"));
}

std::int64_t DesignSetting(std::string_view key) {
    const std::shared_ptr<const Json> group = Group("SettingGroup");
    const Json& rows = Member(Member(Member(*group, "data"), "common_setting"), "data");
    for (const Json& row : *rows.As<JsonArray>())
        if (*Member(row, "keyname").As<std::string>() == key)
            return ParseNumber<std::int64_t>(*Member(row, "value").As<std::string>());
    throw std::runtime_error("no setting " + std::string(key));
}

std::optional<DesignRow> TryFindDesign(const std::string& group, std::string_view table, std::string_view column,
                                       std::int64_t value) {
    const std::vector<DesignRow> rows = DesignTable(group, table);
    const auto found = std::ranges::find_if(rows, [&](const DesignRow& row) { return row[column] == value; });
    return found == rows.end() ? std::nullopt : std::optional(*found);
}

DesignRow FindDesign(const std::string& group, std::string_view table, std::string_view column, std::int64_t value) {
    if (const std::optional<DesignRow> found = TryFindDesign(group, table, column, value))
        return *found;
    throw std::runtime_error(std::string(table) + " lacks " + std::to_string(value));
}

DesignRow FirstDesign(const std::string& group, std::string_view table) {
    const std::vector<DesignRow> rows = DesignTable(group, table);
    if (rows.empty())
        throw std::runtime_error(std::string(table) + " is empty");
    return rows.front();
}

}
