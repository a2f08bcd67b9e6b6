#include "rules/events/BuffFunction.hpp"

#include "data/TimeFunction.hpp"
#include "data/master/EventGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/core/Log.hpp"

std::vector<std::int32_t> BuffFunction::GetBuffIds(GameMode mode) {
    std::vector<std::int32_t> ids;
    const DateTime now = TimeFunction::NowDateTime();
    for (const event_buff_master& buff : event_buff_master::data()) {
        if (buff.event_buff_gamemode_id != std::int16_t(mode))
            continue;
        // One that can't be read is left out, or no menu would open.
        Guard("dates of event buff " + std::to_string(buff.event_buff_id), [&] {
            if (TimeFunction::GetUnixDateDateTime(buff.begin_date, true) <= now &&
                now < TimeFunction::GetUnixDateDateTime(buff.end_date, true))
                ids.push_back(buff.event_buff_id);
        });
    }
    return ids;
}

std::string BuffFunction::GetBuffName(std::int32_t buffId) {
    return NumberedText("EVENT_BUFF_NAME_{0:D4}", buffId);
}
