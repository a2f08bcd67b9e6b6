#pragma once

#include "engine/core/TypeTable.hpp"

/// Adds the components and data assets of this folder that files may name.
void AddTourTypes(TypeTable& types);
