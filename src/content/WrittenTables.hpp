#pragma once

#include "content/Sheets.hpp"

#include <set>

/// The design tables of a group, packed as programs load them: what is made from the sheets, then the rows that people
/// write in "master/<group>/<table>.json". Throws when a file is malformed or names what there isn't.
std::string WrittenTables(const Content& content, const std::string& group);
/// The same for a look at all mistakes: tells of those in sheets, and goes on without what is wrong. Dates that make no
/// sense stay as they are written.
std::string WrittenTables(const Content& content, const std::string& group, const TellMistake& tell);

/// What the ids of texts begin with that only told scenes use: they bring them along.
inline constexpr const char* TOLD_TEXTS = "DEM";

/// What the ids of texts begin with.
std::set<std::string> TextBeginnings(const Content& content);

/// The texts whose ids begin alike, such as "CMN", in all languages: those of the file, and the names in the sheets.
std::map<std::string, WrittenText> WrittenTexts(const Content& content, const std::string& prefix);
