/*
 * Puts the messages for character growth into the caller's table.
 */
#include "protocol/messages/growth/CharacterMessages.hpp"

void Zephyk::Api::AddCharacterMessages(MessageTable& table) {
    table.Add(CharacterMessages());
}
