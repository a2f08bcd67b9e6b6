/*
 * Puts the messages for online battles and stamina into the caller's table.
 */
#include "protocol/messages/online/HistoryMessages.hpp"

void Zephyk::Api::AddHistoryMessages(MessageTable& table) {
    table.Add(HistoryMessages());
}
