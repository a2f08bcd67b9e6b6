/*
 * Puts the messages for equipment into the caller's table.
 */
#include "protocol/messages/growth/EquipmentMessages.hpp"

void Zephyk::Api::AddEquipmentMessages(MessageTable& table) {
    table.Add(EquipmentMessages());
}
