/*
 * Registers the messages for character draws in the given table.
 */
#include "protocol/messages/shop/GashaMessages.hpp"

void Zephyk::Api::AddGashaMessages(MessageTable& table) {
    table.Add(GashaMessages());
}
