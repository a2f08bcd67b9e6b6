#pragma once

#include "engine/core/Routine.hpp"

/// Closes whatever the player has opened over the screen, since something else happens there now. Errors stay: he must
/// read them. So does whatever may not be left.
Routine ClosePile();
