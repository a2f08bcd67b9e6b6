#pragma once

#include "engine/core/TypeTable.hpp"

/// Adds the components of this folder that files may name.
void AddHudTypes(TypeTable& types);
