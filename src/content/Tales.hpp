#pragma once

#include "engine/scenario/AdvRow.hpp"

#include <string>
#include <vector>

class Content;

/// The rows of a scene that a writer has written:
///
///     # For other writers only.
///     > place st_meadow                directions: a word, then what belongs to it
///     Aki (happy): Good morning!       what somebody says, and with which face
///     : Nobody answers.                nobody says that
///     = later                          a place to jump to
///
/// Throws with the number of the line that makes no sense.
std::vector<AdvRow> ReadTale(const std::string& text);

/// Makes what players download of each scene in "tales".
void AddTales(Content& content);
