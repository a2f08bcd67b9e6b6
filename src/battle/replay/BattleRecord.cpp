#include "battle/replay/BattleRecord.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>

namespace {

using Conditions = SWinLossCondition::Conditions;

BattleRecord::Character ToRecord(const CharacterMasterProxy& character, const CharacterMasterMessage& told) {
    const SCharacterParameter& worth = character.unit_parameter();
    return {._id = character.character_id(),
            ._level = character.level(),
            ._rank = character.rank(),
            ._storyCharacterId = character.storyCharacterId(),
            .boostSkills = told.boostSkills,
            .equipments = told.equipments,
            ._miasmaType = character.miasma_type(),
            ._chargeLevel = worth.chargeLevel,
            ._passiveLevel = worth.passiveLevel,
            ._teamSkillLevel = worth.teamSkillLevel,
            ._model_id = character.model_id(),
            ._support_skill = character.support_skill(),
            ._character_asset_name = character.character_asset_name(),
            ._model_id_name = character.model_id_name(),
            ._character_name = character.character_name(),
            ._card_name = character.card_name(),
            ._boss_status_name = character.boss_status_name(),
            ._charge_skill_a_name = character.GetChargeSkillString(CosmoType::A, false),
            ._charge_skill_b_name = character.GetChargeSkillString(CosmoType::B, false),
            ._charge_skill_c_name = character.GetChargeSkillString(CosmoType::C, false),
            .parameter = told.parameter,
            .isStray = character.isStray()};
}

BattleRecord::Team ToRecord(const TeamInfo& team) {
    const TeamInfoMessage told = PeerTeam::ToMessage(team);
    BattleRecord::Team record{.aiDataAssetName = team.aiDataAssetName,
                              .aiDataMarrowfallMin = team.aiDataMarrowfallMin,
                              .aiDataMarrowfallMax = team.aiDataMarrowfallMax,
                              .aiDataTimeRateToThink = team.aiDataTimeRateToThink};
    PeerTeam::CopyPlayer(team, record);
    for (std::size_t i = 0; i < team.battleCharacters.size(); i++)
        record.battleCharacters.push_back(ToRecord(team.battleCharacters[i], told.battleCharacters[i]));
    for (std::size_t i = 0; i < team.backupCharacters.size(); i++)
        record.backupCharacters.push_back(ToRecord(team.backupCharacters[i], told.backupCharacters[i]));
    return record;
}

/// What the tables say that it is worth, unless the record says more.
CharacterMasterMessage ToMessage(const BattleRecord::Character& record) {
    CharacterMasterProxy::Growth growth{.level = record._level,
                                        .rank = record._rank,
                                        .chargeLevel = record._chargeLevel,
                                        .passiveLevel = record._passiveLevel,
                                        .teamSkillLevel = record._teamSkillLevel,
                                        .supportSkill = record._support_skill,
                                        .miasmaType = record._miasmaType};
    for (const BoostInfoMessage& boost : record.boostSkills)
        growth.boostSkills.push_back({boost.boardId, boost.releaseFlags});
    TeamInfo alone;
    alone.battleCharacters.emplace_back(record._id, -1, std::move(growth), true);
    CharacterMasterMessage message = PeerTeam::ToMessage(alone).battleCharacters.front();
    message.equipments = record.equipments;
    if (record.parameter.health > 0)
        message.parameter = record.parameter;
    return message;
}

TeamInfo FromRecord(const BattleRecord::Team& record) {
    TeamInfoMessage message;
    PeerTeam::CopyPlayer(record, message);
    std::ranges::transform(record.battleCharacters, std::back_inserter(message.battleCharacters), ToMessage);
    std::ranges::transform(record.backupCharacters, std::back_inserter(message.backupCharacters), ToMessage);
    TeamInfo team = PeerTeam::FromRecord(message);
    team.aiDataAssetName = record.aiDataAssetName;
    team.aiDataMarrowfallMin = record.aiDataMarrowfallMin;
    team.aiDataMarrowfallMax = record.aiDataMarrowfallMax;
    team.aiDataTimeRateToThink = record.aiDataTimeRateToThink;
    const auto finish = [](const std::vector<BattleRecord::Character>& records,
                           std::vector<CharacterMasterProxy>& characters) {
        for (std::size_t i = 0; i < records.size(); i++) {
            if (records[i]._storyCharacterId >= 0) // the tables say all about it
                characters[i] = CharacterMasterProxy::OfStory(records[i]._storyCharacterId);
            if (records[i].isStray)
                characters[i].GoAstray();
        }
    };
    finish(record.battleCharacters, team.battleCharacters);
    finish(record.backupCharacters, team.backupCharacters);
    return team;
}

BattleRecord::Condition ToRecord(const SWinLossCondition& condition) {
    const std::int32_t number =
        condition.conditions == Conditions::Survival ? condition.survivalTime : condition.sharpenEnemyId;
    return {condition.conditions, number, number, condition.sharpenHealthRatePermyriad};
}

SWinLossCondition FromRecord(const BattleRecord::Condition& record) {
    return {record.conditions, record.sharpenEnemyId, record.sharpenEnemyId, record.sharpenHealthRatePermyriad};
}

}

void BattleRecord::RecordSetting(const BattleSetting& battle) {
    setting = {.playerTeam = ToRecord(battle.playerTeam),
               .enemyTeam = ToRecord(battle.enemyTeam),
               .stage = {battle.stage},
               .playerInitiative = battle.playerInitiative,
               .condition = ToRecord(battle.winLossCondition),
               .timeLimit = battle.spec.timeLimit,
               .lastTurn = battle.spec.lastTurn,
               .supplyCosmo = battle.spec.supplyCosmo,
               .storyId = battle.spec.storyId,
               .eventSpecialItemId = battle.spec.eventSpecialItemId,
               .modeParam = battle.spec.modeParam,
               .mode = battle.spec.mode};
}

void BattleRecord::ApplySetting(BattleSetting& battle) const {
    battle.playerTeam = FromRecord(setting.playerTeam);
    battle.enemyTeam = FromRecord(setting.enemyTeam);
    battle.stage = setting.stage;
    battle.isPlayStartStory = false;
    battle.playerInitiative = setting.playerInitiative;
    battle.winLossCondition = FromRecord(setting.condition);
    battle.spec.timeLimit = setting.timeLimit;
    BattleSetting::Spec& spec = battle.spec;
    spec.lastTurn = setting.lastTurn.value_or(spec.lastTurn);
    spec.supplyCosmo = setting.supplyCosmo.value_or(spec.supplyCosmo);
    spec.storyId = setting.storyId.value_or(spec.storyId);
    spec.eventSpecialItemId = setting.eventSpecialItemId.value_or(spec.eventSpecialItemId);
    spec.mode = setting.mode.value_or(spec.mode);
    spec.modeParam = setting.modeParam.value_or(spec.modeParam);
    battle.rankEventStagesData = StoryRows::RankEventStageOf(spec.storyId);
}
