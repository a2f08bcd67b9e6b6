#pragma once

#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/TutorialFunction.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "scenes/online/PromotionSeries.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/CommonGage.hpp"

/// The way into rated battles: how the player stands in this season, with whom he fights, and all that belongs to it.
/// What the last season has earned him is shown on his way in.
class OnlineBattleTop : public SceneBase, public GuidedScreen, public ComesAgain {
public:
    static constexpr const char* TAG = "OnlineBattleTop";
    enum class From { Default, Result };

    Ref<TextExpansion> seasonTitleText, seasonDateText, remainText;
    Ref<GameObject> standing, betweenSeasons; // one of the two
    Ref<OnlineBattleRankIcon> rankIcon;
    Ref<TextExpansion> battleRankText, rankingText, ratingPointText, nextRatingPointText;
    Ref<CommonGage> nextRankGauge;
    Ref<GameObject> streak; // gives way to promotion games
    Ref<TextExpansion> currentConsecutiveVictoriesText, maxConsecutiveVictoriesText;
    Ref<PromotionSeries> promotion;
    Ref<GameObject> campaign;
    Ref<TextExpansion> campaignNameText, campaignTimeText;
    Ref<NvCharacterParty> party;
    Ref<TextExpansion> staminaValueText, staminaTimeText;
    Ref<ButtonExpansion> rateButton, seasonDetailButton, rankingButton, historyButton, friendBattleButton,
        exchangeButton, cautionButton;
    FIELDS_OF(SceneBase, seasonTitleText, seasonDateText, remainText, standing, betweenSeasons, rankIcon,
              battleRankText, rankingText, ratingPointText, nextRankGauge, nextRatingPointText, streak,
              currentConsecutiveVictoriesText, maxConsecutiveVictoriesText, promotion, seasonDetailButton,
              rankingButton, historyButton, friendBattleButton, exchangeButton, cautionButton, party, campaign,
              campaignNameText, campaignTimeText, rateButton, staminaValueText, staminaTimeText)
    OPERATIONS(OnClickRateBattle, OnClickSeasonDetail, OnClickRanking, OnClickHistory, OnClickFriendBattle,
               OnClickExchange, OnClickCaution)

    /// In the opener's onLoad.
    void Setup(From newFrom) { from = newFrom; }
    Routine Load() override;
    Callback Again() const override {
        return Free([] {});
    }
    void OnFinishTutorial() override { StartCoroutine(ArriveProc()); }
    void Dispose() override;

    void OnClickRateBattle() { Act(RateBattleProc()); }
    void OnClickSeasonDetail();
    void OnClickRanking();
    void OnClickHistory();
    void OnClickFriendBattle();
    void OnClickExchange();
    void OnClickCaution();

private:
    bool IsSeason() const { return response.seasonEnableFlag != 0; }
    void ShowSeason();
    void ShowStanding();
    void KeepUntold(const Zephyk::Api::RatingTopInfoResponse& known);
    void ShowCampaigns();
    Routine StaminaProc();
    Routine SeasonEndProc();
    Routine RenewProc();
    Routine ArriveProc();
    Routine TellReward(bool isRanking);
    Routine TellSeasonStart();
    Routine TellStanding();
    Routine RateBattleProc();

    From from = From::Default;
    Zephyk::Api::RatingTopInfoResponse response; // its rewards are told once
    RoutineHandle staminaDisplay, seasonEnd;
};
