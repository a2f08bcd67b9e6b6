#include "rules/events/RankEventFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

using Zephyk::Api::StatusCode;

namespace {

constexpr const char *EVENT_KEY = "collect_rankevent_id", *DIALOG_KEY = "is_open_collect_dialog";

Routine LeaveEndedEvent(std::string textId) {
    co_yield Question::In([text = Localized(textId)](CommonDialog& dialog) {
        dialog.SetupNotice(text);
        dialog.SetCheckReturnTitle(false); // home does that
    });
    if (CurrentSceneTag() != Define::homeSceneTag)
        co_yield GoTo(Define::homeSceneTag);
}

}

std::string RankEventFunction::GetPlaceText(std::int32_t place, std::int32_t percent) {
    if (place > 0)
        return Localized("ONL_0007", {Utility::NumberText(place)});
    return percent >= 0 ? Localized("RKE_0102", {percent}) : Localized("PRM_1000");
}

bool RankEventFunction::ExistReceivableReward() {
    const auto& status = Player().notification.GetNotificationStatus();
    return ExistReceivableMissionReward() || status.rankingEventMission || status.rankingEventScoreReward ||
           status.rankingEventRankReward;
}

bool RankEventFunction::ExistReceivableMissionReward() {
    return std::ranges::any_of(MissionManager::Instance()->MissionInfoList(), [](const MissionInfoData& mission) {
        return mission.isComplete && IsRankEventMission(mission.type);
    });
}

void RankEventFunction::GetRankingEventInfo(Callback received) {
    using Reply = Zephyk::Api::GetRankingEventInfoResponse;
    ClientRequest::GetRankEventInfo(Free([received](const Reply&) { received(); }), Free([](const Reply& refusal) {
                                        return TellPlayerIf(IsOtherError(refusal.resultStatus));
                                    }));
}

bool RankEventFunction::IsOtherError(std::int16_t status, const std::string& textId) {
    switch (status) {
    case StatusCode::ERROR_MAINTENANCE_RANKINGEVENT:
        SceneRoot::Instance()->OpenSceneMaintenanceError(status);
        return false;
    case StatusCode::ERROR_NO_CURRENT_RANKING_EVENT:
    case StatusCode::ERROR_RANKING_EVENT_OUT_OF_TERM:
    case StatusCode::ERROR_RANKING_EVENT_OUT_OF_REWARD_TERM:
        SceneRoot::Instance()->StartCoroutine(LeaveEndedEvent(textId));
        return false;
    default:
        return true;
    }
}

Routine RankEventFunction::LoadCollectData() {
    Answer received;
    const Callback done = received.Hand();
    OnlineFunction::GetValuesServer({EVENT_KEY, DIALOG_KEY}, Free([done](const auto& values) {
                                        const auto event = TryParseNumber<std::int32_t>(values.at(EVENT_KEY));
                                        const std::string isOpen = ToLower(values.at(DIALOG_KEY));
                                        if (event && (isOpen == "true" || isOpen == "false"))
                                            Player().collectData = {*event, isOpen == "true"};
                                        else
                                            RegistrationCollectDialog(-1, false, {}, true);
                                        done();
                                    }));
    co_yield received;
}

void RankEventFunction::RegistrationCollectDialog(std::int32_t rankEventId, bool isOpen, Callback registered,
                                                  bool isForced) {
    const Mirror::RankEventItemCollect& known = Player().collectData;
    if (!isForced && known.itemCollectRankEventId == rankEventId && known.isOpenCollectDialog == isOpen)
        return registered();
    const Callback storeFlag = Free([=] {
        OnlineFunction::SetValueServer(DIALOG_KEY, isOpen ? "True" : "False", Free([=] {
                                           Player().collectData = {rankEventId, isOpen};
                                           registered();
                                       }));
    });
    OnlineFunction::SetValueServer(EVENT_KEY, std::to_string(rankEventId), storeFlag);
}

void RankEventFunction::ChangeSceneRankEventTop() {
    const std::int32_t demoId =
        demo::GetDemoProductionId(demo::RelatedIdType::RankingEventGroup, Player().rankEventData.groupId);
    constexpr const char* TOP = "RankEventTop";
    if (demoId == -1 || Saves().demo3d.IsFinishedRankEventDemo(demoId))
        return TapTo(TOP);
    const Callback enter = Free([=] {
        const Callback shown = Free([=] { Saves().demo3d.FinishRankEventDemo(demoId); });
        SceneRoot::Instance()->StartCoroutine(GoTo(TOP, {}, shown));
    });
    StoryFunction::PlayProduction(demoId, Free([enter] {
                                      const auto event = GetRankEvent();
                                      const auto top =
                                          event ? story_top::GetData(event->ranking_event_part_id) : nullptr;
                                      StoryFunction::OpenStoryDemo(top ? top->prologue_demo : -1, enter);
                                  }));
}
