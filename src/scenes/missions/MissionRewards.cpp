#include "scenes/missions/MissionRewards.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/AnswerOf.hpp"
#include "rules/missions/MissionFunction.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/missions/MissionDetailDialog.hpp"
#include "scenes/missions/MissionListNode.hpp"
#include "scenes/missions/MissionSelect.hpp"
#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"
#include "scenes/presents/PresentBoxScene.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/QvLocalPush.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <set>

std::vector<MissionInfoData> MissionRewards::MissionsOf(MissionType type) {
    std::vector<MissionInfoData> found;
    for (const MissionInfoData& mission : MissionManager::Instance()->MissionInfoList())
        if (mission.type == type)
            found.push_back(mission);
    return found;
}

std::vector<std::int32_t> MissionRewards::Complete(const std::vector<MissionInfoData>& missions) {
    std::vector<std::int32_t> ids;
    for (const MissionInfoData& mission : missions)
        if (mission.isComplete)
            ids.push_back(mission.missionId);
    return ids;
}

std::string MissionRewards::NameOf(MissionType type) {
    constexpr std::array NAMES{"MISSION_SET_NAME_0001", "MIS_0002", "MIS_0009", "MIS_0001"};
    return Localized(NAMES.at(std::size_t(type)));
}

Routine MissionRewards::LoadMissions(MissionHolder::BannerType pictures) {
    co_yield MissionManager::Instance()->UpdateMissionData();
    for (const MissionType type : TYPES) { // also without missions: a reward may bring the first
        Answer loaded;
        AssetHolderRoot::Instance()->missionHolder->AddBannerData(int(type), pictures, loaded.Hand());
        co_yield loaded;
    }
}

void MissionRewards::Dispose() {
    AssetHolderRoot::Instance()->missionHolder->DisposeAll(true);
    SceneBase::Dispose();
}

void MissionRewards::ShowIn(IconScrollList& scrollList, MissionType type) {
    const CallbackOf<std::int32_t> receive = Bound(this, [this](std::int32_t missionId) { Receive({missionId}); });
    const CallbackOf<std::int32_t> explain =
        Bound(this, [this](std::int32_t missionId) { Act(ExplainProc(missionId)); });
    const auto show = [receive, explain](MissionListNode& row, const MissionInfoData& mission) {
        row.Show(mission, receive, explain);
    };
    scrollList.Show<MissionListNode>(shown, show, std::exchange(shownType, type) != type);
}

/// What it asks and brings, and then perhaps the way there.
Routine MissionRewards::ExplainProc(std::int32_t missionId) {
    const auto mission = std::ranges::find(shown, missionId, &MissionInfoData::missionId);
    if (mission == shown.end())
        co_return;
    const Question look = Question::In<MissionDetailDialog>(
        [mission = *mission](MissionDetailDialog& dialog) { dialog.Setting(mission); });
    co_yield look;
    if (!look.IsYes())
        co_return;
    const auto row = MissionFunction::GetMissionData(missionId);
    co_yield UntilSettled();
    if (row->jump_type != MissionFunction::LINK_ACCOUNT)
        co_return MissionFunction::SceneJump(row->jump_type, row->jump_param);
    co_yield AccountCooperationDialog::RegistryOpen();
    co_yield ReloadProc();
}

/// Whatever the player has done on a screen over this one may have completed some, such as to read the news.
void MissionRewards::SceneActive(bool isActive, bool isAdditube) {
    SceneBase::SceneActive(isActive, isAdditube);
    isOutdated = isActive && isAdditube;
}

void MissionRewards::SceneUpdate() {
    SceneBase::SceneUpdate();
    if (isOutdated && IsSceneEnable())
        Act(ReloadProc());
}

Routine MissionRewards::ReloadProc() {
    isOutdated = false;
    const InputHold hold;
    co_yield Load();
}

