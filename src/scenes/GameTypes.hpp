#pragma once

#include "engine/loading/TypeTable.hpp"

/// Every component that a scene file may name.
TypeTable GameTypes();
