#pragma once

#include "engine/loading/TypeTable.hpp"

void AddCharacterTypes(TypeTable& types);
