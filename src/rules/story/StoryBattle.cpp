#include "rules/story/StoryFunction.hpp"

#include "data/ItemParameter.hpp"
#include "data/MasterDataManager.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>

namespace {

using State = Mirror::Tutorial::State;
using ResumeBattleInfo = Saved::Story::ResumeBattleInfo;

TeamInfo EnemyTeam(const story_master& battle) {
    TeamInfo team{.randomSeed = NewRandomSeed() + 1};
    for (const auto& enemy : StoryFunction::GetEnemyDatas(battle.story_master_id, true))
        team.battleCharacters.push_back(CharacterMasterProxy::StrayOf(enemy->story_character_id));
    const auto party = ExpectRow<story_party>(battle.enemy_story_party_id, "想定外のstory_party_id:{0}");
    team.aiDataAssetName = party->story_party_ai_asset_name;
    team.aiDataMarrowfallMin = party->story_party_marrowfall_min;
    team.aiDataMarrowfallMax = party->story_party_marrowfall_max;
    team.aiDataTimeRateToThink = party->story_party_ai_param;
    return team;
}

SWinLossCondition WinLossCondition(const story_master& battle) {
    using Conditions = SWinLossCondition::Conditions;
    switch (Conditions(battle.story_clear1_id)) {
    case Conditions::AllKill:
        return {.conditions = Conditions::AllKill};
    case Conditions::Survival:
        return {.conditions = Conditions::Survival, .survivalTime = battle.story_clear1_param1};
    case Conditions::Sharpen: {
        const auto enemy =
            ExpectRow<story_character_master>(battle.story_clear1_param1, "想定外のstory_character_id:{0}");
        return {.conditions = Conditions::Sharpen,
                .sharpenEnemyId = enemy->base_character_id,
                .sharpenHealthRatePermyriad = battle.story_clear1_param2};
    }
    default:
        return {};
    }
}

BattleSetting SettingOf(const ResumeBattleInfo& record) {
    const auto battle = ExpectRow<story_master>(record.storyMasterId, "想定外のstory_master_id:{0}");
    BattleSetting setting = MakeStorySetting(
        *battle, StoryType(battle->story_type) == StoryType::Instruction
                     ? TeamInfo()
                     : PlayerTeam(record.partyId, {record.characterIds.begin(), record.characterIds.end()}));
    setting.isPlayStartStory = record.isPlayDemo;
    const auto type = StoryType(battle->story_type);
    const bool hasChoice = type == StoryType::Episode || type == StoryType::Event || type == StoryType::Instruction;
    if (hasChoice && !record.isPlayDemo) // the scenes within the battle aren't told, either
        setting.spec.introDemoId = setting.spec.outroDemoId = -1;
    setting.spec.eventSpecialItemId = record.eventSpecialId;
    if (Player().tutorialData.state <= State::FinishedSelectBattle) {
        setting.spec.mode = BattleSetting::Mode::Tutorial;
        setting.spec.modeParam = BattleSetting::NewUserTutorial_2;
        setting.spec.timeLimit = -1;         // he may read
        TeamInfo& enemy = setting.enemyTeam; // which lets a beginner win the mini-game, and doesn't keep him waiting
        enemy.aiDataAssetName = "Tutorial02";
        enemy.aiDataMarrowfallMin = enemy.aiDataMarrowfallMax = enemy.aiDataTimeRateToThink = 0;
    }
    return setting;
}

}

BattleSetting MakeStorySetting(const story_master& battle, TeamInfo player) {
    const std::int32_t id = battle.story_master_id;
    const bool isLesson = StoryType(battle.story_type) == StoryType::Instruction;
    BattleSetting setting;
    setting.rankEventStagesData = StoryRows::RankEventStageOf(id);
    setting.playerTeam = isLesson ? LessonTeam(id) : std::move(player);
    setting.enemyTeam = EnemyTeam(battle);
    setting.stage.id = battle.battle_stage_id;
    setting.challengeData = story_challenge_master::GetData(battle.story_challenge_master_id);
    setting.onlineBattleType = BattleSetting::OnlineBattleType::Rating;
    setting.friendBattleType = BattleSetting::FriendBattleType::Client;
    setting.winLossCondition = WinLossCondition(battle);
    setting.spec = {
        .mode = isLesson ? BattleSetting::Mode::Tutorial : BattleSetting::Mode::Story,
        .modeParam = isLesson ? std::int32_t(BattleSetting::Instruction)
                              : RankEventFunction::GetModeParamStory(setting.rankEventStagesData.get()),
        .storyId = id,
        .introDemoId = battle.story_battle_start_demo_id,
        .outroDemoId = battle.story_battle_end_demo_id,
        .lastTurn = battle.battle_limit_turn,
        .timeLimit = battle.battle_time_limit,
        .supplyCosmo = MasterDataManager::SettingNumber("story_supply_cosmo"),
        .hasIntroAction = MasterDataManager::SettingNumber("story_has_intro_action") > 0,
        .hasIntroBoss = std::ranges::any_of(setting.enemyTeam.battleCharacters,
                                            [](const auto& enemy) { return enemy.miasma_type() > 0; }),
    };
    return setting;
}

