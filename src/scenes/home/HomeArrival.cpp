#include "assets/LanguageMasterData.hpp"
#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TimeOutItems.hpp"
#include "scenes/events/RankEventFunction.hpp"
#include "scenes/home/Home.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/CommonPopupBannerDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/platform/TimeFunction.hpp"

#include <algorithm>

// What has happened since the player was last here.

void Home::DoneStart() {
    SceneBase::DoneStart();
    if (std::exchange(isArriving, false))
        StartCoroutine(HomeDoneProc());
}

Routine Home::HomeDoneProc() {
    const InputHold hold; // the dialogs lie over it
    co_yield RankEventFunction::LoadCollectData();
    co_yield ExpiredItemsProc();
    co_yield PersonalMessagesProc();
    if (UserDataRoot::Instance()->userData->login.IsNewDay())
        co_yield NewDayProc();
}

/// Items of an event that is over, and stamina items whose time has come, are taken back.
Routine Home::ExpiredItemsProc() {
    const UserData& player = *UserDataRoot::Instance()->userData;
    const Mirror::RankEventItemCollect collected = player.collectData;
    const std::int32_t event = player.rankEventData.groupId;
    std::string eventItems, staminaItems;
    if (collected.itemCollectRankEventId >= 0 && !collected.isOpenCollectDialog &&
        collected.itemCollectRankEventId != event)
        for (const item_event_special& item : item_event_special::data())
            if (item.event_group_id == collected.itemCollectRankEventId)
                eventItems +=
                    "\n・" + ItemParameter::GetItemName(master::ItemCategory::EVENT_SPECIAL_ITEM, item.item_id);

    const std::vector<std::int32_t> held = UserDataRoot::Instance()->localSaveData->timeOutItem.stamina_;
    std::vector<std::int32_t> expired;
    for (const item_stamina_recover& item : item_stamina_recover::data())
        if (std::ranges::count(held, item.item_id) > 0 &&
            TimeFunction::GetUnixDateDateTime(item.end_date, true) < TimeFunction::NowDateTime()) {
            expired.push_back(item.item_id);
            staminaItems += "\n・" + ItemParameter::GetItemName(master::ItemCategory::STAMINA_RECOVER, item.item_id);
        }
    if (eventItems.empty() && staminaItems.empty())
        co_return;

    co_yield Question::Notice(LanguageMasterData::GetLocalizeText("RKE_0700") + eventItems + staminaItems);
    if (!eventItems.empty())
        RankEventFunction::RegistrationCollectDialog(event, event == collected.itemCollectRankEventId);
    if (expired.empty())
        co_return;
    for (const std::int32_t id : expired)
        TimeOutItems::RemoveData(id);
    co_yield TimeOutItems::SetData();
    Answer saved;
    UserDataRoot::Instance()->localSaveData->Save(saved.Hand());
    co_yield saved;
}

/// Each request names the message that was read last.
Routine Home::PersonalMessagesProc() {
    constexpr std::int64_t NONE = -1;
    const auto message = std::make_shared<Zephyk::Api::GetPersonalMessageResponse>();
    message->messageId = NONE;
    do {
        co_yield ClientRequest::GetPersonalMessage(
            {.checkMessageId = message->messageId},
            Free([message](const Zephyk::Api::GetPersonalMessageResponse& reply) { *message = reply; }));
        if (message->messageId != NONE)
            co_yield Question::In<NoticeMessageDialog>(
                [message](NoticeMessageDialog& dialog) { dialog.Setting(*message); });
    } while (message->messageId != NONE);
}

Routine Home::NewDayProc() {
    const auto banner = common_setting::GetData("login_pop_up");
    if (banner && !banner->value.empty() && banner->value != "-1")
        co_yield Question::In<CommonPopupBannerDialog>(
            [name = banner->value](CommonPopupBannerDialog& dialog) { dialog.Setting(name); });
}
