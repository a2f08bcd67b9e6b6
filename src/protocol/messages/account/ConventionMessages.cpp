#include "protocol/messages/account/ConventionMessages.hpp"

void Zephyk::Api::AddConventionMessages(MessageTable& table) {
    table.Add(ConventionMessages());
}
