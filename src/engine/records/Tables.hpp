#pragma once

#include <string>
#include <string_view>

/// Packs tables, as people write them, into the form that programs load. People write {"demo": [{"demo_id": 1}]}; in
/// the packed form tables and columns carry "_" behind their names, and the rows lie under "data_".
///
/// A row with "rows": 99 stands for so many. In these a list of numbers [a, b, c] is a + b n + c n², and "{0}" in a
/// text is n, which counts the rows from 0. Rows inside of rows follow the same rules, with a count of their own.
/// Throws when the text is malformed.
std::string PackTables(std::string_view written);
