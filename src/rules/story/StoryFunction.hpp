#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "rules/story/StoryDefinitions.hpp"

#include <optional>

class CharacterMasterProxy;
struct BattleSetting;
struct FoughtBattle;
struct character_property_master;
struct item_event_special;

/// The rules of the story mode. They hold nothing: each call reads the design tables, the clock and the player's state
/// anew. Ids may name rows that don't exist; then the answer is neutral.
struct StoryFunction {
    using Episode = story_main; // with a battle for each difficulty
    using TrainBattle = story_train;
    using TrainCategory = story_train_group;
    using EventBattle = story_event_group;
    using EventCategory = story_event;
    template <class Row>
    using Rows = std::vector<std::shared_ptr<const Row>>;

    // --- What is shown, open and playable now

    static StoryType GetStoryType(std::int32_t storyTopId);
    static StoryType GetBattleType(std::int32_t storyMasterId);    // lessons share their top with others
    static std::int32_t GetStoryTopId(std::int32_t storyMasterId); // 0 for none
    static DifficultyType GetDifficultyType(std::int32_t storyMasterId);
    /// The battle of an episode at a difficulty; -1 for none.
    static std::int32_t GetStoryMasterId(const Episode& episode, DifficultyType difficulty);

    /// A date of the design tables, which hold Japan time, in UTC. What can't be read is the earliest instant: it opens
    /// what begins then, and closes what ends then.
    static DateTime GetDate(const std::string& text);
    static DateTime GetNow();
    /// Both ends belong to it.
    static bool IsInPeriod(const std::string& beginDate, const std::string& endDate);
    /// "1" to "7", of the game day.
    static std::string GetWeekNumber(DateTime time);
    static std::string GetNextWeekNumber(const std::string& weekNumber);
    /// A game day has begun since then, so what was counted then counts no more.
    static bool IsOvernight(DateTime time);

    static bool IsClear(std::int32_t storyMasterId);
    static bool IsWonToday(std::int32_t storyMasterId);
    static std::int32_t GetChallengeNum(std::int32_t storyMasterId); // 0 to 4
    static bool IsUnlock(std::int32_t storyMasterId);

    static bool IsDisplayableTop(const story_top& top);
    static bool IsDisplayableEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    /// It is out, however far the player has come.
    static bool IsOutEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static bool IsDisplayableTrainCategory(const TrainCategory& category);
    static bool IsDisplayableTrainBattle(const TrainBattle& battle) { return IsUnlock(battle.story_master_id); }
    static bool IsDisplayableEventCategory(const EventCategory& category);
    static bool IsDisplayableEventBattle(const EventBattle& battle);
    static bool IsDisplayable(std::int32_t storyMasterId);
    static bool ExistsDisplayableEvent();
    static Rows<story_top> GetDisplayableEpisodeOrEvent(); // events first

    static TrainCategoryInfoLocal GetTrainCategoryInfo(const TrainCategory& category);
    static bool IsOpenTrainCategory(const TrainCategoryInfoLocal& info);
    /// Whether something is left to play there today, were it open.
    static bool HasTrainPlaysToday(std::int32_t categoryId);
    static TrainBattleInfoLocal GetTrainBattleInfo(const TrainBattle& battle);
    /// Below 0: no limit.
    static std::int32_t GetEventBattleCanPlayTimes(const EventBattle& battle);
    static std::int32_t GetEpisodeBattleCanPlayTimes(std::int32_t storyMasterId);

    /// Nothing when the battle may be started, else why not; an empty text when there is nothing to explain. With
    /// `fromParty` today's plays are counted as well.
    static std::optional<std::string> GetNotPlayableMessage(std::int32_t storyMasterId, bool fromParty);
    static std::optional<std::string> GetNotPlayableMessageEpisodeBattle(const Episode& episode,
                                                                         DifficultyType difficulty);
    static std::optional<std::string> GetNotPlayableMessageTrainBattle(const TrainBattle& battle);
    static std::optional<std::string> GetNotPlayableMessageEventBattle(const EventBattle& battle);

    /// Something is told before, in or after it.
    static bool IsDemo(std::int32_t storyMasterId);
    static bool IsDemoEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static bool IsDemoTrainBattle(const TrainBattle& battle) { return IsDemo(battle.story_master_id); }
    static bool IsDemoEventBattle(const EventBattle& battle);

    // --- What a battle holds, and how it is called. Lists of episodes must not be empty.

