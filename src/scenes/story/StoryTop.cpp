#include "scenes/story/StoryTop.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/LatestAttentionVersion.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/Inks.hpp"
#include "engine/core/AnswerOf.hpp"
#include "protocol/api/StatusCode.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/CampaignFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/demo/MainDemoPlay.hpp"
#include "scenes/shops/ExchangeShopListAll.hpp"
#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/story/StoryEventPoint.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>
#include <deque>
#include <set>

namespace {

std::shared_ptr<const story_top> TopOf(StoryType type) {
    const MasterRows<story_top> rows = story_top::data();
    return rows.Hold(
        std::ranges::find_if(rows, [&](const story_top& top) { return StoryFunction::GetStoryType(top.id) == type; }));
}

StoryClearInfo ClearInfoOfEvent(std::int32_t storyTopId) {
    StoryClearInfo sum;
    for (const story_event& category : story_event::data())
        if (category.story_event_part_id == storyTopId)
            sum = sum + StoryFunction::GetClearInfoEventCategory(category);
    return sum;
}

/// Nothing is won but the battle of the first steps.
bool HasOnlyBegun() {
    constexpr int FIRST_STEPS = 1;
    const auto episodes = StoryRows::EpisodesOf(StoryTopId::Gold);
    return StoryFunction::GetClearInfoEpisodeArea(episodes, DifficultyType::Normal).battleClearNum <= FIRST_STEPS;
}

/// "Larkfield Meadow (Hard)"
std::string PlaceOf(std::int32_t storyMasterId) {
    const std::string name = StoryFunction::GetAreaOrCategoryName(storyMasterId);
    const DifficultyType difficulty = StoryFunction::GetDifficultyType(storyMasterId);
    return difficulty == DifficultyType::Normal ? name : StoryFunction::WithDifficulty(name, difficulty);
}

std::string TitleOf(const story_top& top) {
    return Format("story_title_{0:D5}", {top.id});
}

// What is told when the player comes to a part of the story for the first time.

void PlayPrologue(const story_top& top, const Callback& then) {
    const bool isTold = top.prologue_demo < 0 || Saves().storyData.IsFinishedIntroDemo(top.id);
    if (isTold || TutorialFunction::GetState() != TutorialFunction::State::FinishedAll)
        return then();
    MainDemoPlay::Play(top.prologue_demo, Free([id = top.id, then] {
                           Saved::Story& story = Saves().storyData;
                           story.FinishIntroDemo(id);
                           story.Save();
                           then();
                       }));
}

void PlayProduction(const story_top& top, const Callback& then) {
    const std::int32_t id = demo::GetDemoProductionId(demo::RelatedIdType::StoryTop, top.id);
    if (id < 0 || Saves().demo3d.IsFinishedStoryEventDemo(id))
        return then();
    StoryFunction::PlayProduction(id, Free([id, then] {
                                      Saves().demo3d.FinishStoryEventDemo(id);
                                      then();
                                  }));
}

}

void StoryTopClearItem::Setup(const std::string& name, const StoryClearInfo& clearInfo) {
    GetGameObject().SetActive(clearInfo.battleNum > 0);
    const float percent = clearInfo.battleNum > 0 ? StoryFunction::GetClearRate(clearInfo) : 0;
    nameText->SetText(name);
    percentText->SetText(Localized("CMN_0404", {std::int64_t(percent)}));
    gage->SetGageValue(percent / 100);
}

