/*
 * Registers the messages of the home screen in the given table.
 */
#include "protocol/messages/shop/HomeMessages.hpp"

void Zephyk::Api::AddHomeMessages(MessageTable& table) {
    table.Add(HomeMessages());
}
