#pragma once

#include "protocol/messages/account/SettingMessages.hpp"

#include <map>

namespace StandIn {

/// The player's options, and the entries of the key/value store.
struct Settings {
    Zephyk::Api::UserSetting options;
    std::map<std::string, std::string> entries;
    FIELDS(options, entries)
};

}
