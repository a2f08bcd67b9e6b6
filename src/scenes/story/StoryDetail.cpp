#include "scenes/story/StoryDetail.hpp"

#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/BeginStoryBattle.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/TeamSkillDetailPopup.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/equipment/EquipmentRoom.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

using master::ItemCategory;

namespace {

const Mirror::Party::PartyInfo* ActiveParty() {
    const Mirror::Party& party = Player().party;
    const auto index = std::size_t(party.activePartyIndex);
    return index < party.partyInfo.size() ? &party.partyInfo[index] : nullptr;
}

std::vector<std::optional<CharacterMasterProxy>> Members() {
    std::vector<std::optional<CharacterMasterProxy>> members;
    if (const auto* const party = ActiveParty())
        for (const auto& slot : party->characters)
            members.push_back(StoryFunction::GetCharacterMasterProxy(party->id, slot.characterId));
    return members;
}

/// Of all members, as they are now.
std::int32_t PartyPower() {
    std::int32_t power = 0;
    for (const auto& member : Members())
        power += member ? member->unit_parameter().total_power : 0;
    return power;
}

/// Their own scenes are told before they begin. Lessons are built like battles of the story.
bool HasPrologue(StoryType type) {
    return type == StoryType::Episode || type == StoryType::Instruction;
}

/// Something is told before, in or after it.
bool IsTold(StoryType type, std::int32_t storyMasterId) {
    using enum demo::RelatedIdType;
    if (type == StoryType::Event)
        return StoryFunction::IsDemo(storyMasterId) || demo::GetDemoProductionId(StoryMaster, storyMasterId) >= 0 ||
               demo::GetDemoProductionId(StoryMasterByAfterBattle, storyMasterId) >= 0;
    return HasPrologue(type) && StoryFunction::IsDemo(storyMasterId);
}

std::int64_t SkipTickets() {
    return ItemParameter::GetItemNum(ItemCategory::SKIP_TICKET, 0);
}

}

void StoryDetailChallengeItem::Setup(bool isClear, const StoryChallengeInfo& info) {
    mark->sprite = isClear ? "icons/star" : "icons/star-off";
    messageText->SetText(info.message);
    const bool hasItem = info.item.itemNum > 0;
    itemImage->GetGameObject().SetActive(hasItem);
    itemNumText->SetText(hasItem ? Utility::NumberText(info.item.itemNum) : "");
    if (hasItem)
        itemImage->sprite = ItemSprite(info.item);
}

void StoryDetail::Setup(StoryType type, std::int32_t storyTopId, std::int32_t storyMasterId,
                        DifficultyType difficulty) {
    Shown() = {.storyType = type,
               .storyTopId = storyTopId,
               .storyMasterId = storyMasterId,
               .from = NvTmpData::Story::From::Detail,
               .difficulty = difficulty,
               .isPlayDemo = IsTold(type, storyMasterId) && !StoryFunction::IsClear(storyMasterId)};
    sceneNameLocalizeId = StoryFunction::GetBattleName(storyMasterId);
    if (type == StoryType::RankEvent)
        Shown().modeParamStory = RankEventFunction::GetModeParamStory(StoryRows::RankEventStageOf(storyMasterId).get());
    SceneRoot::Instance()->ChangeSceneData() = {}; // whoever wants the player back says so now
}

/// Also for a player who comes back to the battle.
void StoryDetail::SetUpScene() {
    SceneBase::SetUpScene();
    sceneNameLocalizeId = StoryFunction::GetBattleName(Shown().storyMasterId);
}

