/*
 * Works out what special characters add to a party's score in an event. The list is filtered by
 * event group and type, the lookup of one character searches that list, and the party's bonus adds
 * up such lookups.
 */
#include "data/master/EventGroup.hpp"

std::vector<event_special_character::Row>
event_special_character::GetEventSpecialCharacterDataList(std::int32_t eventGroupId, std::int32_t eventType) {
    std::vector<Row> found;
    const MasterRows<event_special_character> rows = data();
    for (const event_special_character& row : rows)
        if (row.event_group_id == eventGroupId && row.event_type == eventType)
            found.push_back(rows.Hold(&row));
    return found;
}

event_special_character::Row event_special_character::GetEventSpecialCharacterData(std::int32_t charaId,
                                                                                   std::int32_t eventGroupId,
                                                                                   std::int32_t eventType) {
    // The list is built anew for each lookup. The row returned is a shared pointer of its own and
    // outlives it.
    for (const Row& row : GetEventSpecialCharacterDataList(eventGroupId, eventType))
        if (row->special_character_id == charaId)
            return row;
    return nullptr;
}

std::int32_t event_special_character::GetScoreBonusOfParty(const std::vector<std::int32_t>& charaIds,
                                                           std::int32_t eventGroupId, std::int32_t eventType) {
    std::int32_t bonus = 0;
    // Characters without a row add nothing: if 7 is worth 50 and 9 has no row, the party {7, 9}
    // gets 50.
    for (const std::int32_t id : charaIds)
        if (const Row row = GetEventSpecialCharacterData(id, eventGroupId, eventType))
            bonus += row->score_bonus_value;
    return bonus;
}
