#include "scenes/online/OnlineBattleTop.hpp"

#include "data/ItemGains.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Restart.hpp"
#include "protocol/messages/online/RankingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/equipment/EquipmentRoom.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/online/OnlineBattleHistory.hpp"
#include "scenes/online/OnlineBattleSeasonInfo.hpp"
#include "scenes/online/OnlineRankingTop.hpp"
#include "scenes/online/OnlineSeasonRewards.hpp"
#include "scenes/online/PromotionNews.hpp"
#include "scenes/online/UntoldBattles.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/util/Utility.hpp"
#include "shell/web/WebViewPopup.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

/// When the next season begins. The tables may not know it yet.
std::optional<DateTime> NextSeason() {
    std::optional<DateTime> next;
    for (const rating_battle_season& season : rating_battle_season::data())
        if (const DateTime begin = StoryFunction::GetDate(season.begin_date); begin > StoryFunction::GetNow())
            next = std::min(begin, next.value_or(begin));
    return next;
}

}

Routine OnlineBattleTop::Load() {
    const RatingTopInfoResponse known = Player().onlineData.topInfo;
    AnswerOf<RatingTopInfoResponse> told;
    co_yield ClientRequest::RatingTopInfo(true, told.Hand());
    response = told ? *told : RatingTopInfoResponse{};
    KeepUntold(known);

    ShowSeason();
    ShowStanding();
    ShowCampaigns();
    party->Setting();
    Restart(*this, staminaDisplay, StaminaProc());
    Restart(*this, seasonEnd, SeasonEndProc());
}

/// The server doesn't tell of the last season's rewards any more once the player has asked for them elsewhere. Those
/// that no dialog has shown yet are kept.
void OnlineBattleTop::KeepUntold(const RatingTopInfoResponse& known) {
    const std::int32_t season = response.prevSeasonId;
    if (known.prevSeasonId != season)
        return;
    if (response.prevSeasonReward.empty() && !Saves().onlineData.IsShownRewardsDialog(season)) {
        response.prevSeasonReward = known.prevSeasonReward;
        response.prevRank = known.prevRank;
    }
    if (response.prevSeasonRankingReward.empty() && !Saves().onlineData.IsShownRankingRewardsDialog(season)) {
        response.prevSeasonRankingReward = known.prevSeasonRankingReward;
        response.prevSeasonRanking = known.prevSeasonRanking;
    }
    Player().onlineData.topInfo = response;
}

void OnlineBattleTop::Dispose() {
    CampaignFunction::HideCampaignNames(CampaignCategory::Online);
    SceneBase::Dispose();
}

void OnlineBattleTop::ShowSeason() {
    seasonTitleText->SetText(IsSeason() ? OnlineFunction::GetSeasonName(response.seasonId) : Localized("ONL_0014"));
    seasonDateText->SetText(IsSeason() ? OnlineFunction::GetSeasonTerm(response.beginDate, response.endDate) : "");
    standing->SetActive(IsSeason());
    betweenSeasons->SetActive(!IsSeason());
    IsSeason() ? rateButton->Active() : rateButton->Disable(true);
}

void OnlineBattleTop::ShowStanding() {
    rankIcon->Setup(response.rank);
    battleRankText->SetText(OnlineFunction::GetRankName(response.rank));
    rankingText->SetText(response.seasonRanking < 1
                             ? Localized("ONL_0110")
                             : Localized("ONL_0007", {Utility::NumberText(response.seasonRanking)}));
    ratingPointText->SetText(Localized("ONL_0008", {Utility::NumberText(response.rp)}));

    const std::int32_t missing = OnlineFunction::GetNextRp(response.rank, response.rp);
    const auto rank = rating_battle_rank::GetData(response.rank), next = rating_battle_rank::GetData(response.rank + 1);
    const std::int32_t way = next ? next->rank_up_point - (rank ? rank->rank_up_point : 0) : 0;
    nextRankGauge->SetGageValue(way > 0 ? std::clamp(1 - float(missing) / float(way), 0.0f, 1.0f) : 1);
    const bool isPromotion = response.promotionBattleStatus != 0; // then points don't count
    nextRatingPointText->SetText(
        missing < 0 || isPromotion
            ? ""
            : Localized("ONL_0009", {OnlineFunction::GetRankName(response.rank + 1), Utility::NumberText(missing)}));
    promotion->GetGameObject().SetActive(isPromotion);
    streak->SetActive(!isPromotion);
    promotion->Setup(response.rank, response.promotionBattleWltab);
    currentConsecutiveVictoriesText->SetText(Localized("ONL_0010", {response.winningStreakNum}));
    maxConsecutiveVictoriesText->SetText(Localized("ONL_0011", {response.bestWinningStreakNum}));
}

