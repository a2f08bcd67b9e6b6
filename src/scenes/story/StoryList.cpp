#include "scenes/story/StoryList.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/ui/Layout.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/events/RankEventTop.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/chrome/UISceneTitle.hpp"
#include "shell/dialogs/AskToSpend.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"
#include "shell/widgets/ShowPicture.hpp"

#include <algorithm>
#include <limits>

namespace {

/// What the next use of today costs. Without a limit the last price stays; a limit that goes beyond the prices sells
/// nothing there.
template <std::size_t SIZE>
std::int32_t PriceOf(const std::array<std::int32_t, SIZE>& prices, std::int32_t limit, std::int32_t used) {
    const auto step = std::size_t(std::max(used, 0));
    return step < SIZE ? prices[step] : limit < 0 ? prices.back() : std::numeric_limits<std::int32_t>::max();
}

/// Asks whether to pay; the texts say for what, and how often that is still possible today.
Question ConfirmStones(const std::string& question, const std::string& hint, const std::string& price,
                       std::int32_t left, std::int32_t cost) {
    return AskToSpend({.itemType = master::ItemCategory::STONE,
                       .cost = cost,
                       .message = Localized(question) + "\n" + Highlighted(Localized(hint)) + "\n" +
                                  (left == NO_LIMIT ? "" : Localized("CMN_0306", {left}) + "\n") +
                                  Localized(price, {cost})});
}

bool HasStones(std::int32_t cost) {
    if (Player().item.Stones() >= cost)
        return true;
    StoryFunction::GoShopDialog({});
    return false;
}

}

std::string StoryList::TagOf(StoryType type) {
    return type == StoryType::Event         ? "StoryEventList"
           : type == StoryType::Instruction ? "SimpleStoryList"
                                            : "StoryList";
}

void StoryList::Open(StoryType type, std::int32_t storyTopId, From from, std::int32_t storyMasterId) {
    TapTo<StoryList>([=](StoryList& list) { list.Setup(type, storyTopId, from, storyMasterId); }, TagOf(type));
}

Routine StoryList::OpenProc(StoryType type, std::int32_t storyTopId, From from, std::int32_t storyMasterId) {
    return GoTo<StoryList>([=](StoryList& list) { list.Setup(type, storyTopId, from, storyMasterId); }, TagOf(type));
}

/// Coming back from a battle, all is as it was, if its list is still the one that is shown. The last victory in an area
/// leads to the list in which the next one has come.
void StoryList::Setup(StoryType type, std::int32_t topId, From origin, std::int32_t storyMasterId) {
    const bool isSamePart = entries && type == storyType && topId == storyTopId;
    if (!isSamePart)
        entries = StoryEntries::Of(type, topId);
    if (!entries)
        throw std::runtime_error("this part of the story has no list");
    storyType = type;
    storyTopId = topId;
    const auto battle = storyMasterId < 0 ? nullptr : story_master::GetData(storyMasterId);
    const DifficultyType wantedDifficulty = battle && entries->HasDifficulties()
                                                ? DifficultyType(battle->difficulty_type)
                                                : entries->FirstDifficulty(Saves().storyData.GetDifficulty());
    const std::int32_t wantedArea = battle ? entries->AreaOf(storyMasterId) : NO_AREA;
    const bool isKept =
        isSamePart && origin != From::Top && difficulty == wantedDifficulty && (!battle || areaKey == wantedArea);
    if (!isKept) {
        difficulty = wantedDifficulty;
        areaKey = wantedArea;
        areaView->SetNormalizedPosition(Axis::Vertical, 1);
        battleView->SetNormalizedPosition(Axis::Vertical, 1);
    }
    const bool leadsOn = origin == From::Result && !ledOnBefore && entries->LeadsOn(areaKey, difficulty);
    if (leadsOn)
        areaKey = NO_AREA;
    ledOnBefore = entries->LeadsOn(areaKey, difficulty);
    Refresh();
    hasClosed = type == StoryType::Train && origin == From::Result && !IsBattleList();
    if (!leadsOn)
        return;
    Layout::Rebuild(GetGameObject());
    areaView->SetNormalizedPosition(Axis::Vertical, 0); // where the new one is
}

/// Also for a player who comes back by another way than a battle, such as from a shop.
void StoryList::SetUpScene() {
    SceneBase::SetUpScene();
    if (entries)
        Refresh();
}

