#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/RankBonuses.hpp"
#include "requests/TimeOutItems.hpp"
#include "rules/equipment/EquipFunction.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

// Small ways that many screens share.

namespace {

using Calls = Zephyk::Api::ApiCalls;

template <const auto& CALL>
ICommand Ask() {
    return CALL();
}

/// All are in the queue from the start, so that each goes out as soon as the one before is answered.
template <std::size_t SIZE>
Routine AskAll(std::array<ICommand (*)(), SIZE> questions, Callback connectDone) {
    std::array<ICommand, SIZE> answers;
    std::ranges::transform(questions, answers.begin(), [](const auto ask) { return ask(); });
    for (const ICommand& answer : answers) {
        co_yield answer;
        connectDone();
    }
}

}

Routine SceneRoot::DownloadUserData(Callback connectDone) {
    constexpr std::array CHARACTERS{&Ask<Calls::GetUserShard>, &Ask<Calls::GetUserCharacter>, &Ask<Calls::GetParty>};
    constexpr std::array POSSESSIONS{&Ask<Calls::GetUserCharacterSkill>, // once the last page of characters is there
                                     +[] { return Calls::GetUserItemAndPoint(); },
                                     &Ask<Calls::GetUserEquipment>,
                                     &Ask<Calls::GetUserGashaTicket>,
                                     &Ask<Calls::GetUserGenericMaterial>,
                                     &Ask<Calls::GetUserEquipEnhanceStone>,
                                     &Ask<Calls::GetUserCharaexpMaterial>,
                                     &Ask<Calls::GetUserStaminaRecoverItem>,
                                     &Ask<Calls::GetUserGeneralItem>,
                                     &Ask<Calls::GetUserEventPoint>,
                                     &Ask<Calls::GetUserEventSpecialItem>};
    constexpr std::array LAST{&Ask<Calls::GetFriendList>, &Ask<Calls::GetUserAssistPhrase>, &Ask<Calls::GetUserHonor>};
    connectDone();
    const RoutineHandle bonuses = StartCoroutine(RankBonuses::Download());
    co_yield AskAll(CHARACTERS, connectDone);
    co_yield bonuses;
    connectDone();
    co_yield TimeOutItems::GetData();
    co_yield TimeOutItems::SetData();
    connectDone();
    co_yield AskAll(POSSESSIONS, connectDone);
    const bool isNewDevice = Saves().userData.ViewUniEquipeIdList().empty();
    if (isNewDevice && !EquipFunction::UserEquip().empty())
        co_yield EquipFunction::SaveViewIconList(); // what is new comes from now on
    co_yield Calls::GetStoryAll();
    connectDone();
    co_yield AskAll(LAST, connectDone);
    Player().party.Initialize();
}

void SceneRoot::OpenNoticeErrorDialog(std::int32_t id, Callback closeFinish) {
    OpenNoticeErrorDialog(id, Format("ERR_{0:D4}", {id}), std::move(closeFinish));
}

void SceneRoot::OpenNoticeErrorDialog(std::int32_t id, const std::string& messageId, Callback closeFinish) {
    OpenDialog<CommonDialog>(
        [number = std::to_string(id), messageId](CommonDialog& dialog) {
            dialog.Setting(messageId, number);
            dialog.SetupCenterButton();
        },
        std::move(closeFinish), CommonDialog::ERROR_TAG);
}

std::vector<std::int32_t> SceneRoot::NoticeDemoIds() {
    const std::vector<std::int32_t>& seen = Saves().eventNotice.ReadEventNoticeIds();
    const DateTime now = TimeFunction::NowDateTime();
    std::vector<std::int32_t> ids;
    for (const story_event& event : story_event::data())
        if (event.story_event_notice_demo_id > 0 && std::ranges::count(seen, event.story_event_notice_demo_id) == 0 &&
            TimeFunction::GetUnixDateDateTime(event.event_display_begin_date, true) <= now &&
            now < TimeFunction::GetUnixDateDateTime(event.event_display_end_date, true))
            ids.push_back(event.story_event_notice_demo_id);
    return ids;
}
