/*
 * Decides whether a command is due again from the stored time of its last reply.
 */
#include "data/player/UserData.hpp"

#include "data/TimeFunction.hpp"

bool UserData::isUpdateRequestTime(std::int32_t cmdId) const {
    const auto found = apiRequestList.find(cmdId);
    if (found == apiRequestList.end())
        return true;
    const DateTime then = TimeFunction::FromUnixTime(found->second), now = TimeFunction::NowDateTime();
    const std::int64_t between = std::abs((now - then).ticks); // the servers' clock may have been ahead
    // From 10:59 to 11:01 it is due, from 11:01 to 11:58 not. The check for a day catches the same
    // hour on a later date.
    return between >= TimeSpan::DAY || now.GetParts().hour != then.GetParts().hour;
}
