/*
 * Registers the messages exchanged with the agent server in the given table.
 */
#include "protocol/messages/online/PeerMessages.hpp"

void Zephyk::Api::AddPeerMessages(MessageTable& table) {
    table.Add(PeerMessages());
}
