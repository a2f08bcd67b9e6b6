#pragma once

#include "engine/core/TypeTable.hpp"

void AddToolkitTypes(TypeTable& types);
