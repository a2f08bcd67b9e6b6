#include "scenes/events/RankEventTop.hpp"

#include "data/Nonce.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/EventGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "rules/characters/NvCharacterTempData.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/events/RankEventBoostCharacterList.hpp"
#include "scenes/events/RankEventPointRewardList.hpp"
#include "scenes/events/RankEventRankRewardDialog.hpp"
#include "scenes/events/RankEventRanking.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/platform/GeneralFunction.hpp"
#include "shell/util/Utility.hpp"
#include "shell/web/WebViewPopup.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

RankEventStatus Status() {
    return RankEventStatus(Player().rankEventData.status);
}

/// The items of the event that the player enters are collected for it from now on.
Routine CollectProc() {
    const bool isOn = Status() == RankEventStatus::PreOpen || Status() == RankEventStatus::Open;
    if (!isOn || Player().collectData.itemCollectRankEventId == Player().rankEventData.groupId)
        co_return;
    Answer registered;
    RankEventFunction::RegistrationCollectDialog(Player().rankEventData.groupId, false, registered.Hand());
    co_yield registered;
}

/// When the event is over, the player is led away, and this never ends.
Routine StandingProc() {
    Answer received;
    RankEventFunction::GetRankingEventInfo(received.Hand());
    co_yield received;
    while (!received.HasCome())
        co_yield NextFrame;
}

}

Routine RankEventTop::Load() {
    co_yield CollectProc();
    co_yield StandingProc();
    co_yield MissionManager::Instance()->UpdateMissionData();

    SetTopUI();
    SetOrganizationTopCharacter();
    if (Player().rankEventData.totalRankRewardReceivableFlg != 0) {
        co_yield OpenGetRankRewardDialog(false);
        co_yield StandingProc(); // it told the place in the last event
        ShowPlace();
    }
    if (Player().rankEventData.dailyRankRewardReceivableFlg != 0)
        co_yield OpenGetRankRewardDialog(true);
    co_yield ClientRequest::GetNotificationStatus(); // once all of that is paid
    rewardButtonBadge->SetActive(RankEventFunction::ExistReceivableReward());
}

/// For the place that the player had in the whole event, or on its last day. On a new day the title comes first: the
/// server gives the reward only once, and the dialog that tells of it wouldn't open.
Routine RankEventTop::OpenGetRankRewardDialog(bool isDaily) {
    constexpr std::uint8_t DAILY_SCORE = 2;
    const auto refuse = [](const auto& refusal) {
        return TellPlayerIf(RankEventFunction::IsOtherError(refusal.resultStatus));
    };
    co_yield CheckDayProc();
    std::int32_t place = Player().rankEventData.totalRank, percent = Player().rankEventData.totalPercent;
    if (isDaily) {
        AnswerOf<GetRankingEventRankingInfoResponse> yesterday;
        co_yield ClientRequest::GetRankingEventRankingInfo({.rankingType = DAILY_SCORE, .prevDay = 1}, yesterday.Hand(),
                                                           Free(refuse));
        if (!yesterday)
            co_return;
        place = yesterday->myOrderNumber;
        percent = yesterday->myOrderPercent;
    }
    AnswerOf<GetRankingEventRankingRewardResponse> reward;
    co_yield ClientRequest::GetRankingEventRankingReward({.isDaily = isDaily, .nonce = NewNonce()}, reward.Hand(),
                                                         Free(refuse));
    if (reward)
        co_yield Question::In<RankEventRankRewardDialog>(
            [rewards = reward->gainedRewardItemList, place, percent, isDaily](RankEventRankRewardDialog& dialog) {
                dialog.Setup(rewards, place, percent, isDaily);
            });
}

void RankEventTop::DoneStart() {
    SceneBase::DoneStart();
    WayBack::Instance()->BeginHere(); // also when he comes from the story
}

