#pragma once

#include <string>

/// For tables that are to be published: clients only notice a wrong cell once it is too late, and don't miss a column
/// that nobody knows. Takes a group's name and its packed tables; throws at the first mistake, and names the table, the
/// row and the cell.
void CheckTables(const std::string& group, const std::string& packed);
