#pragma once

#include "content/GameFiles.hpp"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace StandIn {

/// A row of a design table. Columns that it lacks are 0 or empty.
class DesignRow {
public:
    explicit DesignRow(std::shared_ptr<const Json> row) : row(std::move(row)) {}
    explicit DesignRow(Json row) : DesignRow(std::make_shared<const Json>(std::move(row))) {}

    std::int64_t operator[](std::string_view column) const;
    std::string Text(std::string_view column) const;
    /// A date of Japan, as the tables write them, in Unix milliseconds.
    std::int64_t Time(std::string_view column) const;
    /// Between the dates that the row begins and ends with.
    bool IsOpen(std::int64_t now) const { return Time("begin_date") <= now && now <= Time("end_date"); }
    /// The rows that lie in the column.
    std::vector<DesignRow> Table(std::string_view column) const;
    const Json& ToJson() const { return *row; }

private:
    std::shared_ptr<const Json> row; // which keeps its table
};

/// Its tables, in place of those before. Each group is read when it is first asked for.
void SetDesignContent(const Content& content);
/// All groups, by their names.
using DesignGroups = std::map<std::string, std::shared_ptr<const Json>>;
/// Those that players download, whatever the next version looks like so far. It takes a while.
DesignGroups ReadDesignContent(const GameFiles& packed);
void SetDesignContent(DesignGroups groups);

/// The tables of the content, which clients have too: what things cost, and what they do.
std::vector<DesignRow> DesignTable(const std::string& group, std::string_view table);

/// The row that has the value in the column; nothing when there is none. What players keep may have left the tables
/// since: a publisher takes rows out, too.
std::optional<DesignRow> TryFindDesign(const std::string& group, std::string_view table, std::string_view column,
                                       std::int64_t value);
/// Throws when there is none.
DesignRow FindDesign(const std::string& group, std::string_view table, std::string_view column, std::int64_t value);

/// The first row. Throws when there is none.
DesignRow FirstDesign(const std::string& group, std::string_view table);

/// A number of the game's settings. Throws when there is none.
std::int64_t DesignSetting(std::string_view key);

}
