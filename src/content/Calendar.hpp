#pragma once

#include "engine/format/DateTime.hpp"

#include <string>

/// Sets the dates in packed tables that follow the calendar, so that there is always something that ends soon:
/// "@week+2 15:00" is the third day of this week, "@month-1 15:00" the first day of the last month, "@month+1+7 15:00"
/// the eighth of the next one, and "@2026-01+3 15:00" the first of April 2026. Today is the game's day. What makes no
/// sense stays as it is.
std::string SetDates(const std::string& tables, DateTime today);
