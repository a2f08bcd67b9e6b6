#pragma once

#include "data/records/LocalSaveBase.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"

#include <array>
#include <cstdint>
#include <vector>

// Progress that the server doesn't keep, and the battle that is being fought, so that a crash doesn't lose it. Whoever
// changes these records writes them at once.

namespace Saved {

enum class DifficultyType { Normal, Hard, VeryHard, God, Num };

/// The session of a battle as files hold it. An empty key means none.
struct BattleSession {
    struct Key {
        Secret<std::string> _str;
        FIELDS(_str)
    };
    Key _sessionKey;
    FIELDS(_sessionKey)

    BattleSession() = default;
    explicit BattleSession(const Zephyk::Api::SessionInfo& session);
    Zephyk::Api::SessionInfo Info() const;
};

class Story : public LocalRecord<Story> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Story";

    struct GeneralInfo {
        std::int32_t difficulty = 0, reviewFlag = 0;
        std::vector<std::int32_t> isFinishedIntroDemoStoryTopIds;
        FIELDS(difficulty, reviewFlag, isFinishedIntroDemoStoryTopIds)
    };
    struct MasterInfo {
        std::vector<std::int32_t> isNotNewIds, isHideAttensionIds;
        FIELDS(isNotNewIds, isHideAttensionIds)
    };
    struct ResumeBattleInfo {
        bool exists = false;
        std::int32_t storyMasterId = 0, partyId = 0;
        std::array<std::int32_t, 6> characterIds{};
        bool useSkipTicket = false, isPlayDemo = false;
        BattleSession sessionInfo;
        std::int32_t eventSpecialId = 0;
        // As the server was asked, for when its reply is lost: the same request again costs nothing.
        Zephyk::Api::PlayStoryBattleRequest request;
        Zephyk::Api::GetResultStoryBattleRequest result; // without a nonce: the battle isn't over
        Zephyk::Api::MissionPages missions;              // what happened in it
        bool isRefused = false;                          // the server couldn't take the result
        FIELDS(exists, storyMasterId, partyId, characterIds, useSkipTicket, isPlayDemo, sessionInfo, eventSpecialId,
               request, result, missions, isRefused)

        /// The server has replied: it is paid for.
        bool HasSession() const { return !sessionInfo._sessionKey._str.value.empty(); }
        bool IsFought() const { return result.nonce != 0; }
    };
    FIELDS(generalInfo, masterInfo, resumeBattleInfo)

    void SetDifficulty(DifficultyType difficulty) {
        Change(generalInfo.difficulty, static_cast<std::int32_t>(difficulty));
    }
    DifficultyType GetDifficulty() const { return static_cast<DifficultyType>(generalInfo.difficulty); }
    void SetReviewFlag(std::int32_t flag) { Change(generalInfo.reviewFlag, flag); }
    bool GetReviewFlag() const { return generalInfo.reviewFlag > 0; }

    void FinishIntroDemo(std::int32_t storyTopId);
    bool IsFinishedIntroDemo(std::int32_t storyTopId) const;
    void SetNotNew(std::int32_t storyMasterId);
    bool IsNew(std::int32_t storyMasterId) const;
    void SetHideAttension(std::int32_t storyMasterId);
    bool IsShowAttention(std::int32_t storyMasterId) const;

    /// The battle that has just started. Before the server has replied it has no session.
    void SetResumeBattleInfo(const Zephyk::Api::PlayStoryBattleRequest& request,
                             const Zephyk::Api::PlayStoryBattleResponse& response, bool isPlayDemo,
                             std::int32_t itemId);
    void SetResult(const Zephyk::Api::GetResultStoryBattleRequest& result, const Zephyk::Api::MissionPages& missions) {
        Change(resumeBattleInfo.result, result);
        Change(resumeBattleInfo.missions, missions);
    }
    void RefuseResult() { Change(resumeBattleInfo.isRefused, true); }
    void ClearResumeBattleInfo() { Change(resumeBattleInfo, {}); }
    const ResumeBattleInfo& GetResumeBattleInfo() const { return resumeBattleInfo; }

private:
    GeneralInfo generalInfo;
    MasterInfo masterInfo;
    ResumeBattleInfo resumeBattleInfo;
};