void OnlineBattleTop::ShowCampaigns() {
    const std::vector<CampaignInfo> infos =
        IsSeason() ? CampaignFunction::GetCampaignInfosOnline(CampaignGameMode::Rate) : std::vector<CampaignInfo>{};
    campaign->SetActive(!infos.empty());
    CampaignFunction::ShowCampaignNames(*this, CampaignCategory::Online, campaignNameText, campaignTimeText, infos);
}

/// Until it is full.
Routine OnlineBattleTop::StaminaProc() {
    constexpr Seconds SECOND{1};
    while (true) {
        const std::int32_t current = Player().onlineData.GetCurrentStamina(),
                           most = Player().onlineData.staminaInfo.max;
        staminaValueText->SetText(std::to_string(current) + "/" + std::to_string(most));
        staminaTimeText->GetGameObject().SetActive(current < most);
        if (current >= most)
            co_return;
        const TimeSpan left = Player().onlineData.GetNextStaminaSpan();
        staminaTimeText->SetText(
            Localized("CMN_0607", {Format("{0:00}:{1:00}", {left.Minutes(), left.ticks / TimeSpan::SECOND % 60})}));
        co_yield SECOND;
    }
}

/// A season that ends or begins while the player looks is shown at once.
Routine OnlineBattleTop::SeasonEndProc() {
    remainText->SetText("");
    const std::optional<DateTime> change = IsSeason() ? TimeFunction::FromUnixTime(response.endDate) : NextSeason();
    if (!change || *change <= TimeFunction::NowDateTime())
        co_return;
    co_yield GeneralFunction::CoCountDown(remainText, *change, GeneralFunction::TimeSpanTextOption::Limit);
    while (true) { // RenewProc ends this loop. It begins when no dialog is open and the player does nothing else.
        if (MayClose())
            Act(RenewProc());
        co_yield NextFrame;
    }
}

Routine OnlineBattleTop::RenewProc() {
    {
        const InputHold hold;
        co_yield LoginCheckProc();
        co_yield Load();
    }
    co_yield ArriveProc();
}

/// Tells what has happened since the player was last here, one thing after the other. If the server doesn't know of the
/// last rated battle yet, it hears of it first, since that changes all the rest.
Routine OnlineBattleTop::ArriveProc() {
    constexpr auto WON = std::uint8_t(BattleResultForZephykApi::Win);
    const InputHold hold; // the dialogs lie over it
    if (UntoldBattles::HasRated()) {
        co_yield UntoldBattles::TellRated();
        co_yield Load();
    }
    const bool hasWon = !Saves().onlineData.Results().empty() && Saves().onlineData.Results().back() == WON;
    if (from == From::Result && hasWon && !Saves().onlineData.HasSeenVictory()) {
        Saves().onlineData.SeeVictory();
        co_yield Saves().onlineData.SaveProc();
    }
    std::optional<BackdropHold> backdrop;
    const bool isNewSeason = IsSeason() && !Saves().onlineData.IsShownStartDialog(response.seasonId);
    const bool isRewarded = !response.prevSeasonReward.empty() || !response.prevSeasonRankingReward.empty();
    if (isNewSeason || isRewarded)
        backdrop.emplace();
    co_yield TellReward(false);
    co_yield TellReward(true);
    if (isRewarded) {
        co_yield ClientRequest::GetPrevSeasonReward();   // from now on they count as told
        co_yield ClientRequest::GetNotificationStatus(); // of the presents
        co_yield ClientRequest::GetUserItemAndPoint();   // since they may have been told, and booked, before
    }
    if (isNewSeason)
        co_yield TellSeasonStart();
    co_yield TellStanding();
}