std::int32_t NewRandomSeed() {
    return std::int32_t(TimeFunction::NowUnixTime() & 0x7ffffffe); // so that one more still fits
}

TeamInfo PlayerTeam(std::int32_t partyId, const std::vector<std::int32_t>& fighterIds) {
    auto& party = Player().party.partyInfo.at(std::size_t(partyId));
    party.Initialize(); // its members may have grown; challenges ask for its power, too
    TeamInfo team{.name = party.Name(), .randomSeed = NewRandomSeed(), .partyPower = party.power};
    const auto add = [&](std::vector<CharacterMasterProxy>& members, std::int32_t id) {
        if (auto member = id < 0 ? std::nullopt : StoryFunction::GetCharacterMasterProxy(partyId, id))
            members.push_back(std::move(*member));
    };
    for (const std::int32_t id : fighterIds)
        add(team.battleCharacters, id);
    for (const auto& slot : party.characters)
        if (std::ranges::find(fighterIds, slot.characterId) == fighterIds.end())
            add(team.backupCharacters, slot.characterId);
    team.SetBattleMemberEquip(partyId);
    return team;
}

TeamInfo LessonTeam(std::int32_t storyMasterId) {
    TeamInfo team{.name = Localized("PTY_1512", {1}), .randomSeed = NewRandomSeed()};
    const auto party = StoryFunction::GetLessonParty(storyMasterId);
    for (std::size_t i = 0; i < party.size(); i++)
        if (party[i]) {
            auto& members = i < 3 ? team.battleCharacters : team.backupCharacters;
            members.push_back(CharacterMasterProxy::OfStory(party[i]->story_character_id));
            team.partyPower += members.back().unit_parameter().total_power;
        }
    return team;
}

bool StoryFunction::ShouldResumeBattle() {
    return Saves().storyData.GetResumeBattleInfo().exists;
}

std::optional<BattleSetting> StoryFunction::GetBattleSetting() {
    LocalSaveData& save = Saves();
    const ResumeBattleInfo record = save.storyData.GetResumeBattleInfo();
    if (!record.exists)
        return std::nullopt;
    try {
        return SettingOf(record);
    } catch (const std::exception& error) {
        Log("story", "battle " + std::to_string(record.storyMasterId) + " can't be resumed: " + error.what());
        save.storyData.ClearResumeBattleInfo();
        save.storyData.Save();
        return std::nullopt;
    }
}

std::optional<CharacterMasterProxy> StoryFunction::GetCharacterMasterProxy(std::int32_t partyId,
                                                                           std::int32_t characterId) {
    const auto unit = Player().unit.GetUnit(characterId);
    return unit ? std::optional(CharacterMasterProxy(*unit, partyId)) : std::nullopt;
}

std::shared_ptr<const item_event_special> StoryFunction::GetStoryBoostItem(std::int32_t storyMasterId) {
    if (GetStoryTopId(storyMasterId) < StoryTopId::RankEvent)
        return nullptr;
    const auto stage = StoryRows::RankEventStageOf(storyMasterId);
    auto item = stage ? FindRow(&item_event_special::event_group_id, stage->ranking_event_group_id) : nullptr;
    return item && item->release_flag != 0 && item->item_disable_flag != 1 ? item : nullptr;
}

std::int32_t StoryFunction::GetStoryBoostItemNum(std::int32_t storyMasterId) {
    const auto item = GetStoryBoostItem(storyMasterId);
    return item ? std::int32_t(ItemParameter::GetItemNum(master::ItemCategory::EVENT_SPECIAL_ITEM, item->item_id)) : 0;
}

std::array<std::int32_t, 5> StoryFunction::GetStoryBoostItemAbilityIds(std::int32_t storyMasterId) {
    if (const auto item = GetStoryBoostItem(storyMasterId))
        return {item->ability_id01, item->ability_id02, item->ability_id03, item->ability_id04, item->ability_id05};
    return {-1, -1, -1, -1, -1};
}
