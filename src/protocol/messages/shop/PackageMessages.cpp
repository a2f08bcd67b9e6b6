/*
 * Registers the package and VIP reward messages in the given table.
 */
#include "protocol/messages/shop/PackageMessages.hpp"

void Zephyk::Api::AddPackageMessages(MessageTable& table) {
    table.Add(PackageMessages());
}
