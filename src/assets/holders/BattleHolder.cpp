#include "assets/holders/BattleHolder.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/StageData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/battle/StageNames.hpp"

#include <deque>
#include <functional>

namespace {

/// The overlay comes only for a download: battles are loaded behind a screen that shows how far it is.
constexpr bool IS_LOADING = false;

constexpr const char* CONDITION_ICONS = "battle/data/statusicon";

std::string PathOfStage(const std::string& assetName) {
    return "stage/data/" + assetName;
}

/// Places where nobody fights may have no id in the tables.
std::int32_t IdOfStage(const std::string& assetName) {
    const std::int32_t id = StageNames::GetIdFromAssetName(assetName);
    return id >= 0 ? id : -1 - std::int32_t(std::hash<std::string>()(assetName) % INT32_MAX);
}

}

bool BattleHolder::IsOfApp(const BattleSetting& setting) {
    return setting.spec.mode == BattleSetting::Mode::Tutorial &&
           setting.spec.modeParam == BattleSetting::NewUserTutorial_1;
}

Routine BattleHolder::LoadOfAppProc(BattleSetting setting) {
    std::deque<Answer> loaded;
    for (const TeamInfo* const team : {&setting.playerTeam, &setting.enemyTeam})
        for (const CharacterMasterProxy& character : team->battleCharacters)
            LoadOfApp<BattleCharacterData>(int(AssetTags::BattleCharaData), character.character_id(),
                                           BattleCharacterData::NameOf(character.character_asset_name()),
                                           loaded.emplace_back().Hand());
    LoadOfApp<StageData>(int(AssetTags::Stage), setting.stage.id,
                         StageData::NameOf(StageNames::GetAssetNameFromId(setting.stage.id)),
                         loaded.emplace_back().Hand());
    for (const Answer& one : loaded)
        co_yield one;
    loadedShare = 1;
}

/// Side by side, unless the setting wants one after the other, which takes longer and less memory at once.
Routine BattleHolder::LoadProc(BattleSetting setting) {
    if (IsOfApp(setting)) {
        co_yield LoadOfAppProc(setting);
        co_return;
    }
    std::vector<std::function<void(Callback)>> loads;
    for (const char* const shared :
         {"character/data/ability", "character/data/action", "character/data/ai", CONDITION_ICONS})
        loads.emplace_back([=, this](Callback onFinish) { Open(shared, std::move(onFinish)); });
    for (const TeamInfo* const team : {&setting.playerTeam, &setting.enemyTeam})
        for (const CharacterMasterProxy& character : team->battleCharacters)
            loads.emplace_back([id = character.character_id(), this](Callback onFinish) {
                AddAssetBattleCharacter(id, std::move(onFinish));
            });
    if (const std::string stage = StageNames::GetAssetNameFromId(setting.stage.id); !stage.empty())
        loads.emplace_back([=, this](Callback onFinish) { AddStageAsset(stage, std::move(onFinish)); });
    const bool isIndividual = IsIndividualLoading();
    std::deque<Answer> loaded;
    loadedShare = 0;
    if (!isIndividual)
        for (const auto& load : loads)
            load(loaded.emplace_back().Hand());
    for (std::size_t i = 0; i < loads.size(); i++) {
        if (isIndividual)
            loads[i](loaded.emplace_back().Hand());
        co_yield loaded[i];
        loadedShare = float(i + 1) / float(loads.size());
    }
}

Routine BattleHolder::LoadConditionIconsProc() {
    Answer loaded;
    Open(CONDITION_ICONS, loaded.Hand());
    co_yield loaded;
}

/// One after the other takes less memory: a new player's first battles must come on every device.
bool BattleHolder::IsIndividualLoading() const {
    const bool isNew = Player().tutorialData.state != Mirror::Tutorial::State::FinishedAll;
    const auto setting = common_setting::GetData("assetbundle_beforebattle_individualloading");
    return chosenIndividualLoading.value_or(isNew || !setting || setting->value != "0");
}

void BattleHolder::AddAssetBattleCharacter(std::int32_t id, Callback onFinish) {
    if (const auto character = character_property_master::GetData(id))
        Load(int(AssetTags::BattleCharaData), id,
             SourceOf<BattleCharacterData>("character/data/battle/" + character->character_asset_name),
             std::move(onFinish), IS_LOADING);
    else
        onFinish();
}

void BattleHolder::AddStageAsset(const std::string& assetName, Callback onFinish) {
    Load(int(AssetTags::Stage), IdOfStage(assetName), SourceOf<StageData>(PathOfStage(assetName)), std::move(onFinish),
         IS_LOADING);
}

void BattleHolder::DisposeStageAsset(const std::string& assetName) {
    Dispose(int(AssetTags::Stage), IdOfStage(assetName), PathOfStage(assetName));
}

std::shared_ptr<const BattleCharacterData> BattleHolder::GetBattleCharacter(std::int32_t id) const {
    return Get<BattleCharacterData>(int(AssetTags::BattleCharaData), id).Get();
}

std::shared_ptr<const StageData> BattleHolder::GetStageAsset(const std::string& assetName) const {
    return Get<StageData>(int(AssetTags::Stage), IdOfStage(assetName)).Get();
}
