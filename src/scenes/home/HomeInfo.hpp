#pragma once

#include "engine/core/Routine.hpp"

/// Asks the server for what home and header show of the player, when that is old.
Routine UpdateHomeInfo();
