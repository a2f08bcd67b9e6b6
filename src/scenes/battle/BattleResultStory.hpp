#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/battle/ResultRows.hpp"
#include "scenes/battle/ResultSource.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/story/StoryExGauge.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextCountUp.hpp"
#include "shell/widgets/WordImage.hpp"

/// Tells the server how a battle ended, and the player what it brought: first what everybody gained, then
/// the challenges, or the points of a ranking event. Leads back to where the battle was chosen.
class BattleResultStory : public SceneBase {
public:
    static constexpr const char* TAG = "BattleResultStory";

    // Parts of the page, each with an animator that lets it in and out
    Ref<AnimationContller> header, expBlock, rewardBlock, coinBlock, challengeBlock, scoreBlock, nextBlock;
    Ref<TextExpansion> battleName, difficultyName;
    Ref<WordImage> resultName;
    Ref<Image> banner;
    std::vector<std::string> bannerSprites; // by the result: lose, win, draw
    Ref<TextExpansion> expTitle;
    Ref<StoryResultCharacterItem> characterItem;
    Ref<StoryResultRewardItem> rewardItem;
    Ref<TextExpansion> noReward;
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
              difficultyName, resultName, banner, bannerSprites, expTitle, characterItem, rewardItem, noReward,
              coinText, pointText, coinBonusText, pointBonusText, challengeItems, scoreItem, totalScore, exGauge,
              newRank, rankIcon, rankArrow, rankName, nextRank, nextButton, skipButton, returnButton, retryButton)
    OPERATIONS(OnClickNext, OnClickSkip, OnClickRankEventRetry)

    void Setup(const BattleOutcome& value) { outcome = value; }
    Routine Load() override;
    void DoneStart() override;

    void OnClickNext();
    /// The same battle again.
    void OnClickRankEventRetry();
    /// The gauges show their end at once.
    void OnClickSkip() { isSkip = true; }

private:
    void ShowGains();
    void ShowSecondPage();

    Routine ResultProc();
    static Routine Reveal(Ref<AnimationContller> block);
    static Routine Leave(std::vector<Ref<AnimationContller>> blocks);
    Routine CountProc();
    Routine ChallengeProc();
    Routine ScoreProc();
    Routine AddScoresProc();
    Routine ExGaugeProc(BattleSpoils::ExGauge points);
    Routine WaitForNext();
    Routine FriendshipProc();
    Routine RewardProc();

    BattleOutcome outcome;
    std::shared_ptr<ResultSource> source; // nothing when there is no battle to tell of
    Rows<StoryResultCharacterItem> characters;
    Rows<StoryResultRewardItem> rewards;
    Rows<ExpCounter> scores;
    bool isSkip = false, isNextPressed = false, isRetry = false;
};
