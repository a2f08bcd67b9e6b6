/*
 * Puts the messages for missions into the caller's table.
 */
#include "protocol/messages/growth/MissionMessages.hpp"

void Zephyk::Api::AddMissionMessages(MessageTable& table) {
    table.Add(MissionMessages());
}
