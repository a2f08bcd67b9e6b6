/*
 * Registers the friend match and rank match messages in the given table.
 */
#include "protocol/messages/online/MatchMessages.hpp"

void Zephyk::Api::AddMatchMessages(MessageTable& table) {
    table.Add(MatchMessages());
}
