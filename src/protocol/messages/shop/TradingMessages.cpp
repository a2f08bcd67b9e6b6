/*
 * Adds the exchange shop and medal shop messages to a table.
 */
#include "protocol/messages/shop/TradingMessages.hpp"

void Zephyk::Api::AddTradingMessages(MessageTable& table) {
    table.Add(TradingMessages());
}
