#include "data/player/UserData.hpp"

#include "data/TimeFunction.hpp"

bool UserData::isUpdateRequestTime(std::int32_t cmdId) const {
    const auto found = apiRequestList.find(cmdId);
    if (found == apiRequestList.end())
        return true;
    const DateTime then = TimeFunction::FromUnixTime(found->second), now = TimeFunction::NowDateTime();
    return (now - then).ticks >= TimeSpan::DAY || now.GetParts().hour != then.GetParts().hour;
}
