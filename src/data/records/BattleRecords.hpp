#pragma once

#include "data/records/LocalSaveBase.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"

#include <array>
#include <cstdint>
#include <vector>

// Progress that the server doesn't keep, and the battle that is being fought, so that a crash doesn't lose it. Whoever
// changes these records marks them and writes them at once.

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
        FIELDS(exists, storyMasterId, partyId, characterIds, useSkipTicket, isPlayDemo, sessionInfo, eventSpecialId,
               request, result)

        /// The server has replied: it is paid for.
        bool HasSession() const { return !sessionInfo._sessionKey._str.value.empty(); }
        bool IsFought() const { return result.nonce != 0; }
    };
    FIELDS(generalInfo, masterInfo, resumeBattleInfo)

    void SetDifficulty(DifficultyType difficulty) { generalInfo.difficulty = static_cast<std::int32_t>(difficulty); }
    DifficultyType GetDifficulty() const { return static_cast<DifficultyType>(generalInfo.difficulty); }
    void SetReviewFlag(std::int32_t flag) { generalInfo.reviewFlag = flag; }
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
    void SetResult(const Zephyk::Api::GetResultStoryBattleRequest& result) { resumeBattleInfo.result = result; }
    void ClearResumeBattleInfo() { resumeBattleInfo = {}; }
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
        Zephyk::Api::GetResultRatingBattleRequest result; // without its session; without a nonce: the battle isn't over
        FIELDS(session, result)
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

    void SetSession(const Zephyk::Api::SessionInfo& session) { sessionInfo = {BattleSession(session), {}}; }
    Zephyk::Api::SessionInfo GetSession() const { return sessionInfo.session.Info(); }
    bool ExistsSession() const { return !sessionInfo.session._sessionKey._str.value.empty(); }
    void ClearSession() { sessionInfo = {}; }
    /// As the server hears of it.
    Zephyk::Api::GetResultRatingBattleRequest Result() const;
    void SetResult(const Zephyk::Api::GetResultRatingBattleRequest& result) { sessionInfo.result = result; }

    void ShownRewardsDialog(std::int32_t seasonId);
    void ShownRankingRewardsDialog(std::int32_t seasonId);
    void ShownStartDialog(std::int32_t seasonId);
    bool IsShownRewardsDialog(std::int32_t seasonId) const;
    bool IsShownRankingRewardsDialog(std::int32_t seasonId) const;
    bool IsShownStartDialog(std::int32_t seasonId) const;

    void AddResult(std::uint8_t result);
    const std::vector<std::uint8_t>& Results() const { return resultInfo.results; }

    ReviewInfo reviewInfo;
    StandingInfo standingInfo;

private:
    SessionInfo sessionInfo;
    SeasonInfo seasonInfo;
    ResultInfo resultInfo;
};

class Friend : public LocalRecord<Friend> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Friend";
    FIELDS(session_key, result)

    /// Empty when no friend battle is being fought.
    const std::string& SessionKey() const { return session_key.value; }
    void SetSessionKey(const std::string& key) {
        Change(session_key, key);
        result = {};
    }
    Zephyk::Api::GetResultFriendBattleRequest Result() const;
    void SetResult(const Zephyk::Api::GetResultFriendBattleRequest& told) { result = told; }

private:
    Secret<std::string> session_key;
    Zephyk::Api::GetResultFriendBattleRequest result; // as that of a rated battle
};

class Gasha : public LocalRecord<Gasha> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Gasha";
    FIELDS()
};

}
