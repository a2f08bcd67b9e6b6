#pragma once

#include "content/Sheets.hpp"
#include "engine/core/TypeTable.hpp"
#include "engine/files/Content.hpp"

/// Every component that a scene file may name.
TypeTable GameTypes();

/// The files of a folder, and all that is made from them at the start. Throws what is wrong in told scenes, a line
/// each.
Content GameContent(const std::filesystem::path& folder);
/// The same for a look at all mistakes: tells of them, and goes on without those scenes.
Content GameContent(const std::filesystem::path& folder, const TellMistake& tell);
