#pragma once

#include "engine/core/TypeTable.hpp"

/// The way into a battle and out of it.
void AddBattleSceneTypes(TypeTable& types);
