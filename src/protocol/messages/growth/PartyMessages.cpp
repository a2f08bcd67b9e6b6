/*
 * Puts the messages for parties and boost boards into the caller's table.
 */
#include "protocol/messages/growth/PartyMessages.hpp"

void Zephyk::Api::AddPartyMessages(MessageTable& table) {
    table.Add(PartyMessages());
}
