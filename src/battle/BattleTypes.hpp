#pragma once

#include "engine/loading/TypeTable.hpp"

/// Adds the components of this folder that files may name.
void AddBattleTypes(TypeTable& types);
