#pragma once

#include <string>

/// The game's design tables.
class MasterDataManager {
public:
    /// A tunable of the table `common_setting`. Throws when there is none of that name.
    static std::string CommonSetting(const std::string& key);
};
