/*
 * Puts the messages for versions, options and stored values into the caller's table.
 */
#include "protocol/messages/account/SettingMessages.hpp"

void Zephyk::Api::AddSettingMessages(MessageTable& table) {
    table.Add(SettingMessages());
}