void StoryList::BeforeLoad(Callback loadEvent) {
    if (!entries && SceneTag() == TagOf(StoryType::Event)) { // as the news open it
        Setup(StoryType::Event, StoryTopId::Event, From::Top, -1);
        GeneralRoot::Instance()->GetUISceneTitle()->SetLocalizeId(sceneNameLocalizeId, SceneTag());
        ReadySceneTitle();
    } else if (!entries) {
        Setup(storyType, storyTopId, From::Top, -1);
    }
    SetPool();
    if (storyType == StoryType::Episode || storyType == StoryType::Train)
        campaign->Setup(storyTopId);
    else // the page of an event has told of it, and lessons have none
        campaign->Hide();
    constexpr float CAMPAIGN_HEIGHT = 80; // above which the lists end
    lists->GetTransform().sizeDelta.y = campaign->GetGameObject().Active() ? -CAMPAIGN_HEIGHT : 0;
    ShowEvent();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void StoryList::Dispose() {
    CampaignFunction::HideCampaignNames(CampaignCategory::Story);
    SceneBase::Dispose();
}

/// What only events have, and ranking events.
void StoryList::ShowEvent() {
    eventPoint->Setup(storyTopId);
    exGauge->Setup(storyType);
    tradeButton->GetGameObject().SetActive(storyType == StoryType::Event);
    const std::vector<Zephyk::Api::EventBanner>& banners = Player().notification.EventBannerList();
    const auto banner = std::ranges::find_if(banners, [this](const Zephyk::Api::EventBanner& one) {
        return one.actionInfo.Text() == StoryTop::TAG && TryParseNumber<int>(one.actionDetail.Text()) == storyTopId;
    });
    bannerImage->GetGameObject().SetActive(storyType == StoryType::Event && banner != banners.end());
    if (!bannerImage->GetGameObject().Active())
        return;
    const Ref<EventBannerHolder> holder = AssetHolderRoot::Instance()->eventBannerHolder;
    const auto show = [this, holder, id = banner->bannerId] { ShowPicture(*bannerImage, holder->Getsprite(id)); };
    show();
    holder->AddBannerAsset(banner->bannerId, banner->bannerResource.Text(), Bound(this, show));
}

void StoryList::Refresh() {
    const std::vector<StoryAreaEntry> areas = entries->Areas(difficulty);
    const auto open = std::ranges::find(areas, areaKey, &StoryAreaEntry::key);
    if (open == areas.end() || open->isClosed)
        areaKey = NO_AREA;
    const bool isShowingAreas = !areas.empty() && !IsBattleList();
    areaView->GetGameObject().SetActive(isShowingAreas);
    battleView->GetGameObject().SetActive(!isShowingAreas);
    areaItems.Show(areaItem, areas, [this](StoryAreaItem& row, const StoryAreaEntry& area) {
        row.Setup(area);
        row.GetGameObject().SetActive(!area.isHidden);
        row.button->AddOnClickEvent(Bound(this, [this, key = area.key] { OnClickArea(key); }));
        row.openButton->AddOnClickEvent(Bound(this, [this, key = area.key] { Act(OpenTraining(key)); }));
    });
    const auto top = story_top::GetData(storyTopId);
    continuedItem->SetActive(top && top->continued_flag > 0);
    continuedItem->SetSiblingIndex(std::numeric_limits<std::size_t>::max()); // below all rows
    const std::vector<StoryBattleEntry> battles =
        isShowingAreas ? std::vector<StoryBattleEntry>() : entries->Battles(areaKey, difficulty);
    int place = 0;
    battleItems.Show(battleItem, battles, [&](StoryBattleItem& row, const StoryBattleEntry& battle) {
        row.Setup(battle, place++);
        if (battle.lock)
            row.button->ClearClickEvent();
        else
            row.button->AddOnClickEvent(Bound(this, [this, id = battle.storyMasterId] { OnClickBattle(id); }));
    });

    difficultyButton->GetGameObject().SetActive(entries->HasDifficulties());
    difficultyText->SetText(StoryFunction::GetDifficultyName(difficulty));
    sceneNameLocalizeId = IsBattleList()                        ? open->name
                          : storyType == StoryType::RankEvent   ? RankEventFunction::GetRankEventName()
                          : storyType == StoryType::Instruction ? "STR_8000"
                          : top                                 ? top->localize_name
                                                                : "";
    if (GetSceneState() == SceneState::Wait) // else it comes with the screen
        GeneralRoot::Instance()->GetUISceneTitle()->SetLocalizeId(sceneNameLocalizeId, SceneTag());
}

void StoryList::DoneStart() {
    SceneBase::DoneStart();
    SetBack(Bound(this, [this] { GoBack(); }));
    if (std::exchange(hasClosed, false))
        StartCoroutine(Tell("STR_0208"));
}

void StoryList::GoBack() {
    if (IsBattleList())
        Act(MoveTo(NO_AREA));
    else if (storyType == StoryType::RankEvent)
        TapTo(RankEventTop::TAG);
    else
        TapTo<StoryTop>([id = storyTopId](StoryTop& top) { top.Setup(id); });
}

/// From one list to the other, which begins at its top when it shows other battles.
Routine StoryList::MoveTo(std::int32_t key) {
    const InputHold hold;
    lists->Play("out", true);
    while (lists->AnimatorIsPlaying())
        co_yield NextFrame;
    areaKey = key;
    ledOnBefore = entries->LeadsOn(areaKey, difficulty);
    Refresh();
    if (IsBattleList())
        battleView->SetNormalizedPosition(Axis::Vertical, 1);
    lists->Play("in", true);
    while (lists->AnimatorIsPlaying())
        co_yield NextFrame;
}

/// Where the event's own items count.
void StoryList::OnClickTrade() {
    const std::int32_t point = StoryEventPoint::Of(storyTopId);
    TapTo<ExchangeShopListAll>([point](ExchangeShopListAll& shop) { shop.Setup(point); });
}

void StoryList::OnClickArea(std::int32_t key) {
    const std::vector<StoryAreaEntry> areas = entries->Areas(difficulty);
    const auto area = std::ranges::find(areas, key, &StoryAreaEntry::key);
    if (area == areas.end() || area->isClosed)
        ShowClosed();
    else
        Act(MoveTo(key));
}

/// What was tapped isn't open any more.
void StoryList::ShowClosed() {
    if (storyType == StoryType::Train)
        Act(Tell("STR_0208"));
    else
        Refresh();
}

void StoryList::OnClickDifficulty() {
    Act(ChangeDifficulty());
}

/// The same area at the next difficulty that has something to play.
Routine StoryList::ChangeDifficulty() {
    const DifficultyType harder = DifficultyType((int(difficulty) + 1) % int(DifficultyType::Num)),
                         next = entries->FirstDifficulty(harder);
    if (next == difficulty) {
        co_yield Question::Notice(Localized("STR_0901", {StoryFunction::GetDifficultyName(harder)}));
        co_return;
    }
    const InputHold hold;
    if (entries->Areas(next).empty())
        co_return;
    difficulty = next;
    ledOnBefore = entries->LeadsOn(areaKey, difficulty);
    Refresh();
    Saves().storyData.SetDifficulty(difficulty);
    co_yield Saves().storyData.SaveProc();
}

/// The list may have been open since yesterday.
void StoryList::OnClickBattle(std::int32_t storyMasterId) {
    const std::vector<StoryBattleEntry> battles = entries->Battles(areaKey, difficulty);
    const auto battle = std::ranges::find(battles, storyMasterId, &StoryBattleEntry::storyMasterId);
    if (battle == battles.end() || battle->lock)
        return ShowClosed();
    if (StoryFunction::GetEpisodeBattleCanPlayTimes(storyMasterId) == 0) // which nothing gives back before tomorrow
        return Act(Tell("STR_0200"));
    if (battle->timesLeft == 0)
        return Act(storyType == StoryType::Train ? RecoverPlays(*battle) : Tell("STR_0200"));
    TapTo<StoryDetail>([type = storyType, top = storyTopId, id = storyMasterId,
                        level = battle->difficulty](StoryDetail& detail) { detail.Setup(type, top, id, level); });
}

/// The lists may be older than what is told.
Routine StoryList::Tell(std::string textId) {
    co_yield Question::Warning(Localized(textId));
    Refresh();
}

Routine StoryList::OpenTraining(std::int32_t categoryId) {
    const auto category = story_train_group::GetData(categoryId);
    const TrainCategoryInfoLocal info = StoryFunction::GetTrainCategoryInfo(*category);
    if (StoryFunction::IsOpenTrainCategory(info)) {
        Refresh();
        co_return;
    }
    if (info.openStoneRemainTimes < 1) {
        co_yield Tell("STR_0207");
        co_return;
    }
    const std::int32_t cost =
        PriceOf(std::array{category->open_stone_cost1, category->open_stone_cost2, category->open_stone_cost3},
                category->open_stone_limit, info.openStoneTimes);
    const Question sure =
        ConfirmStones("STR_0204", StoryFunction::HasTrainPlaysToday(categoryId) ? "STR_0205" : "STR_0209", "STR_0206",
                      info.openStoneRemainTimes, cost);
    co_yield sure;
    if (!sure.IsYes() || !HasStones(cost))
        co_return;
    const InputHold hold;
    co_yield ClientRequest::OpenStoryBattle({.trainCategoryId = categoryId, .isUseStone = 1, .nonce = NewNonce()});
    Refresh();
}

Routine StoryList::RecoverPlays(StoryBattleEntry battle) {
    const auto training = StoryRows::TrainBattleOf(battle.storyMasterId);
    const TrainBattleInfoLocal info = StoryFunction::GetTrainBattleInfo(*training);
    if (info.recoverStoneRemainTimes < 1) {
        co_yield Tell("STR_0203");
        co_return;
    }
    const std::int32_t cost =
        PriceOf(std::array{training->recover_stone_cost1, training->recover_stone_cost2, training->recover_stone_cost3,
                           training->recover_stone_cost4, training->recover_stone_cost5},
                training->recover_stone_limit, info.recoverStoneTimes);
    const Question sure = ConfirmStones("STR_0200", "STR_0201", "STR_0202", info.recoverStoneRemainTimes, cost);
    co_yield sure;
    if (!sure.IsYes() || !HasStones(cost))
        co_return;
    const InputHold hold;
    co_yield ClientRequest::RecoverStoryBattle(
        {.trainaBattleId = training->battle_id, .isUseStone = 1, .nonce = NewNonce()});
    Refresh();
}
