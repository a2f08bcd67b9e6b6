#include "protocol/messages/account/LoginBonusMessages.hpp"

void Zephyk::Api::AddLoginBonusMessages(MessageTable& table) {
    table.Add(LoginBonusMessages());
}
