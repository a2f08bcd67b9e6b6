#pragma once

#include "data/master/RankEventGroup.hpp"
#include "data/records/BattleRecords.hpp"
#include "engine/core/Rows.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "rules/events/RankEventPointInfo.hpp"
#include "scenes/battle/ResultRows.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/story/StoryExGauge.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextCountUp.hpp"
#include "shell/widgets/WordImage.hpp"

using Zephyk::Api::BattleResultForZephykApi;

/// Tells the server how a battle ended, and the player what it brought: first what everybody gained, then
/// the challenges, or the points of a ranking event. Leads back to where the battle was chosen.
class BattleResultStory : public SceneBase {
public:
    static constexpr const char* TAG = "BattleResultStory";

    struct Input {
        bool isOnline = false; // against another player
        BattleResultForZephykApi result = BattleResultForZephykApi::Win;
        std::array<bool, 3> challenges{}; // achieved in this battle
        std::int32_t missionUploadPageCnt = 0;
    };

    // Parts of the page, each with an animator that lets it in and out
    Ref<AnimationContller> header, expBlock, rewardBlock, coinBlock, challengeBlock, scoreBlock, nextBlock;
    Ref<TextExpansion> battleName, difficultyName;
    Ref<WordImage> resultName;
    Ref<Image> banner;
    std::vector<std::string> bannerSprites; // by the result: lose, win, draw
    Ref<StoryResultCharacterItem> characterItem;
    Ref<StoryResultRewardItem> rewardItem;
    Ref<GameObject> noReward;
    Ref<TextCountUp> coinText, pointText;
    Ref<TextExpansion> coinBonusText, pointBonusText;
    std::vector<Ref<StoryResultChallengeItem>> challengeItems; // three, and the one for all of them
    Ref<ExpCounter> scoreItem;                                 // the rows are made from it
    Ref<TextCountUp> totalScore;
    Ref<StoryExGauge> exGauge;
    Ref<GameObject> newRank; // of rated battles, when it has changed
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<Image> rankArrow;
    Ref<TextExpansion> rankName, nextRank;
    Ref<ButtonExpansion> nextButton, skipButton;    // the second is the whole screen
    Ref<ButtonExpansion> returnButton, retryButton; // of a ranking event, in place of the first
    FIELDS_OF(SceneBase, header, expBlock, rewardBlock, coinBlock, challengeBlock, scoreBlock, nextBlock, battleName,
              difficultyName, resultName, banner, bannerSprites, characterItem, rewardItem, noReward, coinText,
              pointText, coinBonusText, pointBonusText, challengeItems, scoreItem, totalScore, exGauge, newRank,
              rankIcon, rankArrow, rankName, nextRank, nextButton, skipButton, returnButton, retryButton)
    OPERATIONS(OnClickNext, OnClickSkip, OnClickRankEventRetry)

    void Setup(const Input& value) { input = value; }
    Routine Load() override;
    void DoneStart() override;

    void OnClickNext();
    /// The same battle again.
    void OnClickRankEventRetry();
    /// The gauges show their end at once.
    void OnClickSkip() { isSkip = true; }

private:
    using Reply = Zephyk::Api::GetResultStoryBattleResponse;

    void TakeRankEvent();
    void ShowNames();
    void ShowGains();
    void ShowCharacters();
    void ShowRewards();
    void ShowChallenges();
    void ShowScores();

    Routine LoadRatedProc();
    void ShowRating();
    void ShowRank();

    Routine ResultProc();
    Routine RatingProc();
    static Routine Reveal(Ref<AnimationContller> block);
    static Routine Leave(std::vector<Ref<AnimationContller>> blocks);
    Routine CountProc();
    Routine ChallengeProc();
    Routine ScoreProc();
    Routine ExGaugeProc();
    Routine WaitForNext();
    Routine GiftProc();
    void GoNext();
    static Routine ExitProc(bool isWon, std::int32_t storyMasterId, bool isAgain);

    Input input;
    Saved::Story::ResumeBattleInfo battle; // that has been fought
    Reply reply;
    Zephyk::Api::GetResultRatingBattleResponse rating; // only of a battle against another player
    Rows<StoryResultCharacterItem> characters;
    Rows<StoryResultRewardItem> rewards;
    std::shared_ptr<const ranking_event_stages> rankEventStage; // only of a ranking event
    RankEventPointInfo points;
    Rows<ExpCounter> scores;
    std::array<bool, 4> newChallenges{};
    std::int32_t exPointBefore = 0;
    bool isSkip = false, isNextPressed = false, isRetry = false;
};
