#include "battle/replay/BattleRecord.hpp"

#include "battle/peer/PeerTeam.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>

namespace {

BattleRecord::Team ToRecord(const TeamInfo& team) {
    BattleRecord::Team record{PeerTeam::ToMessage(team), {},
                              team.aiDataAssetName,      team.aiDataMarrowfallMin,
                              team.aiDataMarrowfallMax,  team.aiDataTimeRateToThink};
    for (std::size_t i = 0; i < team.battleCharacters.size() + team.backupCharacters.size(); i++)
        record.storyCharacterIds.push_back(team.GetCharacterMasterAt(i).storyCharacterId());
    return record;
}

TeamInfo FromRecord(const BattleRecord::Team& record) {
    TeamInfo team = PeerTeam::FromRecord(record);
    team.aiDataAssetName = record.aiDataAssetName;
    team.aiDataMarrowfallMin = record.aiDataMarrowfallMin;
    team.aiDataMarrowfallMax = record.aiDataMarrowfallMax;
    team.aiDataTimeRateToThink = record.aiDataTimeRateToThink;
    auto id = record.storyCharacterIds.begin();
    for (std::vector<CharacterMasterProxy>* const characters : {&team.battleCharacters, &team.backupCharacters})
        for (CharacterMasterProxy& character : *characters)
            if (const std::int32_t guest = id == record.storyCharacterIds.end() ? -1 : *id++; guest >= 0)
                character = CharacterMasterProxy::OfStory(guest); // the tables say all about it
    return team;
}

}

void BattleRecord::RecordSetting(const BattleSetting& battle) {
    setting = {.playerTeam = ToRecord(battle.playerTeam),
               .enemyTeam = ToRecord(battle.enemyTeam),
               .stage = {battle.stage},
               .playerInitiative = battle.playerInitiative,
               .condition = {battle.winLossCondition},
               .timeLimit = battle.spec.timeLimit,
               .lastTurn = battle.spec.lastTurn,
               .supplyCosmo = battle.spec.supplyCosmo,
               .storyId = battle.spec.storyId,
               .eventSpecialItemId = battle.spec.eventSpecialItemId,
               .mode = battle.spec.mode,
               .modeParam = battle.spec.modeParam};
}

void BattleRecord::ApplySetting(BattleSetting& battle) const {
    battle.playerTeam = FromRecord(setting.playerTeam);
    battle.enemyTeam = FromRecord(setting.enemyTeam);
    battle.stage = setting.stage;
    battle.isPlayStartStory = false;
    battle.playerInitiative = setting.playerInitiative;
    battle.winLossCondition = setting.condition;
    battle.spec.timeLimit = setting.timeLimit;
    battle.spec.lastTurn = setting.lastTurn;
    battle.spec.supplyCosmo = setting.supplyCosmo;
    battle.spec.storyId = setting.storyId;
    battle.spec.eventSpecialItemId = setting.eventSpecialItemId;
    battle.spec.mode = setting.mode;
    battle.spec.modeParam = setting.modeParam;
    battle.rankEventStagesData = StoryRows::RankEventStageOf(setting.storyId);
}
