#pragma once

#include "engine/core/TypeTable.hpp"
#include "engine/files/Content.hpp"

/// Every component that a scene file may name.
TypeTable GameTypes();

/// The files of a folder, and all that is made from them at the start.
Content GameContent(const std::filesystem::path& folder);