void StoryDetail::BeforeLoad(Callback loadEvent) {
    battle = ExpectRow<story_master>(Shown().storyMasterId, "no battle {0}");
    ShowBattle();
    party->PageChangeEvent = Bound(this, [this] { ShowPartyPower(); });
    party->Setting(battle->story_master_id);
    ShowPartyPower();
    exGauge->Setup(Shown().storyType);
    if (Shown().storyType == StoryType::RankEvent || IsLesson())
        campaign->Hide();
    else
        campaign->Setup(Shown().storyTopId);
    tabButton->Setup(0);
    OnTabButtonPressed(0);

    Saved::Story& save = Saves().storyData;
    save.SetHideAttension(battle->story_master_id);
    save.Save();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void StoryDetail::DoneStart() {
    SceneBase::DoneStart();
    SetBack(Free([] { GoBack(); }));
}

Callback StoryDetail::Again() const {
    const auto fill = [shown = Shown(), wanted = SceneRoot::Instance()->ChangeSceneData()](StoryDetail& detail) {
        detail.Setup(shown.storyType, shown.storyTopId, shown.storyMasterId, shown.difficulty);
        Shown() = shown;
        SceneRoot::Instance()->ChangeSceneData() = wanted;
    };
    return FillScene<StoryDetail>(fill, &ActiveScene);
}

void StoryDetail::Dispose() {
    CampaignFunction::HideCampaignNames(CampaignCategory::Story);
    SceneBase::Dispose();
}

void StoryDetail::GoBack() {
    const NvTmpData::Story shown = Shown();
    if (!BattleExit::Return())
        StoryList::Open(shown.storyType, shown.storyTopId, StoryList::From::Detail, shown.storyMasterId);
}

void StoryDetail::ShowBattle() {
    const std::int32_t id = battle->story_master_id;
    bgImage->sprite = PlaceSprite(battle->battle_stage_id);
    const bool isEpisode = Shown().storyType == StoryType::Episode;
    difficultyText->SetText(isEpisode ? StoryFunction::GetDifficultyName(Shown().difficulty) : "");
    staminaCostText->SetText(Localized("STR_0300", {std::int64_t(battle->consumption_stamina)}));
    const std::int32_t power = battle->display_difficulty_type;
    recommendTotalPowerText->SetText(power < 1 ? Localized("STR_6017") : Utility::NumberText(power));
    clearConditionText->SetText(StoryFunction::GetClearConditionName(id));
    sortieConditionText->SetText(IsLesson() ? Localized("STR_0828") : StoryFunction::GetSortieConditionName(id));
    rewardCoinText->SetText(Utility::NumberText(StoryFunction::GetCoin(battle.get())));
    rewardPointText->SetText(Utility::NumberText(StoryFunction::GetVzpt(battle.get())));

    const StoryFunction::Rows<story_character_master> strays = StoryFunction::GetEnemyDatas(id, true);
    for (std::size_t i = 0; i < enemies.size(); i++) {
        const bool isThere = i < strays.size() && strays[i];
        enemies[i]->GetGameObject().SetActive(isThere);
        if (isThere) {
            enemies[i]->Setting(*strays[i], true);
            enemies[i]->ViewLevel(strays[i]->story_character_level);
            const Callback explain = Free([strays, i] { EnemySkillDetailPopup::Open(i, strays); });
            enemies[i]->Click(explain);
            enemies[i]->LongClick(explain);
        }
    }
    const std::vector<StoryRewardInfo> rewardInfos = StoryFunction::GetRewardInfos(id, false);
    noRewards->SetActive(rewardInfos.empty());
    rewards.Show(rewardItem, rewardInfos, [](ItemIcon& icon, const StoryRewardInfo& info) {
        if (info.item.itemNum > 0)
            icon.Setup(info.item.itemType, info.item.itemId, info.item.itemNum, info.isFirst, true);
        else
            icon.Setup(info.item.itemType, info.item.itemId, info.isFirst, true);
    });
    const std::array<StoryChallengeInfo, 4> infos = StoryFunction::GetChallengeInfos(id);
    const StoryFunction::ChallengeFlags achieved = StoryFunction::GetChallengeFlags(id);
    constexpr std::size_t CHALLENGES = 2;
    const bool hasChallenges = std::ranges::any_of(infos, [](const auto& info) { return !info.message.empty(); });
    tabButton->tabButtons[CHALLENGES]->GetGameObject().SetActive(hasChallenges && !IsLesson());
    for (std::size_t i = 0; i < challengeItems.size(); i++) {
        challengeItems[i]->GetGameObject().SetActive(!infos[i].message.empty());
        challengeItems[i]->Setup(achieved[i], infos[i]);
    }
    demoButton->GetGameObject().SetActive(IsTold(Shown().storyType, id));
    demoCheckMarkObject->SetActive(Shown().isPlayDemo);
    completeMark->SetActive(StoryFunction::IsClear(id) && StoryFunction::GetChallengeNum(id) == int(infos.size()));
    SkipTicketButton->GetGameObject().SetActive(battle->skip_ticket_use_enable != 0 && !IsLesson());
    skipTicketText->SetText(Utility::NumberText(SkipTickets()));
}

void StoryDetail::ShowPartyPower() {
    partyPowerText->SetText(
        Utility::NumberText(IsLesson() ? LessonTeam(battle->story_master_id).partyPower : PartyPower()));
}

void StoryDetail::OnTabButtonPressed(int index) {
    for (std::size_t i = 0; i < pages.size(); i++)
        pages[i]->SetActive(int(i) == index);
}

void StoryDetail::OnDemoSettingButtonPressed() {
    Shown().isPlayDemo = !Shown().isPlayDemo;
    demoCheckMarkObject->SetActive(Shown().isPlayDemo);
}

Routine StoryDetail::OfferPartyChange(std::string wish) {
    const Question change = Question::YesNo(wish + "\n" + Localized("STR_0356"));
    co_yield change;
    if (change.IsYes())
        co_yield GoTo(NvStoryDetailPartyNode::EDIT_TAG);
}

Routine StoryDetail::StartProc() {
    if (!IsLesson() && EquipmentRoom::IsFull()) {
        co_yield EquipmentRoom::AskToMakeRoom();
        co_return;
    }
    const std::int32_t id = battle->story_master_id;
    const bool isEmpty = OnlineFunction::IsPartyEmpty();
    if (!IsLesson() && (isEmpty || !StoryFunction::IsOkSortieCondition(id, Members(), {}))) {
        const std::string wish =
            isEmpty ? Localized("PTY_1502")
                    : Localized("STR_0355") + "\n" + Highlighted(StoryFunction::GetSortieConditionName(id));
        co_yield OfferPartyChange(wish);
        co_return;
    }
    const std::int32_t wanted = battle->display_difficulty_type, power = PartyPower();
    if (!IsLesson() && power < wanted) {
        const Question sure = Question::In<ItemConfirmationDialog>([=](ItemConfirmationDialog& dialog) {
            dialog.Setup("", Localized("STR_0350"), {Localized("STR_0351"), Utility::NumberText(wanted)},
                         {Localized("STR_0352"), Utility::NumberText(power)}, true);
        });
        co_yield sure;
        if (!sure.IsYes()) {
            co_yield Question::Notice(Localized("STR_0353"));
            co_return;
        }
    }
    StoryFunction::WithStamina(battle->consumption_stamina, Bound(this, [this] { GoToTeamSelect(); }));
}

void StoryDetail::GoToTeamSelect() {
    const bool isTold = HasPrologue(Shown().storyType) && Shown().isPlayDemo;
    const bool isFought = battle->battle_type > 0 || IsLesson();
    if (!isTold && !isFought)
        return;
    const auto goOn = [shown = Shown(), party = Player().party.activePartyIndex, isFought] {
        const auto setUp = [=](Select6_3& select) { select.Setup(shown.storyMasterId, party, shown.isPlayDemo); };
        SceneRoot::Instance()->StartCoroutine(
            isFought
                ? GoTo<Select6_3>(setUp)
                : StoryList::OpenProc(shown.storyType, shown.storyTopId, StoryList::From::Detail, shown.storyMasterId));
    };
    MainDemoPlay::Play(isTold ? battle->before_story_demo_id : -1, Free(goOn));
}

Routine StoryDetail::SkipProc() {
    const std::int32_t id = battle->story_master_id;
    const bool isRankEvent = Shown().storyType == StoryType::RankEvent;
    if (!StoryFunction::IsClear(id) || (!isRankEvent && StoryFunction::GetChallengeNum(id) < 4)) {
        co_yield Question::Warning(Localized("STR_0357") + "\n" +
                                   Highlighted(Localized(isRankEvent ? "RKE_0826" : "STR_0358")));
        co_return;
    }
    if (OnlineFunction::IsPartyEmpty()) { // nobody would gain by it
        co_yield OfferPartyChange(Localized("PTY_1502"));
        co_return;
    }
    if (SkipTickets() < 1) {
        co_yield Question::Warning(Localized("STR_0359") + "\n" + Highlighted(Localized("STR_0360")));
        co_return;
    }
    const std::string question = Localized("STR_0361") + (isRankEvent ? "\n\n" + Localized("RKE_0827") : "");
    const Question sure = AskToSpend({.itemType = ItemCategory::SKIP_TICKET, .cost = 1, .message = question});
    co_yield sure;
    if (!sure.IsYes())
        co_return;
    if (EquipmentRoom::IsFull())
        co_yield EquipmentRoom::AskToMakeRoom();
    else
        StoryFunction::WithStamina(battle->consumption_stamina, Bound(this, [this] { StartCoroutine(Skip()); }));
}

Routine StoryDetail::Skip() {
    const InputHold hold;
    const std::int32_t partyIndex = Player().party.activePartyIndex;
    if (Shown().storyType == StoryType::RankEvent)
        RankEventFunction::SetupBattleResultBySkip(Shown().modeParamStory, partyIndex);
    AnswerOf<Zephyk::Api::PlayStoryBattleResponse> skipped;
    co_yield BeginStoryBattle({.storyId = battle->story_master_id,
                               .partyId = std::uint8_t(partyIndex),
                               .sallyCharacter1Id = -1,
                               .sallyCharacter2Id = -1,
                               .sallyCharacter3Id = -1,
                               .sallyCharacter4Id = -1,
                               .sallyCharacter5Id = -1,
                               .sallyCharacter6Id = -1,
                               .useSkipTicket = 1,
                               .specialItemId = -1,
                               .manyTimesStamina = 1,
                               .missionCacheClear = 1,
                               .nonce = NewNonce()},
                              false, -1, skipped.Hand());
    if (skipped)
        co_yield GoTo(BattleResultStory::TAG, {}, {}, SceneChangeProductionType::Fade);
}
