/*
 * Puts the messages for dispatches into the caller's table.
 */
#include "protocol/messages/growth/DispatchMessages.hpp"

void Zephyk::Api::AddDispatchMessages(MessageTable& table) {
    table.Add(DispatchMessages());
}
