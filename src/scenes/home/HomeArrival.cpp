#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TimeOutItems.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/home/LoginBonusBoard.hpp"
#include "scenes/news/InformationList.hpp"
#include "scenes/online/UntoldBattles.hpp"
#include "shell/chrome/BackdropHold.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/WaitingSign.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

// What has happened since the player was last here.

namespace {

Routine ForgetStoryBattle() {
    Saved::Story& record = Saves().storyData;
    record.ClearResumeBattleInfo();
    co_yield record.SaveProc();
}

/// What a stage of a ranking event was worth, as it stood right after the battle.
void RecallRankEvent(const Saved::Story::ResumeBattleInfo& battle) {
    const auto stage = StoryRows::RankEventStageOf(battle.storyMasterId);
    if (stage && battle.useSkipTicket)
        RankEventFunction::SetupBattleResultBySkip(RankEventFunction::GetModeParamStory(stage.get()), battle.partyId);
    else if (stage)
        RankEventFunction::SetupBattleResultAgain(
            *stage, battle.result.rankingEventBattleRequest,
            BattleResultForZephykApi(battle.result.battleResultKbn) == BattleResultForZephykApi::Win, battle.partyId);
}

}

void Home::DoneStart() {
    SceneBase::DoneStart();
    if (std::exchange(isArriving, false))
        StartCoroutine(HomeDoneProc());
    else if (TutorialFunction::GetState() == TutorialFunction::State::FinishedAll) // else that leads the player
        StartCoroutine(StoryFunction::ShouldResumeBattle() ? ReturnProc() : EventEndingProc());
}

/// Something has led the player away from a battle that isn't over: the next one would take its place.
Routine Home::ReturnProc() {
    const InputHold hold;
    co_yield ResumeProc({}, false);
}

Routine Home::HomeDoneProc() {
    const InputHold hold; // the dialogs lie over it
    co_yield RankEventFunction::LoadCollectData();
    co_yield ExpiredItemsProc();
    Answer leaving;
    co_yield ResumeProc(leaving.Hand(), true);
    if (leaving.HasCome())
        co_return;
    co_yield UntoldBattles::TellFriendly();
    co_yield PersonalMessagesProc();
    co_yield EventEndingProc();
    if (Player().login.IsNewDay())
        co_yield NewDayProc();
    if (!IsSceneEnable()) // the news have led him on: the online menu tells the rest, or his next arrival
        co_return;
    co_yield UntoldBattles::TellRated(); // last: where rated battles are closed, he comes home anew
    ShowWaiting();
}

/// A battle of the story that was broken off goes on where it was: the server is asked for it again, it is fought anew,
/// or its result is told. What is fought and paid for only lacks that, and nobody asks before, unless it has failed.
Routine Home::ResumeProc(Callback leaving, bool hasJustCome) {
    const Saved::Story& record = Saves().storyData;
    const Saved::Story::ResumeBattleInfo battle = record.GetResumeBattleInfo();
    if (!battle.exists)
        co_return;
    const auto story = story_master::GetData(battle.storyMasterId);
    if (story && StoryType(story->story_type) == StoryType::Instruction && !battle.IsFought()) { // he can have another
        co_yield ForgetStoryBattle();
        co_return;
    }
    // The server may have given it up: then the record is gone afterwards. A refusal keeps nobody from home.
    const auto goOn = [](const Zephyk::Api::CheckBattleSessionResponse&) { return AfterRefusal::GoOn; };
    if (battle.HasSession() && !battle.IsFought())
        co_yield ClientRequest::CheckBattleSession({.sessionInfo = battle.sessionInfo.Info()}, {}, Free(goOn));
    const bool isOver = battle.IsFought() || battle.useSkipTicket;
    if (!record.GetResumeBattleInfo().exists || (!isOver && !StoryFunction::GetBattleSetting()))
        co_return;
    if (!isOver || !battle.HasSession() || !hasJustCome || battle.isRefused) {
        const bool mayWait = isOver && UserDataRoot::Instance()->runState.isStoryClosed;
        const Question resume = Question::YesNo(Localized(mayWait ? "HOM_0302" : isOver ? "HOM_0301" : "HOM_0300"));
        co_yield resume;
        if (!resume.IsYes()) {
            if (mayWait)
                co_return; // he is asked again
            co_yield ForgetStoryBattle();
            if (story && story->try_count_max_day > 0) // the server has counted this one
                co_yield ClientRequest::GetStoryModeStatusAll();
            co_return;
        }
    }
    if (!battle.HasSession()) // with the same nonce: what was paid is paid
        co_yield BeginStoryBattle(battle.request, battle.isPlayDemo, battle.eventSpecialId);
    if (!record.GetResumeBattleInfo().HasSession())
        co_return;
    if (!isOver) {
        leaving();
        co_yield BeforeBattleLoad::Begin(*StoryFunction::GetBattleSetting());
        co_return;
    }
    RecallRankEvent(battle);
    leaving();
    co_yield GoTo(BattleResultStory::TAG, {}, {}, SceneChangeProductionType::Fade);
}

