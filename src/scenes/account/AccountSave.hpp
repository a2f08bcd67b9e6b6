#pragma once

#include "engine/core/Routine.hpp"

/// Writes the account of this device. It ends only once the file holds it: without it the account would be lost. While
/// there is no room, the player is asked to make some.
Routine SaveAccountProc();
