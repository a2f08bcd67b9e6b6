#pragma once

#include "rules/story/NvTmpData.hpp"
#include "scenes/home/EventBanner.hpp"
#include "scenes/story/StoryCampaign.hpp"
#include "scenes/story/StoryEventPoint.hpp"
#include "scenes/story/StoryExGauge.hpp"
#include "scenes/story/StoryRowItems.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/CommonGage.hpp"

/// The areas of a part of the story, and the battles of one of them. What the player had open stays open while he looks
/// at a battle or fights it, as long as it is still there.
class StoryList : public SceneBase, public BannerTarget, public ComesAgain {
public:
    using From = NvTmpData::Story::From;

    Ref<AnimationContller> lists; // moves both
    Ref<ScrollRect> areaView, battleView;
    Ref<StoryAreaItem> areaItem; // the rows are made from these
    Ref<StoryBattleItem> battleItem;
    Ref<Image> bannerImage;        // of an event, above its areas
    Ref<GameObject> continuedItem; // below them: more is to come
    Ref<StoryEventPoint> eventPoint;
    Ref<StoryExGauge> exGauge;
    Ref<ButtonExpansion> difficultyButton, tradeButton;
    Ref<TextExpansion> difficultyText;
    Ref<StoryCampaign> campaign;
    FIELDS_OF(SceneBase, lists, areaView, battleView, bannerImage, areaItem, continuedItem, battleItem, eventPoint,
              exGauge, difficultyButton, difficultyText, tradeButton, campaign)
    OPERATIONS(OnClickDifficulty, OnClickTrade)

    /// Each kind of story has a list of its own, which is kept while the player is away.
    static std::string TagOf(StoryType type);
    /// What a tap leads to. A battle that is named shows its area.
    static void Open(StoryType type, std::int32_t storyTopId, From from, std::int32_t storyMasterId = -1);
    /// The same for a flow.
    static Routine OpenProc(StoryType type, std::int32_t storyTopId, From from, std::int32_t storyMasterId = -1);

    void Setup(StoryType type, std::int32_t topId, From origin, std::int32_t storyMasterId);
    /// Of an event.
    void ShowFromBanner(int id) override { Setup(StoryType::Event, id, From::Top, -1); }
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    /// All is kept.
    Callback Again() const override {
        return Free([] {});
    }
    void Dispose() override;

    void OnClickDifficulty();
    void OnClickTrade();
    void OnClickArea(std::int32_t key);
    void OnClickBattle(std::int32_t storyMasterId);

    // What is shown
    StoryType GetStoryType() const { return storyType; }
    const std::vector<Ref<StoryAreaItem>>& AreaItems() const { return areaItems.All(); }
    const std::vector<Ref<StoryBattleItem>>& BattleItems() const { return battleItems.All(); }
    bool IsBattleList() const { return areaKey != NO_AREA; }

protected:
    void DoneStart() override;

private:
    static constexpr std::int32_t NO_AREA = -1;

    /// All rows anew, where they are. An area that is gone gives way to the list of areas.
    void Refresh();
    void ShowEvent();
    void ShowClosed();
    void GoBack();
    Routine MoveTo(std::int32_t key);
    Routine ChangeDifficulty();
    Routine OpenTraining(std::int32_t categoryId);
    Routine RecoverPlays(StoryBattleEntry battle);
    Routine Tell(std::string textId);

    StoryType storyType = StoryType::Episode;
    std::int32_t storyTopId = StoryTopId::Gold;
    DifficultyType difficulty = DifficultyType::Normal;
    std::unique_ptr<StoryEntries> entries;
    std::int32_t areaKey = NO_AREA; // whose battles are shown
    bool ledOnBefore = false;       // all in it was won before: the player fights there for something else
    bool hasClosed = false;         // the training, while the player fought there
    Rows<StoryAreaItem> areaItems;
    Rows<StoryBattleItem> battleItems;
};