/// Items of an event that is over, and stamina items whose time has come, are taken back.
Routine Home::ExpiredItemsProc() {
    const UserData& player = Player();
    const Mirror::RankEventItemCollect collected = player.collectData;
    const std::int32_t event = player.rankEventData.groupId;
    std::string eventItems, staminaItems;
    if (collected.itemCollectRankEventId >= 0 && !collected.isOpenCollectDialog &&
        collected.itemCollectRankEventId != event)
        for (const item_event_special& item : item_event_special::data())
            if (item.event_group_id == collected.itemCollectRankEventId)
                eventItems +=
                    "\n・" + ItemParameter::GetItemName(master::ItemCategory::EVENT_SPECIAL_ITEM, item.item_id);

    const std::vector<std::int32_t> held = Saves().timeOutItem.Stamina();
    std::vector<std::int32_t> expired;
    for (const item_stamina_recover& item : item_stamina_recover::data())
        if (std::ranges::count(held, item.item_id) > 0 && item.IsOver()) {
            expired.push_back(item.item_id);
            staminaItems += "\n・" + ItemParameter::GetItemName(master::ItemCategory::STAMINA_RECOVER, item.item_id);
        }
    if (eventItems.empty() && staminaItems.empty())
        co_return;

    co_yield Question::Notice(Localized("RKE_0700") + eventItems + staminaItems);
    if (!eventItems.empty())
        RankEventFunction::RegistrationCollectDialog(event, event == collected.itemCollectRankEventId);
    if (expired.empty())
        co_return;
    for (const std::int32_t id : expired)
        TimeOutItems::RemoveData(id);
    co_yield TimeOutItems::SetData();
    Answer saved;
    Saves().Save(saved.Hand());
    co_yield saved;
}

/// Each request names the message that was read last.
Routine Home::PersonalMessagesProc() {
    constexpr std::int64_t NONE = -1;
    std::int64_t last = NONE;
    do {
        AnswerOf<Zephyk::Api::GetPersonalMessageResponse> message;
        co_yield ClientRequest::GetPersonalMessage({.checkMessageId = last}, message.Hand());
        last = message ? message->messageId : NONE;
        if (last != NONE)
            co_yield Question::In<NoticeMessageDialog>(
                [message = *message](NoticeMessageDialog& dialog) { dialog.Setting(message); });
    } while (last != NONE);
}

/// What an event tells once while it is on, or the end of the ranking event, whose battles themselves tell nothing.
Routine Home::EventEndingProc() {
    const std::vector<std::int32_t> notices = SceneRoot::NoticeDemoIds();
    const std::int32_t id = notices.empty() ? RankEventFunction::GetEndingDemoId() : notices.front();
    if (id < 0)
        co_return;
    const InputHold hold;
    Answer told;
    StoryFunction::OpenStoryDemo(id, told.Hand());
    co_yield told;
    Saved::EventNotice& record = Saves().eventNotice;
    record.AddEventNotice(id);
    co_yield record.SaveProc();
}

/// Once, however often he arrives. Who has just been shown around wants to play.
Routine Home::NewDayProc() {
    Mirror::LoginData& login = Player().login;
    Zephyk::Api::CheckNewDayResponse day = login.GetCheckNewDayResponse();
    day.newDay = 0;
    login.UpdateNewDayResponse(day);
    if (LoginBonus::Of(day.firstLoginBonusItemList).today == 0)
        co_return;
    {
        const BackdropHold backdrop;
        const auto banner = common_setting::GetData("login_pop_up");
        if (banner && !banner->value.empty() && banner->value != "-1")
            co_yield Question::In<CommonPopupBannerDialog>(
                [name = banner->value](CommonPopupBannerDialog& dialog) { dialog.Setting(name); });
        const WaitingSign sign(this);
        co_yield InformationFunction::UpdateProc();
    }
    if (!Player().information.List().empty())
        co_yield Question::In<InformationList>([](InformationList& list) { list.SetWithoutMission(); });
}
