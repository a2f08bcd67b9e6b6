#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/api/Characters.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "rules/story/StoryDefinitions.hpp"

#include <array>
#include <functional>
#include <optional>

class StoryResultCharacterItem;

using Zephyk::Api::BattleResultForZephykApi;

/// How a battle ended.
struct BattleOutcome {
    bool isOnline = false;                                     // against another player
    std::optional<BattleSetting::FriendBattleType> friendRole; // the player's, against a friend
    BattleResultForZephykApi result = BattleResultForZephykApi::Win;
    bool wasAway = false;                 // the player has chosen nothing, which ended it
    std::array<bool, 3> challenges{};     // achieved in this battle
    Zephyk::Api::MissionPages missions{}; // what it counts for them

    bool IsWon() const { return result == BattleResultForZephykApi::Win; }
};

/// What a battle brought, as the result screen shows it.
struct BattleSpoils {
    struct Reward {
        Zephyk::Api::Item item;
        bool isFirst = false, isBonus = false;
    };
    struct Challenge {
        StoryChallengeInfo info;
        bool wasClear = false, isClear = false;
    };
    /// A line of points. Those that are added make up the total.
    struct Score {
        std::string subject;
        std::int64_t points = 0;
        std::string format = "{0}";
        bool isAdded = false;
    };
    struct ExGauge {
        std::int32_t before = 0, now = 0, most = 0;
    };
    struct NewRank {
        std::int32_t rank = 0;
        bool isHigher = false;
        std::string name, next;
    };

    std::string battleName, difficultyName;
    std::string gain = "STR_0601";                                          // what characters have more of
    std::vector<std::function<void(StoryResultCharacterItem&)>> characters; // each sets up its row
    std::vector<Reward> rewards;
    std::string noReward = "STR_0693"; // what is said where there are none
    bool hasCoins = true;              // and points: then both are shown, also where there are none
    Zephyk::Api::ZenyGainInfo coins;
    Zephyk::Api::VzptGainInfo points;
    std::vector<Zephyk::Api::FriendshipPointStatus> friendships;

    // The second page: challenges, or scores, or none
    std::vector<Challenge> challenges;
    std::vector<Score> scores;
    std::int64_t total = 0;
    std::string totalFormat = "{0}";
    std::optional<ExGauge> exGauge;
    std::optional<NewRank> newRank;
    bool mayLeaveHere = false, mayRepeat = false; // in place of the way on
};

/// Knows what one kind of battle brought, and where it leads. The result screen is the same for all; friends go on
/// without it.
class ResultSource {
public:
    explicit ResultSource(const BattleOutcome& outcome) : outcome(outcome) {}
    virtual ~ResultSource() = default;
    /// Nothing when no battle waits for its result.
    static std::shared_ptr<ResultSource> Of(const BattleOutcome& outcome);

    /// Keeps on the device how the battle ended, until the server knows. What was noted first stays.
    virtual Routine Note() { co_return; }
    /// Tells the server how the battle ended, and learns what it brought.
    virtual Routine Load() = 0;
    /// What the player hears after all that the screen shows.
    virtual Routine TellNews() const { co_return; }
    /// Under which name the items are booked.
    virtual const char* RewardTag() const = 0;
    /// To where the player goes on, or to the same battle. The result screen may be gone before.
    virtual void Leave(bool isAgain) const = 0;

    const BattleOutcome& Outcome() const { return outcome; }
    const BattleSpoils& Spoils() const { return spoils; }

protected:
    BattleOutcome outcome;
    BattleSpoils spoils;

private:
    static std::shared_ptr<ResultSource> OfStory(BattleOutcome outcome);
    static std::shared_ptr<ResultSource> OfPlayers(const BattleOutcome& outcome);
};
