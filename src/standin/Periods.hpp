#pragma once

#include "standin/DesignTables.hpp"

namespace StandIn {

/// In Unix milliseconds; the tables write dates in the time of Japan.
std::int64_t TimeIn(const DesignRow& row, std::string_view column);

/// Whether its time has begun and isn't over.
bool IsOpen(const DesignRow& row, std::int64_t now, std::string_view begin = "begin_date",
            std::string_view end = "end_date");

}
