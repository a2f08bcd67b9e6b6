#pragma once

#include "engine/core/TypeTable.hpp"

void AddCharacterTypes(TypeTable& types);
