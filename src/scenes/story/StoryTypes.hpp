#pragma once

#include "engine/core/TypeTable.hpp"

void AddStoryTypes(TypeTable& types);
