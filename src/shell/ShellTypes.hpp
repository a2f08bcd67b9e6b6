#pragma once

#include "engine/core/TypeTable.hpp"

/// Adds the components and state behaviours of this folder that files may name.
void AddShellTypes(TypeTable& types);
