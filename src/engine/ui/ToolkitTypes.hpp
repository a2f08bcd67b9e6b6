#pragma once

#include "engine/loading/TypeTable.hpp"

void AddToolkitTypes(TypeTable& types);
