#pragma once

#include "engine/loading/TypeTable.hpp"

/// The way into a battle and out of it.
void AddBattleSceneTypes(TypeTable& types);
