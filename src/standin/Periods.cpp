#include "standin/Periods.hpp"

#include "engine/format/DateTime.hpp"
#include "standin/Player.hpp"

namespace StandIn {

std::int64_t TimeIn(const DesignRow& row, std::string_view column) {
    constexpr std::int64_t JAPAN = 9 * HOUR;
    return (DateTime::Parse(row.Text(column)) - DateTime::Of(1970, 1, 1)).ticks / TimeSpan::MILLISECOND - JAPAN;
}

bool IsOpen(const DesignRow& row, std::int64_t now, std::string_view begin, std::string_view end) {
    return TimeIn(row, begin) <= now && now <= TimeIn(row, end);
}

}
