#pragma once

#include "content/TaleWords.hpp"

/// A scene that a writer has written, as it is told: rows, and all that these need.
struct Tale {
    std::vector<AdvRow> book;
    TaleNeeds needs;
};

/// Reads a scene of this name:
///
///     # For other writers only.
///     > place st_meadow                directions: a word, then what belongs to it
///     Aki (happy): Good morning!       what somebody says, and with which face
///     : Nobody answers.                nobody says that
///     = later                          a place to jump to
///
/// Throws when lines make no sense, and names each with its number.
Tale ReadTale(const TaleWords& words, const std::string& name, const std::string& text);

/// Makes what players download of each scene in "tales". Throws what is wrong in all of them, a line each.
void AddTales(Content& content);