void RankEventTop::SetTopUI() {
    const Mirror::RankEvent& standing = Player().rankEventData;
    const std::string name = RankEventFunction::GetRankEventName();
    rankEventTitleText->SetText(name.empty() ? Localized("RKE_0000") : name);
    enemyIcon->Setting(RankEventFunction::GetMainEnemy(standing.groupId), false);
    const auto event = RankEventFunction::GetRankEvent();
    rankEventPeriodText->SetText(event ? event->GetPlayPeriodString() : "");
    remainText->SetText("");
    if (event && Status() == RankEventStatus::Open)
        StartCoroutine(CountDownProc(StoryFunction::GetDate(event->event_play_end_date)));
    rankEventPointText->SetText(Localized("RKE_0202", {Utility::NumberText(standing.totalScore)}));
    ShowPlace();

    const bool isOver = Status() >= RankEventStatus::Aggregate;
    const auto enable = [](ButtonExpansion& button, bool isEnabled) {
        isEnabled ? button.Active() : button.Disable(true);
    };
    enable(*battleButton, Status() == RankEventStatus::Open);
    enable(*rankingButton, Status() >= RankEventStatus::Open);
    enable(*rewardButton, Status() >= RankEventStatus::Open);
    enable(*specialCharactersButton, !isOver);
    seasonEndTextObj->SetActive(isOver);
    SetSpecialCharacters();
}

void RankEventTop::ShowPlace() {
    const Mirror::RankEvent& standing = Player().rankEventData;
    rankEventRankText->SetText(standing.totalScore > 0
                                   ? RankEventFunction::GetPlaceText(standing.totalRank, standing.totalPercent)
                                   : Localized("PRM_1000"));
}

void RankEventTop::SetSpecialCharacters() {
    std::vector<event_special_character::Row> special;
    if (Status() < RankEventStatus::Aggregate)
        special = event_special_character::GetEventSpecialCharacterDataList(Player().rankEventData.groupId, 0);
    std::ranges::sort(special, {}, [](const auto& row) { return row->id; });
    for (std::size_t i = 0; i < specialCharaIcons.size(); i++) {
        specialCharaIcons[i]->GetGameObject().SetActive(i < special.size());
        if (i < special.size())
            specialCharaIcons[i]->Setting(special[i]->special_character_id, false);
    }
}

void RankEventTop::SetOrganizationTopCharacter() {
    topCharaIcon->Setting(NvCharacterTempData::Leader(), true);
}

/// At its end the next event begins.
Routine RankEventTop::CountDownProc(DateTime end) {
    constexpr Seconds SECOND{1};
    const auto left = [end] { return end - TimeFunction::NowDateTime(); };
    if (left() <= TimeSpan{})
        co_return;
    for (; left() > TimeSpan{}; co_yield SECOND)
        remainText->SetText(GeneralFunction::MakeTimeSpanText(left(), GeneralFunction::TimeSpanTextOption::Limit));
    remainText->SetText("");
    while (!IsSceneEnable())
        co_yield NextFrame;
    Act(RenewProc());
}

Routine RankEventTop::RenewProc() {
    const InputHold hold;
    co_yield CheckDayProc();
    co_yield Load();
}

Routine RankEventTop::CheckDayProc() {
    co_yield ClientRequest::GetNotificationStatus(); // tells the server's time
    co_yield LoginCheckProc();
}

void RankEventTop::OnPressedBattleButton() {
    if (const auto event = RankEventFunction::GetRankEvent(); event && !SceneRoot::Instance()->IsOpenSceneNow())
        StoryList::Open(StoryType::RankEvent, event->ranking_event_part_id, StoryList::From::Top);
}

void RankEventTop::OnPressedRankingButton() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        TapTo(RankEventRanking::TAG);
}

void RankEventTop::OnPressedMissionAndRewardButton() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        TapTo(RankEventPointRewardList::TAG);
}

void RankEventTop::OnPressedSpecialCharacterButton() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        TapTo(RankEventBoostCharacterList::TAG);
}

void RankEventTop::OnPressedOrganizationCharacterButton() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        TapTo(CharacterSelect::TAG);
}

void RankEventTop::OnPressedCautionrButton() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        WebViewPopup::OpenRankEventCaution();
}
