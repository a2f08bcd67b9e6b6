#pragma once

#include <string>

class TeamManager;

// A side of the running battle in words, for developers.

/// Its fighters with all that affects them now, and who helps from outside.
std::string TeamManagerToLog(const TeamManager& team);
/// By how much conditions change what each fighter is worth.
std::string TeamManagerToBuffLog(const TeamManager& team);
