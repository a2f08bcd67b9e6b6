/*
 * Registers the messages of the stone shop in the given table.
 */
#include "protocol/messages/shop/ShopMessages.hpp"

void Zephyk::Api::AddShopMessages(MessageTable& table) {
    table.Add(ShopMessages());
}
