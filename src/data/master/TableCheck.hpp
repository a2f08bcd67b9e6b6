#pragma once

#include <functional>
#include <string>

/// Takes the cell of a table, by its row's first column, and what is wrong there.
using TellCell = std::function<void(const std::string& table, const std::string& row, const std::string& cell,
                                    const std::string& mistake)>;

/// For tables that are to be published: clients only notice a wrong cell once it is too late, and don't miss a column
/// that nobody knows. Takes a group's name and its packed tables; returns them without the cells that can't be read, so
/// that the look goes on. Throws at a table that nobody knows.
std::string CheckTables(const std::string& group, const std::string& packed, const TellCell& tell);
