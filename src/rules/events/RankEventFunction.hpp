#pragma once

#include "data/master/RankEventGroup.hpp"
#include "engine/core/Callback.hpp"
#include "engine/core/Routine.hpp"
#include "rules/events/RankEventPointInfo.hpp"

struct FoughtBattle;
namespace Zephyk::Api {
struct RankingEventBattleRequest;
struct RankingEventInfo;
}

enum class RankEventStatus {
    Close = -1, // there is no event
    Unknown,
    PreOpen, // announced
    Open,
    Aggregate, // the rankings are being counted
    Reward
};

/// The rules of ranking events.
struct RankEventFunction {
    // What the last battle was worth. Every battle's end notes its result, which stays until the next one.
    static void SetupBattleResult(const FoughtBattle& battle);
    static void SetupBattleResultBySkip(std::int32_t modeParam, std::int32_t activePartyIndex);
    /// As the server was told before the program ended.
    static void SetupBattleResultAgain(const ranking_event_stages& stage,
                                       const Zephyk::Api::RankingEventBattleRequest& told, bool isWin,
                                       std::int32_t partyIndex);
    static RankEventPointInfo GetPointInfo(const ranking_event_stages* stage);
    /// The rate of special characters is in percent: 100 without any.
    static RankEventPointInfo GetPointInfoByScoreId(std::int32_t scoreGroupId, std::int32_t eventBuffRate);

    /// As a BattleSetting takes it; 0 without a stage.
    static std::int32_t GetModeParamStory(const ranking_event_stages* stage);
    static std::string GetModeName(const ranking_event_stages* stage);
    static std::string GetRankEventName(); // of the event that runs now
    static std::string GetRankEventName(std::int32_t rankEventGroupId);
    /// The event that runs now; nothing when the tables don't know it.
    static std::shared_ptr<const ranking_event> GetRankEvent();
    /// Who leads the event's hardest battle; -1 when it has none. The event is named after that character.
    static std::int32_t GetMainEnemy(std::int32_t rankEventGroupId);
    /// What is told at the end of an event whose hardest battle the player has won. -1 when he has heard all that.
    static std::int32_t GetEndingDemoId();
    /// In a ranking. Of those who are far back only the part of all players is known; a dash stands for neither.
    static std::string GetPlaceText(std::int32_t place, std::int32_t percent);

    /// In the event that is announced or open now, it is worth more.
    static bool IsSpecial(std::int32_t characterId);

    // The player's standing
    /// The points that open the event's hardest stage; 0 when it has none.
    static std::int32_t GetExPointMax();
    static void SetUserRankEventData(const Zephyk::Api::RankingEventInfo& info);
    static void UpdateTotalRank(std::int32_t totalRank, std::int64_t totalRankUpdatedAt);
    static void UpdateTotalPercent(std::int32_t totalPercent, std::int64_t totalRankUpdatedAt);
    /// Asks the server. When the event is over, the player is told and led home.
    static void GetRankingEventInfo(Callback received = {});
    /// The server refuses what belongs to the event. True when that is an error like any other; else the player is told
    /// why, with this text when the event is over, and led home.
    static bool IsOtherError(std::int16_t status, const std::string& textId = "RKE_0107");

    // Badges
    static bool ExistReceivableReward();
    static bool ExistReceivableMissionReward();

    // The event whose special items the player collects, which the server remembers for him
    static Routine LoadCollectData();
    /// Asks the server for nothing that it knows already, unless it is forced to.
    static void RegistrationCollectDialog(std::int32_t rankEventId, bool isOpen, Callback registered = {},
                                          bool isForced = false);

    /// To the event's screen, the first time through its opening.
    static void ChangeSceneRankEventTop();
};
