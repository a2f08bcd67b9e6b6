#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "shell/platform/SDKSettings.hpp"

/// Messages that the game's operators send to players. Each device says by tags which of them it is for.
class NwPushManager : public SingletonComponent<NwPushManager> {
public:
    Asset<SDKSettings> settings;
    FIELDS(settings)

    /// Only for players who want such messages.
    void Initialize();
    static void SetTag(const std::string& key, const std::string& value);
};
