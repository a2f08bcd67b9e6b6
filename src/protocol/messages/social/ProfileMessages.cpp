/*
 * Adds the avatar, name, phrase and honor messages to a table.
 */
#include "protocol/messages/social/ProfileMessages.hpp"

void Zephyk::Api::AddProfileMessages(MessageTable& table) {
    table.Add(ProfileMessages());
}
