#pragma once

#include "rules/story/StoryFunction.hpp"
#include "scenes/home/EventBanner.hpp"
#include "scenes/story/StoryCampaign.hpp"
#include "scenes/story/StoryEventPoint.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/ScrollBanner.hpp"

/// How much of something is done.
class StoryTopClearItem : public Component {
public:
    Ref<TextExpansion> nameText, percentText;
    Ref<CommonGage> gage;
    FIELDS(nameText, gage, percentText)

    /// Hidden where there is nothing to do.
    void Setup(const std::string& name, const StoryClearInfo& clearInfo);
};

/// The way into the story: a page for each event that runs and for each part of the main story, and beside them
/// trainings, lessons and the exchange.
class StoryTop : public SceneBase, public BannerTarget, public ComesAgain {
public:
    static constexpr const char* TAG = "StoryTop";

    Ref<ScrollBanner> pages;
    Ref<ButtonExpansion> bannerButton, trainButton, tutorialButton, tradeButton;
    Ref<ButtonExpansion> rankEventButton; // while there is a ranking event
    Ref<TextExpansion> titleText, rankEventName;
    Ref<GameObject> attention, trainAttention, tutorialAttention, tradeAttention, rankEventAttention;
    Ref<StoryCampaign> campaign;
    Ref<StoryEventPoint> eventPoint;
    std::array<Ref<StoryTopClearItem>, 4> clearItems; // one for each difficulty; an event has only the first
    FIELDS_OF(SceneBase, pages, bannerButton, titleText, attention, clearItems, eventPoint, campaign, trainButton,
              trainAttention, tutorialButton, tutorialAttention, tradeButton, tradeAttention, rankEventButton,
              rankEventName, rankEventAttention)
    OPERATIONS(OnClickBanner, OnClickTrain, OnClickTutorial, OnClickTrade, OnClickRankEvent)

    /// The page to begin with.
    void Setup(std::int32_t storyTopId) { initStoryTopId = storyTopId; }
    void ShowFromBanner(int id) override { Setup(id); }
    void BeforeLoad(Callback loadEvent) override;
    Callback Again() const override;
    void Dispose() override;

    /// What the page in the middle leads to; 0 when there is none.
    std::int32_t CurrentTopId() const { return tops.empty() ? 0 : tops[std::size_t(currentIndex)]->id; }
    void OnClickBanner();
    void OnClickTrain();
    void OnClickTutorial();
    void OnClickTrade();
    void OnClickRankEvent();

protected:
    Routine CommonLoadProc() override;
    void DoneStart() override;

private:
    void ShowPage(int index);
    void ShowRankEvent();
    void Open(StoryType type, std::int32_t storyTopId);
    /// Unless the server has closed this part of the story.
    Routine OpenProc(StoryType type, std::int32_t storyTopId);
    static void Enter(StoryType type, std::int32_t storyTopId);
    /// Once for each battle.
    Routine TellWhatIsNew();

    std::int32_t initStoryTopId = 0;
    StoryFunction::Rows<story_top> tops;
    int currentIndex = 0;
};