/// Rated battles.
class Online : public LocalRecord<Online> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Online";
    static constexpr std::size_t RESULT_MAX = 10;

    struct SessionInfo {
        BattleSession session;
        Zephyk::Api::GetResultRatingBattleRequest result; // without its session; without a nonce: the battle goes on
        Zephyk::Api::MissionPages missions;               // what happened in it
        FIELDS(session, result, missions)
    };
    /// The seasons whose dialogs the player has seen.
    struct SeasonInfo {
        std::vector<std::int32_t> isShownRewardsDialogIds, isShownRankingRewardsDialogIds, isShownStartDialogIds;
        FIELDS(isShownRewardsDialogIds, isShownRankingRewardsDialogIds, isShownStartDialogIds)
    };
    struct ResultInfo {
        std::vector<std::uint8_t> results; // the oldest first
        FIELDS(results)
    };
    struct ReviewInfo {
        std::int32_t savedFirstWinFlag = 0;
        FIELDS(savedFirstWinFlag)
    };
    /// How the player stood when he last heard of it.
    struct StandingInfo {
        static constexpr std::int32_t NO_PROMOTION = -1;

        std::int32_t seasonId = 0, rank = 0, bestRank = 0;
        std::int32_t promotionGames = NO_PROMOTION; // fought so far
        FIELDS(seasonId, rank, bestRank, promotionGames)
        friend bool operator==(const StandingInfo&, const StandingInfo&) = default;
    };
    FIELDS(sessionInfo, seasonInfo, resultInfo, reviewInfo, standingInfo)

    /// Both are through loading: whoever leaves from now on has lost.
    void SetSession(const Zephyk::Api::SessionInfo& session) {
        Change(sessionInfo, {.session = BattleSession(session)});
    }
    Zephyk::Api::SessionInfo GetSession() const { return sessionInfo.session.Info(); }
    /// The server has yet to hear how it ended.
    bool ExistsSession() const { return !sessionInfo.session._sessionKey._str.value.empty(); }
    void ClearSession() { Change(sessionInfo, {}); }
    /// An earlier launch has told the server how it ended, and may only have missed the reply.
    bool MayBeBooked() const { return sessionInfo.result.nonce != 0 && !isResultNew; }
    /// As the server hears of it.
    Zephyk::Api::GetResultRatingBattleRequest Result() const;
    const Zephyk::Api::MissionPages& Missions() const { return sessionInfo.missions; }
    void SetResult(const Zephyk::Api::GetResultRatingBattleRequest& result, const Zephyk::Api::MissionPages& missions) {
        Change(sessionInfo.result, result);
        Change(sessionInfo.missions, missions);
        isResultNew = true;
    }

    void ShownRewardsDialog(std::int32_t seasonId);
    void ShownRankingRewardsDialog(std::int32_t seasonId);
    void ShownStartDialog(std::int32_t seasonId);
    bool IsShownRewardsDialog(std::int32_t seasonId) const;
    bool IsShownRankingRewardsDialog(std::int32_t seasonId) const;
    bool IsShownStartDialog(std::int32_t seasonId) const;

    void AddResult(std::uint8_t result);
    const std::vector<std::uint8_t>& Results() const { return resultInfo.results; }

    bool HasSeenVictory() const { return reviewInfo.savedFirstWinFlag > 0; }
    void SeeVictory() { Change(reviewInfo.savedFirstWinFlag, 1); }
    const StandingInfo& Standing() const { return standingInfo; }
    void SetStanding(const StandingInfo& standing) { Change(standingInfo, standing); }
    /// Others have fought since, of whom this device knows nothing.
    void ForgetStanding() {
        Change(standingInfo, {});
        Change(resultInfo, {});
    }

private:
    ReviewInfo reviewInfo;
    StandingInfo standingInfo;
    SessionInfo sessionInfo;
    SeasonInfo seasonInfo;
    ResultInfo resultInfo;
    bool isResultNew = false; // of this launch: no file holds it
};

class Friend : public LocalRecord<Friend> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Friend";
    FIELDS(session_key, result, missions)

    /// Empty when no friend battle is being fought.
    const std::string& SessionKey() const { return session_key.value; }
    void SetSessionKey(const std::string& key) {
        Change(session_key, key);
        SetResult({}, {});
    }
    Zephyk::Api::GetResultFriendBattleRequest Result() const;
    const Zephyk::Api::MissionPages& Missions() const { return missions; }
    void SetResult(const Zephyk::Api::GetResultFriendBattleRequest& told, const Zephyk::Api::MissionPages& happened) {
        Change(result, told);
        Change(missions, happened);
    }

private:
    Secret<std::string> session_key;
    Zephyk::Api::GetResultFriendBattleRequest result;
    Zephyk::Api::MissionPages missions;
};

class Gasha : public LocalRecord<Gasha> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Gasha";
    FIELDS()
};

}
