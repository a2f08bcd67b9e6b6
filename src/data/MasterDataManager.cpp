/*
 * Gives access to the design tables: settings by key, lists of characters, and the loaded groups
 * of rows. The character lists are built when first asked for and kept until Initialize empties
 * them.
 */
#include "data/MasterDataManager.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "engine/text/ParseNumber.hpp"

namespace {

template <class Test>
MasterDataManager::Characters CharactersWhere(Test&& isWanted) {
    MasterDataManager::Characters wanted;
    const MasterRows<character_property_master> characters = character_property_master::data();
    // Rows without an asset name are left out of both lists.
    for (const character_property_master& character : characters)
        if (!character.character_asset_name.empty() && isWanted(character))
            wanted.push_back(characters.Hold(&character));
    return wanted;
}

}

std::string MasterDataManager::CommonSetting(const std::string& key) {
    const auto setting = common_setting::GetData(key);
    // A missing key throws rather than passing for an empty value.
    if (!setting)
        throw std::runtime_error("no common setting " + key);
    return setting->value;
}

std::int32_t MasterDataManager::SettingNumber(const std::string& key) {
    return ParseNumber<std::int32_t>(CommonSetting(key));
}

void MasterDataManager::Initialize() {
    // The next request builds the lists again from the rows of that time.
    releaseCharacterProperyList.clear();
    debugCharacterProperyList.clear();
}

const MasterDataManager::Characters& MasterDataManager::DebugCharacterProperyList() {
    // Empty means not built yet, so a search that found nothing is repeated at the next call.
    if (debugCharacterProperyList.empty())
        debugCharacterProperyList = CharactersWhere([](const character_property_master&) { return true; });
    return debugCharacterProperyList;
}

const MasterDataManager::Characters& MasterDataManager::ReleaseCharacterProperyList() {
    if (releaseCharacterProperyList.empty())
        releaseCharacterProperyList = CharactersWhere(
            [](const character_property_master& character) { return character.character_release_flag == 1; });
    return releaseCharacterProperyList;
}

const std::shared_ptr<const void>& LoadedMasterGroup(std::size_t position) {
    // Static, because the function returns a reference, which must stay valid when there is no
    // root yet.
    static const std::shared_ptr<const void> NOTHING;
    const Ref<DataBaseRoot> root = DataBaseRoot::Instance();
    return root ? root->MasterData->original.GroupAt(position) : NOTHING;
}
