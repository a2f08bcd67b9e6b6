#pragma once

#include "engine/loading/TypeTable.hpp"

void AddStoryTypes(TypeTable& types);
