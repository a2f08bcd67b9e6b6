#include "protocol/messages/account/PossessionMessages.hpp"

void Zephyk::Api::AddPossessionMessages(MessageTable& table) {
    table.Add(PossessionMessages());
}
