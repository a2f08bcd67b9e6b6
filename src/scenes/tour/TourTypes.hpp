#pragma once

#include "engine/loading/TypeTable.hpp"

/// Adds the components and data assets of this folder that files may name.
void AddTourTypes(TypeTable& types);
