/*
 * Adds the messages of the present box to a table.
 */
#include "protocol/messages/social/PresentMessages.hpp"

void Zephyk::Api::AddPresentMessages(MessageTable& table) {
    table.Add(PresentMessages());
}
