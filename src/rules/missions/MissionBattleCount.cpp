#include "rules/missions/MissionBattleCount.hpp"

#include "data/master/CharacterGroup.hpp"
#include "rules/battle/FoughtBattle.hpp"

#include <algorithm>

using Stats::Counter;
using Stats::Situation;

namespace {

using Entries = std::vector<Zephyk::Api::MissionProgressBulk>;

constexpr std::int64_t NO_KEY = -1;

void Add(Entries& entries, std::int32_t conditionId, std::int32_t count, std::int64_t key = NO_KEY) {
    if (count > 0)
        entries.push_back(
            {.missionConditionId = conditionId, .actionCount = count, .param1 = key, .param2 = -1, .param3 = -1});
}

/// What several characters have in common counts once for all of them.
void AddUp(Entries& entries, std::int32_t conditionId, std::int32_t count, std::int64_t key) {
    const auto same = std::ranges::find_if(
        entries, [&](const auto& entry) { return entry.missionConditionId == conditionId && entry.param1 == key; });
    if (same != entries.end())
        same->actionCount += count;
    else
        Add(entries, conditionId, count, key);
}

void AddUpElements(Entries& entries, std::int32_t conditionId, std::int32_t count, std::int32_t characterId) {
    for (const character_element_correlation_master& row : character_element_correlation_master::data())
        if (row.character_id == characterId)
            AddUp(entries, conditionId, count, row.element_id);
}

Entries NomalCount(const FoughtBattle& battle) {
    const Stats::Manager& player = *battle.player;
    Entries entries;
    const auto add = [&](std::int32_t conditionId, Counter counter, Stats::Flags situations = 0) {
        Add(entries, conditionId, player.GetCount(counter, situations));
    };
    const auto down = Stats::MakeFlag(Situation::OpponentDown);
    const auto finish = Stats::MakeFlag(Situation::OpponentDownAndFinish);
    const auto withAllCosmos = Stats::MakeFlag(Situation::SSA);
    add(133, Counter::UsedChargeSkillByPhysical);
    add(134, Counter::UsedChargeSkillByForce);
    add(135, Counter::UsedSSA);
    add(141, Counter::CharaChange);
    add(149, Counter::KO, withAllCosmos | down);
    add(150, Counter::KO, withAllCosmos | finish);
    add(152, Counter::AddStun);
    add(155, Counter::AddBleed);
    const std::int32_t bestHit = player.GetMax(Counter::SentDamage, withAllCosmos);
    Add(entries, 172, bestHit);
    for (const Counter condition :
         {Counter::AddPoison, Counter::AddBleed, Counter::AddBurn, Counter::AddStun, Counter::AddFreeze,
          Counter::AddStone, Counter::AddBlockChange, Counter::AddHellfire})
        add(184, condition);
    if (battle.IsWon()) // also without a turn
        entries.push_back({.missionConditionId = 1013,
                           .actionCount = player.GetCount(Counter::Turn),
                           .param1 = 1,
                           .param2 = -1,
                           .param3 = -1});
    add(1014, Counter::UsedCharge);
    add(1015, Counter::UsedSupportSkill);
    add(1016, Counter::UsedSupportSkill, down);
    add(1017, Counter::UsedSupportSkill, finish);
    add(1018, Counter::DodgeSucceeded);
    add(1019, Counter::ConsumptionCosmoA);
    add(1020, Counter::ConsumptionCosmoB);
    add(1021, Counter::ConsumptionCosmoC);
    if (battle.IsWon())
        entries.push_back({.missionConditionId = 1031,
                           .actionCount = battle.remainingTurns,
                           .param1 = battle.setting.spec.storyId,
                           .param2 = -1,
                           .param3 = -1});
    if (battle.setting.isRankEvent())
        Add(entries, 1032, bestHit, battle.setting.GetRankEventGroupID());
    return entries;
}

Entries PlayerCount(const FoughtBattle& battle) {
    const Stats::Manager& player = *battle.player;
    const auto& characters = battle.setting.playerTeam.battleCharacters;
    Entries entries;
    for (std::size_t i = 0; i < characters.size(); i++) {
        const CharacterMasterProxy& character = characters[i];
        const Stats::Flags isOnField = Stats::MakeFlag(i);
        const auto finish = isOnField | Stats::MakeFlag(Situation::OpponentDownAndFinish);
        for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C}) {
            const Counter used = Stats::GetCounterUsedChargeSkill(type, false);
            AddUp(entries, 160, player.GetCount(used, isOnField), character.GetChargeSkillId(type));
            AddUp(entries, 162, player.GetCount(used, finish), character.GetChargeSkillId(type));
        }
        const std::int32_t bestHit = player.GetMax(Counter::SentDamage, isOnField);
        AddUp(entries, 1022, bestHit, character.character_id());
        AddUpElements(entries, 1023, bestHit, character.character_id());
        AddUp(entries, 1024, bestHit, character.character_attribute_id());
    }
    return entries;
}

/// Of whom the player beat last, in the action in which both sides fell.
Entries EnemyCount(const FoughtBattle& battle) {
    const Stats::Manager& player = *battle.player;
    const auto& enemies = battle.setting.enemyTeam.battleCharacters;
    const std::int32_t number =
        player.GetCount(Counter::FinishedOpponentNo, Stats::MakeFlag(Situation::OpponentDownAndFinish));
    Entries entries;
    if (number < 1 || number > std::int32_t(enemies.size()))
        return entries;
    const CharacterMasterProxy& enemy = enemies[std::size_t(number - 1)];
    const auto isFaced = Stats::MakeFlag(std::int32_t(Situation::OpponentCharacter0) + number - 1);
    const std::int32_t count = player.GetCount(Counter::KO, isFaced | Stats::MakeFlag(Situation::OwnDownAndFinish));
    const bool isStory = battle.setting.spec.storyId != -1;
    if (isStory)
        Add(entries, 92, count, enemy.storyCharacterId());
    Add(entries, 165, count, enemy.character_attribute_id());
    Add(entries, 171, count, enemy.character_id());
    if (isStory)
        Add(entries, 175, count, enemy.property().character_group_id);
    AddUpElements(entries, 199, count, enemy.character_id());
    return entries;
}

}

std::vector<Zephyk::Api::MissionProgressBulk> MissionBattleCount::GetCount(const FoughtBattle& battle) {
    if (!battle.player || !battle.opponent)
        return {};
    Entries all;
    for (Entries entries : {NomalCount(battle), PlayerCount(battle), EnemyCount(battle)}) {
        std::ranges::stable_sort(entries, {}, &Zephyk::Api::MissionProgressBulk::missionConditionId);
        all.insert(all.end(), entries.begin(), entries.end());
    }
    return all;
}
