#pragma once

#include "engine/core/SingletonComponent.hpp"

#include <map>
#include <set>
#include <string>

/// The cue sheets that a battle or a production is heard with. They go with it.
class BattleCueSheetManager : public SingletonComponent<BattleCueSheetManager> {
public:
    static constexpr const char* commonCueSheetName = "se_battle_cmn";
    FIELDS()

    /// The first to name a sheet says whether its waves lie apart.
    void Register(const std::string& cueSheet, bool withAwb);
    /// Brings them onto the device, unless the app has them, and makes them known to all players.
    Routine RegisterCueSheets(bool isOfApp = false);
    void OnDestroy() override;

private:
    std::map<std::string, bool> cueSheetNames; // and whether their waves lie apart
    std::set<std::string> registered;          // but for those that somebody else had registered
};
