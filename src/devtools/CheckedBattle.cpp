#include "devtools/CheckedBattle.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/AddPart.hpp"
#include "rules/story/StoryFunction.hpp"
#include "rules/story/StoryRows.hpp"

namespace BattleCheck {

namespace {

constexpr std::size_t FIGHTERS = 3, HELPERS = 3;

/// Characters of a party of the story, from one place to another.
std::vector<DebugCharacter> MembersOf(const std::array<std::int32_t, FIGHTERS>& storyCharacterIds) {
    std::vector<DebugCharacter> members;
    for (const std::int32_t id : storyCharacterIds)
        if (const auto row = id < 0 ? nullptr : story_character_master::GetData(id))
            members.push_back({._id = row->base_character_id,
                               ._level = row->story_character_level,
                               ._rank = row->story_character_star,
                               ._storyCharacterId = id});
    return members;
}

}

std::shared_ptr<const equipment_ability_table> DebugEquipSetting::AbilityTable(std::size_t slot) const {
    const auto equipment = MasterData();
    return equipment ? equipment_ability_table::GetData(equipment->GetSlotAbilityTableID(int(slot))) : nullptr;
}

std::int32_t DebugEquipSetting::AbilityIndex(std::size_t slot) const {
    const auto table = AbilityTable(slot);
    const std::size_t options = table ? table->table.size() + (slot > 0 ? 1 : 0) : 0;
    const std::int32_t index = abilityIndexesInTable.at(slot);
    return index >= 0 && std::size_t(index) < options ? index : 0;
}

/// The third one needs the second.
SEquipmentAbilityInfo DebugEquipSetting::AbilityAt(std::size_t slot) const {
    const auto table = AbilityTable(slot);
    bool isOpen = table && !table->table.empty();
    for (std::size_t opened = 1; opened <= slot; opened++)
        isOpen = isOpen && AbilityIndex(opened) != 0;
    if (!isOpen)
        return {};
    const auto& entry = table->table[std::size_t(AbilityIndex(slot)) - (slot > 0 ? 1 : 0)];
    SEquipmentAbilityInfo ability;
    ability.abilityId = entry.equipment_ability_id;
    const std::array parameters{&ability.effectParam1, &ability.effectParam2, &ability.effectParam3,
                                &ability.effectParam4, &ability.effectParam5};
    for (std::size_t effect = 0; effect < parameters.size(); effect++) {
        const auto [least, most] = entry.GetAbilityParameterRange(int(effect));
        const Quality quality = abilityQualities.at(slot);
        *parameters[effect] = quality == Quality::Min ? least : quality == Quality::Average ? (least + most) / 2 : most;
    }
    return ability;
}

SEquipmentInfo DebugEquipSetting::ToApplicationEquipData() const {
    SEquipmentInfo info;
    info.equipmentId = MasterID;
    info.ability1 = AbilityAt(0);
    info.ability2 = AbilityAt(1);
    info.ability3 = AbilityAt(2);
    return info;
}

std::vector<DebugCharacter> DebugCharacter::All() {
    constexpr std::int32_t LEVEL = 20;
    std::vector<DebugCharacter> all;
    for (const auto& row : DataBaseRoot::Instance()->MasterData->ReleaseCharacterProperyList())
        all.push_back({._id = row->character_id, ._level = LEVEL});
    return all;
}

bool DebugCharacter::IsKnown() const {
    return character_property_master::GetData(_id) && character_spec_master_novir::GetData(_id);
}

std::string DebugCharacter::Description() const {
    return Format("{0}:L{1}:R{2}", {CharacterParameterGenerator::Property(_id)->character_asset_name, _level, _rank});
}

CharacterMasterProxy DebugCharacter::ToProxy() const {
    std::vector<CharacterMasterProxy::BoostInfo> boards;
    for (const Board& board : boostSkills) {
        boards.emplace_back();
        boards.back().boardId = board.boardId;
        boards.back().releaseFlags = board.releaseFlags;
    }
    return {_id, _storyCharacterId,
            CharacterMasterProxy::Growth{.level = _level,
                                         .rank = _rank,
                                         .boostSkills = std::move(boards),
                                         .chargeLevel = _chargeLevel,
                                         .passiveLevel = _passiveLevel,
                                         .teamSkillLevel = _teamSkillLevel,
                                         .supportSkill = _support_skill,
                                         .miasmaType = _miasmaType},
            true};
}

CheckedTeam CheckedTeam::OfParty(const story_party& party) {
    return {.battleCharacters = MembersOf({party.story_party_story_character1_id, party.story_party_story_character2_id,
                                           party.story_party_story_character3_id}),
            .backupCharacters = MembersOf({party.story_party_story_character4_id, party.story_party_story_character5_id,
                                           party.story_party_story_character6_id}),
            .aiDataAssetName = party.story_party_ai_asset_name,
            .aiDataMarrowfallMin = party.story_party_marrowfall_min,
            .aiDataMarrowfallMax = party.story_party_marrowfall_max,
            .aiDataTimeRateToThink = party.story_party_ai_param};
}

void CheckedTeam::Take(const std::vector<DebugCharacter>& chosen) {
    const auto fighters = std::min(chosen.size(), FIGHTERS), all = std::min(chosen.size(), FIGHTERS + HELPERS);
    battleCharacters.assign(chosen.begin(), chosen.begin() + std::ptrdiff_t(fighters));
    backupCharacters.assign(chosen.begin() + std::ptrdiff_t(fighters), chosen.begin() + std::ptrdiff_t(all));
}

TeamInfo CheckedTeam::ToTeamInfo(const EquipSettings::Slots& equips, std::int32_t randomSeed) const {
    constexpr const char* ANY_AI = "ai_story"; // a side without one would never act
    TeamInfo team{.randomSeed = randomSeed,
                  .aiDataAssetName = aiDataAssetName.empty() ? ANY_AI : aiDataAssetName,
                  .aiDataMarrowfallMin = aiDataMarrowfallMin,
                  .aiDataMarrowfallMax = aiDataMarrowfallMax,
                  .aiDataTimeRateToThink = aiDataTimeRateToThink};
    for (std::size_t i = 0; i < battleCharacters.size(); i++) {
        if (!battleCharacters[i].IsKnown())
            continue;
        std::vector<SEquipmentInfo> worn;
        for (std::size_t part = 0; part < EquipSettings::EquipPerCharacter; part++)
            if (const auto& slot = equips.at(i * EquipSettings::EquipPerCharacter + part); slot.MasterData())
                worn.push_back(slot.ToApplicationEquipData());
        team.battleCharacters.push_back(battleCharacters[i].ToProxy());
        team.battleCharacters.back().SetEquipments(std::move(worn));
    }
    for (const DebugCharacter& character : backupCharacters)
        if (character.IsKnown())
            team.backupCharacters.push_back(character.ToProxy());
    return team;
}

std::string CheckedTeam::Describe(const std::vector<DebugCharacter>& characters) {
    std::string text;
    for (const DebugCharacter& character : characters)
        if (character.IsKnown())
            AddPart(text, "\n", character.Description());
    return text;
}

CheckedBattle CheckedBattle::AnyTwoTeams() {
    const std::vector<DebugCharacter> all = DebugCharacter::All();
    CheckedBattle battle;
    battle.playerTeam.Take(all);
    battle.enemyTeam.Take({all.rbegin(), all.rend()});
    return battle;
}

std::string CheckedBattle::DescribeStage(const stage_master& stage) {
    return stage.battle_stage_asset_name + ":" + NumberedText("STG_{0:D4}", stage.battle_stage_name_id);
}

void CheckedBattle::TakeTeams(const story_master& battle) {
    const bool isLesson = StoryType(battle.story_type) == StoryType::Instruction;
    const std::int32_t allyParty = isLesson ? battle.enemy_story_party_id + 1 : battle.ally_story_party_id;
    if (const auto party = story_party::GetData(battle.enemy_story_party_id))
        enemyTeam = CheckedTeam::OfParty(*party);
    if (const auto party = allyParty > 0 ? story_party::GetData(allyParty) : nullptr)
        playerTeam = CheckedTeam::OfParty(*party);
}

StoryBattleTitle StoryBattleTitle::Of(const story_master& battle) {
    const std::int32_t id = battle.story_master_id;
    if (id == StoryMasterId::Tutorial1)
        return {"強制チュートリアル", "インゲーム1"};
    const auto top = story_top::GetData(StoryFunction::GetStoryTopId(id));
    const std::string place = top ? Localized(top->localize_name) : "";
    const std::string name = StoryFunction::GetBattleName(id);
    switch (StoryType(battle.story_type)) {
    case StoryType::Episode:
        return {place, StoryFunction::GetAreaOrCategoryName(id) + " " + name};
    case StoryType::Train:
        return {StoryFunction::GetAreaOrCategoryName(id), name};
    case StoryType::RankEvent: {
        const auto stage = StoryRows::RankEventStageOf(id);
        return {place.empty() ? "ランクイベント" : place, stage ? stage->begin_date + " ～ " + stage->end_date : ""};
    }
    case StoryType::Sub:
        return {};
    default:
        return {place, name};
    }
}

}