void StoryTop::BeforeLoad(Callback loadEvent) {
    tops = StoryFunction::GetDisplayableEpisodeOrEvent();
    const bool isLed = TutorialFunction::GetState() <= TutorialFunction::State::FinishedEditParty;
    const auto pageOf = [this](std::int32_t id) {
        return std::ranges::find_if(tops, [id](const auto& top) { return top->id == id; });
    };
    auto first = pageOf(initStoryTopId);
    if (isLed || (first == tops.end() && HasOnlyBegun()))
        first = pageOf(StoryTopId::Gold); // where the first battles are, and not an event
    currentIndex = first == tops.end() ? 0 : int(first - tops.begin());

    pages->GetGameObject().SetActive(!tops.empty());
    pages->PageChangeUpdateEvent = Bound(this, [this](int index) { ShowPage(index); });
    pages->OnClickEvent = Bound(this, [this](int) { OnClickBanner(); });
    const auto training = TopOf(StoryType::Train);
    trainButton->GetGameObject().SetActive(training && StoryFunction::IsDisplayableTop(*training));
    trainAttention->SetActive(StoryFunction::IsShowTrainAttention());
    tutorialAttention->SetActive(StoryFunction::IsShowTutorialAttention());
    tradeButton->GetGameObject().SetActive(StoryFunction::ExistsDisplayableEvent());
    tradeAttention->SetActive(LatestAttentionVersion::IsDispTradingAttention());
    ShowRankEvent();
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void StoryTop::ShowRankEvent() {
    const auto status = RankEventStatus(Player().rankEventData.status);
    const std::string name = RankEventFunction::GetRankEventName();
    rankEventButton->GetGameObject().SetActive(status > RankEventStatus::Unknown &&
                                               TutorialFunction::GetState() == TutorialFunction::State::FinishedAll);
    rankEventName->SetText(name.empty() ? Localized("RKE_0000") : name);
    rankEventAttention->SetActive(RankEventFunction::ExistReceivableReward());
}

/// With the pictures of all pages.
Routine StoryTop::CommonLoadProc() {
    co_yield SceneBase::CommonLoadProc();
    const Ref<PictureHolder> pictures = ScreenHolders::Instance()->storyHolder;
    std::deque<Answer> loaded;
    for (const auto& top : tops)
        pictures->AddAsset(TitleOf(*top), loaded.emplace_back().Hand());
    for (const Answer& answer : loaded)
        co_yield answer;
    if (tops.empty())
        co_return;
    pages->Setting(currentIndex, int(tops.size()),
                   [this, pictures](int index) { return pictures->GetAsset(TitleOf(*tops[std::size_t(index)])); });
    ShowPage(currentIndex);
}

Callback StoryTop::Again() const {
    return FillScene<StoryTop>([page = CurrentTopId()](StoryTop& top) { top.Setup(page); }, &ActiveScene);
}

void StoryTop::Dispose() {
    CampaignFunction::HideCampaignNames(CampaignCategory::Story);
    ScreenHolders::Instance()->storyHolder->DisposeAll(true);
    SceneBase::Dispose();
}

void StoryTop::ShowPage(int index) {
    currentIndex = index;
    const story_top& top = *tops[std::size_t(index)];
    titleText->SetText(Localized(top.localize_name));
    attention->SetActive(StoryFunction::IsShowTopAttention(top));
    const bool isEpisode = StoryFunction::GetStoryType(top.id) == StoryType::Episode;
    for (std::size_t i = 0; i < clearItems.size(); i++) {
        const auto difficulty = DifficultyType(i);
        if (isEpisode)
            clearItems[i]->Setup(StoryFunction::GetDifficultyName(difficulty),
                                 StoryFunction::GetClearInfoEpisodeArea(StoryRows::EpisodesOf(top.id), difficulty));
        else
            clearItems[i]->Setup(Localized("CMN_0411"), i == 0 ? ClearInfoOfEvent(top.id) : StoryClearInfo());
    }

    eventPoint->Setup(top.id);
    campaign->Setup(top.id);
}

void StoryTop::OnClickBanner() {
    if (!tops.empty())
        Open(StoryFunction::GetStoryType(tops[std::size_t(currentIndex)]->id), tops[std::size_t(currentIndex)]->id);
}

void StoryTop::OnClickTrain() {
    Open(StoryType::Train, TopOf(StoryType::Train)->id);
}

void StoryTop::OnClickTutorial() {
    Open(StoryType::Instruction, StoryTopId::Instruction);
}

void StoryTop::OnClickTrade() {
    const std::int32_t point = StoryEventPoint::Of(CurrentTopId());
    if (point >= 0)
        TapTo<ExchangeShopListAll>([point](ExchangeShopListAll& shop) { shop.Setup(point); });
    else
        TapTo(ExchangeShopSelect::TAG);
}

void StoryTop::OnClickRankEvent() {
    if (!SceneRoot::Instance()->IsOpenSceneNow())
        RankEventFunction::ChangeSceneRankEventTop();
}

void StoryTop::Open(StoryType type, std::int32_t storyTopId) {
    Act(OpenProc(type, storyTopId));
}

Routine StoryTop::OpenProc(StoryType type, std::int32_t storyTopId) {
    using Zephyk::Api::GetStoryMaintenanceStatusResponse, Zephyk::Api::StatusCode;
    constexpr std::int32_t FIRST_EVENT = 600;
    struct Part {
        StoryType type;
        std::int32_t error; // while it is closed
    };
    const Part part = type == StoryType::Train || type == StoryType::Instruction
                          ? Part{StoryType::Train, StatusCode::ERROR_MAINTENANCE_TRAINSTORY}
                      : storyTopId < FIRST_EVENT ? Part{StoryType::Episode, StatusCode::ERROR_MAINTENANCE_MAINSTORY}
                                                 : Part{StoryType::Event, StatusCode::ERROR_MAINTENANCE_EVENTSTORY};
    AnswerOf<GetStoryMaintenanceStatusResponse> reply;
    {
        const InputHold hold;
        co_yield ClientRequest::GetStoryMaintenanceStatus({.storyType = std::uint8_t(part.type)}, reply.Hand());
    }
    if (reply && reply->status == 1)
        SceneRoot::Instance()->OpenSceneMaintenanceError(part.error);
    else
        Enter(type, storyTopId);
}

/// Lessons belong to no part, and nothing comes before them.
void StoryTop::Enter(StoryType type, std::int32_t storyTopId) {
    const Callback open = Free(
        [=] { SceneRoot::Instance()->StartCoroutine(StoryList::OpenProc(type, storyTopId, StoryList::From::Top)); });
    if (const auto top = type == StoryType::Instruction ? nullptr : story_top::GetData(storyTopId))
        PlayPrologue(*top, Free([top, open] { PlayProduction(*top, open); }));
    else
        open();
}

void StoryTop::DoneStart() {
    SceneBase::DoneStart();
    StartCoroutine(TellWhatIsNew());
}

Routine StoryTop::TellWhatIsNew() {
    if (TutorialFunction::GetState() != TutorialFunction::State::FinishedAll)
        co_return;
    std::string names;
    std::set<std::string> known;
    std::vector<std::int32_t> ids;
    StoryFunction::Rows<story_top> all = tops;
    if (const auto training = TopOf(StoryType::Train))
        all.push_back(training);
    for (const auto& top : all) {
        const std::vector<std::int32_t> newIds = StoryFunction::GetNewIds(*top);
        for (const std::int32_t id : newIds)
            if (const std::string name = PlaceOf(id); !StoryFunction::IsClear(id) && known.insert(name).second)
                names += "\n" + name;
        ids.insert(ids.end(), newIds.begin(), newIds.end());
    }
    if (ids.empty())
        co_return;
    if (!names.empty()) // else he went on there from the battle before
        co_yield Question::Notice(Localized("STR_0001") + "\n" + Highlighted(names));
    Saved::Story& save = Saves().storyData;
    for (const std::int32_t id : ids)
        save.SetNotNew(id);
    save.Save();
}
