/*
 * Adds the stamina recovery messages to a table.
 */
#include "protocol/messages/story/StaminaMessages.hpp"

void Zephyk::Api::AddStaminaMessages(MessageTable& table) {
    table.Add(StaminaMessages());
}
