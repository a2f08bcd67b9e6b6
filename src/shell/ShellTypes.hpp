#pragma once

#include "engine/loading/TypeTable.hpp"

/// Adds the components of this folder that a scene file may name.
void AddShellTypes(TypeTable& types);