void MissionRewards::Receive(std::vector<std::int32_t> missionIds) {
    missionIds.resize(std::min(missionIds.size(), Zephyk::Api::MOST_COLLECTED));
    if (!missionIds.empty())
        Act(ReceiveProc(std::move(missionIds)));
}

Routine MissionRewards::ReceiveProc(std::vector<std::int32_t> missionIds) {
    const InputHold hold;
    const Ref<MissionManager> manager = MissionManager::Instance();
    std::vector<MissionInfoData> rewarded;
    for (const MissionInfoData& mission : manager->MissionInfoList())
        if (std::ranges::count(missionIds, mission.missionId) > 0)
            rewarded.push_back(mission);
    const std::int32_t levelBefore = MissionManager::UserLevel();

    AnswerOf<MissionManager::Reward> reply;
    co_yield manager->MissionRewardRequest(missionIds, reply.Hand(), SceneTag() == MissionSelect::TAG);
    if (!reply || !*reply)
        co_return;                                // the player is on his way to the missions that are left
    manager->isMissionCompleteCheckDirty = false; // the server tells once what this completes, and no dialog may ask
    const bool hasPresents = std::ranges::any_of(rewarded, [](const MissionInfoData& mission) {
        return !mission.rewardItems.empty() && !IsRankEventMission(mission.type); // whose screen leads on by itself
    });
    Answer toPresents;
    co_yield ItemGetFlow::Show(
        {.itemResultTag = ItemParameter::TAG_MISSION_REWARD,
         .customDialogMessage =
             missionIds.size() > 1 ? Localized("MIS_0900", {Utility::NumberText(missionIds.size())}) : "",
         .subSe = int(SystemSound::sys_Reward_MissionGet),
         .isCheckReturnTitle = false,
         .toPresents = hasPresents ? toPresents.Hand() : Callback()});
    co_yield userInfoArea->Rise();
    co_yield ShowLevels(levelBefore, (*reply)->gainedSpRewardItemList);
    manager->isMissionCompleteCheckDirty = true;
    co_yield RewardsShown(std::move(rewarded));
    if (std::exchange(isLeft, false))
        co_return; // the next screen asks, and tells it by the banner
    if (toPresents.HasCome()) {
        co_yield GoTo(PresentBoxScene::TAG);
        co_return;
    }
    manager->isMissionCompleteCheckDirty = false;

    const std::vector<std::int32_t>& unlocked = (*reply)->unlockedMissionSetIdList;
    const auto setIds = std::make_shared<std::set<std::int32_t>>(unlocked.begin(), unlocked.end());
    co_yield manager->CompleteSetIdRequest(Free([setIds](const std::vector<std::int32_t>& completed) {
        for (const std::int32_t id : completed)
            Guard("missions", [&] { setIds->insert(MissionFunction::GetMissionData(id)->mission_set_id); });
    }));
    co_yield CommonLoadProc();
    if (MissionManager::UserLevel() > levelBefore) // which missions count, too
        co_yield manager->UpdateMissionData();
    else if (!setIds->empty())
        co_yield manager->MissionInfoRequest({setIds->begin(), setIds->end()});
    isOutdated = false;
    ShowMissions();
}

/// More stamina counts from the moment in which the player hears of it.
Routine MissionRewards::ShowLevels(std::int32_t levelBefore, std::vector<Zephyk::Api::RewardResult> rewards) {
    Mirror::Common& player = Player().common;
    if (const std::int32_t level = MissionManager::UserLevel(); level > levelBefore)
        co_yield Question::In<MissionSparkingLevelUpDialog>([=](MissionSparkingLevelUpDialog& dialog) {
            dialog.SetCheckReturnTitle(false);
            dialog.Setting(level, rewards);
        });
    player.StaminaUpdate();
    QvLocalPush::Instance()->RegisterFullStamina(); // which it may be now
    GeneralRoot::Instance()->UIHeader()->Active();
    co_yield ItemGetFlow::Show({.itemResultTag = ItemParameter::TAG_MISSION_SP_REWARD, .isListed = false});
}
