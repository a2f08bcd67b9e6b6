#pragma once

#include "data/master/CharacterGroup.hpp"
#include "data/master/OriginalMasterData.hpp"

#include <string>
#include <vector>

class MasterDataLoader;

/// The game's design tables, for the whole run.
class MasterDataManager : public Component {
public:
    using Characters = std::vector<std::shared_ptr<const character_property_master>>;

    Ref<MasterDataLoader> loader;
    FIELDS(loader)

    OriginalMasterData original;

    /// A tunable of the table `common_setting`. Throws when there is none of that name.
    static std::string CommonSetting(const std::string& key);
    static std::int32_t SettingNumber(const std::string& key);

    /// The lists of characters are made anew when they are asked for next.
    void Initialize();

    /// The characters that have a model, and of these the released ones.
    const Characters& DebugCharacterProperyList();
    const Characters& ReleaseCharacterProperyList();

private:
    Characters releaseCharacterProperyList, debugCharacterProperyList;
};