    static std::int32_t GetStageId(std::int32_t storyMasterId);
    static std::int32_t GetStageIdEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static std::int32_t GetStageIdEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty);
    static std::int32_t GetStageIdTrainBattle(const TrainBattle& battle) { return GetStageId(battle.story_master_id); }
    static std::int32_t GetStageIdTrainCategory(const TrainCategory& category);
    static std::int32_t GetStageIdEventBattle(const EventBattle& battle);
    static std::int32_t GetStageIdEventCategory(const EventCategory& category);

    /// Cards of the enemies that there are, then -1.
    using EnemyIds = std::array<std::int32_t, 3>;
    static EnemyIds GetEnemyIds(std::int32_t storyMasterId, bool ascendingOrder);
    static EnemyIds GetEnemyIdsEpisodeBattle(const Episode& episode, DifficultyType difficulty, bool ascendingOrder);
    static EnemyIds GetEnemyIdsTrainBattle(const TrainBattle& battle, bool ascendingOrder);
    static EnemyIds GetEnemyIdsEventBattle(const EventBattle& battle, bool ascendingOrder);
    // The card that stands for an area or an event; -1 for none
    static std::int32_t GetEnemyIdEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty);
    static std::int32_t GetEnemyIdEventCategory(const EventCategory& category);
    // 120345 and "0012_0345" name the same card.
    static std::int32_t GetCardId(const std::string& cardId);
    static std::string GetCardId(std::int32_t cardId);
    /// Whom a ranking event is named after, by its hardest battle; nobody when there is none.
    static std::shared_ptr<const character_property_master> GetEXMainEnemy(std::int32_t storyMasterId);
    /// Of that character the group, which bears the name; -1 for none.
    static std::int32_t GetEXMainEnemyElementId(std::int32_t storyMasterId);
    static Rows<story_character_master> GetAllyDatas(std::int32_t storyMasterId, bool ascendingOrder);
    static Rows<story_character_master> GetEnemyDatas(std::int32_t storyMasterId, bool ascendingOrder);
    /// The party that a lesson brings for the player, with gaps; none for other battles.
    static Rows<story_character_master> GetLessonParty(std::int32_t storyMasterId);

    static std::int32_t GetCoin(const story_master* battle);
    static std::int32_t GetVzpt(const story_master* battle);
    /// Those of the first victory come first, as long as it is to be won, unless they are to be left out.
    static std::vector<StoryRewardInfo> GetRewardInfos(std::int32_t storyMasterId, bool removeFirstItem);
    static std::vector<StoryRewardInfo> GetRewardInfosEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static std::vector<StoryRewardInfo> GetRewardInfosTrainBattle(const TrainBattle& battle);
    static std::vector<StoryRewardInfo> GetRewardInfosEventBattle(const EventBattle& battle);

    static std::string GetDifficultyName(DifficultyType difficulty);
    /// "Kettle Top (Hard)"
    static std::string WithDifficulty(const std::string& name, DifficultyType difficulty);
    static std::string GetEpisodeAreaName(const Rows<Episode>& episodes) { return GetEpisodeAreaName(*episodes[0]); }
    static std::string GetEpisodeAreaName(const Episode& firstEpisode);
    static std::string GetEpisodeBattleName(const Episode& episode);
    static std::string GetTrainCategoryName(const TrainCategory& category);
    static std::string GetTrainBattleName(const TrainBattle& battle);
    static std::string GetEventCategoryName(const EventCategory& category);
    static std::string GetEventBattleName(const EventBattle& battle);
    static std::string GetInstructionBattleName(const story_master& battle);
    static std::string GetAreaOrCategoryName(std::int32_t storyMasterId);
    static std::string GetBattleName(std::int32_t storyMasterId);
    static std::string GetClearConditionName(std::int32_t storyMasterId);

    // Which party may enter. The battle must exist.
    static bool ExistsSortieCondition(std::int32_t storyMasterId);
    /// Characters may be absent. Some conditions only ask the selected ones, which are named by their places.
    static bool IsOkSortieCondition(std::int32_t storyMasterId,
                                    const std::vector<std::optional<CharacterMasterProxy>>& characters,
                                    const std::vector<std::int32_t>& selected);
    static std::string GetSortieConditionName(std::int32_t storyMasterId);

    // --- How far the player is, and what is marked

    static bool IsClearEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static bool IsClearEventBattle(const EventBattle& battle);
    static std::int32_t GetChallengeNumEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static std::int32_t GetChallengeNumEventBattle(const EventBattle& battle);

    using ChallengeFlags = std::array<bool, std::size_t(StoryChallenge::Num)>;
    static ChallengeFlags GetChallengeFlags(std::int32_t storyMasterId);
    static ChallengeFlags GetChallengeFlagsEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static ChallengeFlags GetChallengeFlagsTrainBattle(const TrainBattle& battle);
    static ChallengeFlags GetChallengeFlagsEventBattle(const EventBattle& battle);

    static StoryClearInfo GetClearInfoEpisodeBattle(const Episode& episode, DifficultyType difficulty);
    static StoryClearInfo GetClearInfoEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty);
    static StoryClearInfo GetClearInfoEventBattle(const EventBattle& battle);
    static StoryClearInfo GetClearInfoEventCategory(const EventCategory& category);
    static float GetClearRate(const StoryClearInfo& clearInfo); // in percent
    static bool IsAllClear(const StoryClearInfo& clearInfo);
    static std::string GetClearRateString(const StoryClearInfo& clearInfo, bool sizeUp);

    /// With the reward for all three at the end.
    static std::array<StoryChallengeInfo, 4> GetChallengeInfos(std::int32_t storyMasterId);
    static std::string GetChallengeName(std::int32_t challengeId, std::int32_t param1, std::int32_t param2);
    /// What the battle achieved that has just ended. It asks for the battle's record, which is cleared later.
    static std::array<bool, 3> GetChallengeResult(const FoughtBattle& battle);
    static bool GetChallengeResult(const FoughtBattle& battle, const Saved::Story::ResumeBattleInfo& record,
                                   std::int32_t condition, std::int32_t p1, std::int32_t p2);

    // Badges: something can be played there that the player hasn't looked at.
    static bool IsShowAttention(std::int32_t storyMasterId);
    static bool IsShowEpisodeBattleAttention(const Episode& episode, DifficultyType difficulty);
    static bool IsShowEpisodeAreaAttention(const Rows<Episode>& episodes, DifficultyType difficulty);
    static bool IsShowTrainBattleAttention(const TrainBattle& battle);
    static bool IsShowTrainCategoryAttention(const TrainCategory& category);
    static bool IsShowTrainAttention();
    static bool IsShowEventBattleAttention(const EventBattle& battle);
    static bool IsShowEventCategoryAttention(const EventCategory& category);
    static bool IsShowTutorialAttention();
    static bool IsShowTopAttention(const story_top& top);
    static bool IsShowHomeAttention();

    /// It can be played, and hasn't been announced.
    static bool IsNew(std::int32_t storyMasterId);
    static std::vector<std::int32_t> GetNewIds(const story_top& top);

    // --- Into the battle

    /// A battle was begun and not ended, as far as the device knows.
    static bool ShouldResumeBattle();
    /// Of the battle that has begun. Nothing when there is none, or when the tables no longer have it: then its record
    /// is gone, too.
    static std::optional<BattleSetting> GetBattleSetting();
    /// Nothing when the player doesn't own the character.
    static std::optional<CharacterMasterProxy> GetCharacterMasterProxy(std::int32_t partyId, std::int32_t characterId);

    // What strengthens a party in the battles of a ranking event
    static std::shared_ptr<const item_event_special> GetStoryBoostItem(std::int32_t storyMasterId);
    static std::int32_t GetStoryBoostItemNum(std::int32_t storyMasterId);
    static std::array<std::int32_t, 5> GetStoryBoostItemAbilityIds(std::int32_t storyMasterId); // -1 for none

    // --- Scenes that are told

    /// Loads one ahead. Whoever does this also disposes of it.
    static void CreateStoryDemo(std::int32_t storyDemoId, Callback callback = {});
    /// Tells it over the present screen, then calls back; at once when there is none of this number. A lesson can't be
    /// skipped. With `leadsOn` it stays dark afterwards, until the caller shows another screen.
    static void OpenStoryDemo(std::int32_t storyDemoId, Callback callback = {}, bool isIgnoreHideTitle = false,
                              bool isTutorial = false, bool leadsOn = false);
    static void DisposeStoryDemo();
    /// Leaves the present screen for a film of the table `demo`, then goes on from nowhere. None (-1) is left out.
    static void PlayProduction(std::int32_t demoId, Callback then);

    // --- Stamina. Nothing happens when it is full.

    /// Lets the player choose how to recover stamina, and goes on once it has been recovered. What goes on belongs to
    /// the screen that asks, and is silent when that is gone.
    static void RecoverStamina(Callback goNext);
    /// Goes on at once when the player has so much. Else he recovers what he lacks first, as often as it takes.
    static void WithStamina(std::int32_t cost, Callback goNext);
    /// Asks whether to go to the shop.
    static void GoShopDialog(Callback closed);

private:
    static Routine RecoverStaminaProp(Callback goNext);
};
