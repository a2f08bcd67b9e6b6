#include "protocol/messages/account/AccountMessages.hpp"

void Zephyk::Api::AddAccountMessages(MessageTable& table) {
    table.Add(AccountMessages());
}