/// What the result of a battle has told isn't told again.
Routine OnlineBattleTop::TellStanding() {
    const PromotionNews::Standing now = PromotionNews::StandingOf(response), before = Saves().onlineData.Standing();
    if (now == before)
        co_return;
    Saves().onlineData.SetStanding(now);
    if (from != From::Result)
        co_yield PromotionNews::TellSince(before, response);
    co_yield Saves().onlineData.SaveProc();
}

/// For the rank that the player reached in the last season, or for his place.
Routine OnlineBattleTop::TellReward(bool isRanking) {
    using Mode = OnlineBattleSeasonRewardDialog::Mode;
    const std::vector<RewardResult> rewards =
        std::exchange(isRanking ? response.prevSeasonRankingReward : response.prevSeasonReward, {});
    if (rewards.empty())
        co_return;
    for (const RewardResult& reward : rewards)
        ItemInsResult().Update(reward.itemInsList);
    const std::int32_t season = response.prevSeasonId;
    co_yield Question::In<OnlineBattleSeasonRewardDialog>(
        [=,
         number = isRanking ? response.prevSeasonRanking : response.prevRank](OnlineBattleSeasonRewardDialog& dialog) {
            dialog.Setup(isRanking ? Mode::Ranking : Mode::Season, season, rewards, number);
        });
    isRanking ? Saves().onlineData.ShownRankingRewardsDialog(season) : Saves().onlineData.ShownRewardsDialog(season);
    co_yield Saves().onlineData.SaveProc();
}

Routine OnlineBattleTop::TellSeasonStart() {
    const std::int32_t season = response.seasonId;
    const std::string term =
        Localized("ONL_2605", {TimeFunction::GetString(response.beginDate), TimeFunction::GetString(response.endDate)});
    co_yield Question::Notice(Localized("ONL_0207") + "\n\n" + OnlineFunction::GetSeasonName(season) + "\n" + term);
    Saves().onlineData.ShownStartDialog(season);
    co_yield Saves().onlineData.SaveProc();
}

Routine OnlineBattleTop::RateBattleProc() {
    if (UntoldBattles::HasRated()) // the server couldn't take it when the player came
        co_yield ArriveProc();
    if (!IsSeason())
        co_return;
    if (UntoldBattles::HasRated()) { // the next battle takes the place of this one, of which nobody then hears
        const Question sure = Question::YesNo(Localized("ONL_0023"));
        co_yield sure;
        if (!sure.IsYes())
            co_return;
    }
    // The server would refuse only once an opponent is found. It may also have no such stamina at all.
    const Mirror::Online& online = Player().onlineData;
    const bool isTired = online.staminaInfo.max > 0 && online.GetCurrentStamina() < 1;
    if (EquipmentRoom::IsFull())
        co_yield EquipmentRoom::AskToMakeRoom();
    else if (isTired)
        co_yield Question::Warning(Localized("ONL_0020"));
    else if (OnlineFunction::IsPartyEmpty())
        co_yield Question::Warning(Localized("PTY_1300"));
    else
        co_yield GoTo<Select6_3>(
            [partyIndex = Player().party.activePartyIndex](Select6_3& select) { select.SetupOnline(partyIndex, {}); });
}

void OnlineBattleTop::OnClickSeasonDetail() {
    TapTo(OnlineBattleSeasonInfo::TAG);
}

void OnlineBattleTop::OnClickRanking() {
    TapTo<OnlineRankingTop>([](OnlineRankingTop& screen) { screen.Setup(OnlineRankingTop::Mode::Now); });
}

void OnlineBattleTop::OnClickHistory() {
    TapTo(::OnlineBattleHistory::TAG);
}

void OnlineBattleTop::OnClickFriendBattle() {
    TapTo(FriendBattleTop::TAG);
}

void OnlineBattleTop::OnClickExchange() {
    TapTo(ExchangeShopSelect::TAG);
}

void OnlineBattleTop::OnClickCaution() {
    WebViewPopup::OpenOnlineCaution();
}
