// How a side is made from its TeamInfo.

#include "assets/data/BattleCharacterData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/rules/AbilityBuilder.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/ArtsGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/loading/Template.hpp"
#include "engine/text/ParseNumber.hpp"

#include <algorithm>

namespace {

constexpr std::size_t SMALLEST_LIBRARY = 5;
constexpr std::array TYPES{CosmoType::A, CosmoType::B, CosmoType::C};

void AddCosmo(const CharacterMasterProxy& info, std::vector<CosmoType>& library) {
    for (const std::int32_t id : info.CosmoIds())
        if (const auto cosmo = cosmo_master::GetData(id))
            library.push_back(cosmo->Type());
}

/// What the character does differently from the others, and how it sounds. Throws when that is damaged.
void AddOwnActions(OrvelEngine& engine, const std::string& assetName) {
    AssetSource& assets = *Application::Current().GetAssets();
    const std::string name = BattleCharacterData::NameOf(assetName);
    if (!assets.Has(DataAsset::FileOf(name)))
        return;
    const auto data = assets.Load<DataAsset>(name).As<BattleCharacterData>();
    engine.orvelDocuments.insert(engine.orvelDocuments.end(), data->orvelDocuments.begin(), data->orvelDocuments.end());
    engine.customConditionFlag = 1U << (std::uint32_t(data->form) & 31);
    if (data->modelOrder)
        engine.forms = data->modelOrder->Forms();
    using enum CharacterSoundPlayer::CueSheetType;
    if (auto* const sounds = engine.GetGameObject().Get<CharacterSoundPlayer>())
        for (const auto& [type, sheet] :
             {std::pair(UniqueSound, data->uniqueSoundCueSheet), std::pair(UniqueVoice, data->uniqueVoiceCueSheet)})
            if (!sheet.empty())
                sounds->SetCueSheet(type, sheet);
}

}

void TeamManager::SetTeamInfo(TeamInfo info) {
    teamInfo = std::move(info);
    syncRandom = RandomGenerator(teamInfo.randomSeed);
}

Routine TeamManager::InstantiateChara() {
    for (const CharacterMasterProxy& info : teamInfo.battleCharacters) {
        const int index = int(charaList.size());
        auto& character = Instantiate(Template<CharacterBase>{"BattleCharacterWrapper"}, GetGameObject());
        character.GetGameObject().SetName(info.character_asset_name());
        character.Initialize(*this, index, info);
        if (character.orvelEngine) {
            Guard("character " + info.character_asset_name(),
                  [&] { AddOwnActions(*character.orvelEngine, info.character_asset_name()); });
            co_yield character.orvelEngine->LoadDocuments();
        }
        charaList.push_back(&character);
        teamCharaIndexQueue.push_back(index);
        status->characterBaseStatus.push_back(info.unit_parameter());
        status->variableCharaStatus.emplace_back(info);
        statsMgr.AddPhaseSituationFlag(Stats::MakeFlag(index)); // OwnCharacter0, and so on
        statsMgr.AddPhaseLog(Stats::Counter::CharaCount);
    }
    statsMgr.ConfirmPhaseLog(0);
    MakeAbilities();
    status->variableTeamStatus =
        VariableTeamStatus(MakeCosmoLibrary(), BattleManager::Instance()->battleSetting.spec.supplyCosmo);
}

void TeamManager::MakeAbilities() {
    const auto add = [this](std::vector<AbilityHolder> abilities) {
        std::ranges::move(abilities, std::back_inserter(abilityManager.abilities));
    };
    for (std::size_t i = 0; i < teamInfo.battleCharacters.size(); i++)
        add(AbilityBuilder::OfBattleCharacter(teamInfo.battleCharacters[i], std::int32_t(i)));
    for (std::size_t i = 0; i < teamInfo.backupCharacters.size(); i++)
        add(AbilityBuilder::OfBackupCharacter(teamInfo.backupCharacters[i], std::int32_t(i)));
    std::vector<std::int32_t> rules{AbilityManager::Charge};
    if (isLocalTeam)
        std::ranges::copy(BattleManager::Instance()->battleSetting.GetEventBoostAbilityID(), std::back_inserter(rules));
    for (const std::int32_t id : rules)
        if (std::optional<AbilityHolder> rule = AbilityBuilder::OfAbilityId(id, 0))
            abilityManager.ruleAbilities.push_back(std::move(*rule));
}

std::vector<CosmoType> TeamManager::MakeCosmoLibrary() const {
    std::vector<CosmoType> library;
    for (const CharacterMasterProxy& info : teamInfo.battleCharacters)
        AddCosmo(info, library);
    for (const CharacterMasterProxy& info : teamInfo.backupCharacters)
        AddCosmo(info, library);
    const std::array settings{"cosmo_base_num_a", "cosmo_base_num_b", "cosmo_base_num_c"};
    for (std::size_t i = 0; i < TYPES.size(); i++)
        if (const auto setting = common_setting::GetData(settings[i]))
            library.insert(library.end(), ParseNumber<std::size_t>(setting->value), TYPES[i]);
    while (library.size() < SMALLEST_LIBRARY)
        library.insert(library.end(), TYPES.begin(), TYPES.end());
    std::ranges::reverse(library);
    return library;
}
