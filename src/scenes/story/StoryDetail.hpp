#pragma once

#include "rules/story/NvTmpData.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/story/StoryCampaign.hpp"
#include "scenes/story/StoryExGauge.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// A challenge of a battle, and what it brings.
class StoryDetailChallengeItem : public Component {
public:
    Ref<Image> mark, itemImage;
    Ref<TextExpansion> messageText, itemNumText;
    FIELDS(mark, messageText, itemImage, itemNumText)

    void Setup(bool isClear, const StoryChallengeInfo& info);
};

/// What a battle of the story asks and brings, before the player sets out. Who has mastered it can skip it.
class StoryDetail : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "StoryDetail";

    Ref<TextExpansion> difficultyText, staminaCostText, recommendTotalPowerText, partyPowerText, clearConditionText,
        sortieConditionText, rewardCoinText, rewardPointText, skipTicketText;
    Ref<Image> bgImage; // where it is fought
    std::array<Ref<NvCharacterTapIcon>, 3> enemies;
    Ref<TabButtonGroup> tabButton;
    std::array<Ref<GameObject>, 3> pages; // details, rewards, challenges
    Ref<ItemIcon> rewardItem;             // the icons are made from it
    std::array<Ref<StoryDetailChallengeItem>, 4> challengeItems;
    Ref<GameObject> completeMark, noRewards;
    Ref<StoryExGauge> exGauge;
    Ref<StoryCampaign> campaign;
    Ref<ButtonExpansion> demoButton; // whether the scenes that belong to the battle are told
    Ref<GameObject> demoCheckMarkObject;
    Ref<NvCharacterParty> party;
    Ref<ButtonExpansion> SkipTicketButton, startButton;
    FIELDS_OF(SceneBase, bgImage, difficultyText, staminaCostText, enemies, completeMark, demoButton,
              demoCheckMarkObject, campaign, tabButton, pages, recommendTotalPowerText, partyPowerText,
              clearConditionText, sortieConditionText, rewardCoinText, rewardPointText, rewardItem, noRewards,
              challengeItems, exGauge, party, SkipTicketButton, skipTicketText, startButton)
    OPERATIONS(OnTabButtonPressed, OnDemoSettingButtonPressed, OnSkipButtonPressed, OnBattleStartButtonPressed)

    /// The battle stays the one that is looked at until another one is set up.
    void Setup(StoryType type, std::int32_t storyTopId, std::int32_t storyMasterId, DifficultyType difficulty);
    void SetUpScene() override;
    void BeforeLoad(Callback loadEvent) override;
    Callback Again() const override;
    void Dispose() override;

    void OnTabButtonPressed(int index);
    void OnDemoSettingButtonPressed();
    void OnSkipButtonPressed() { Act(SkipProc()); }
    void OnBattleStartButtonPressed() { Act(StartProc()); }

protected:
    void DoneStart() override;

private:
    static NvTmpData::Story& Shown() { return NvTmpData::Instance()->storyData; }

    /// Where the player came from: another screen that wants him back, or the list.
    static void GoBack();
    void ShowBattle();
    void ShowPartyPower();
    /// Of a lesson, which brings its own party.
    static bool IsLesson() { return Shown().storyType == StoryType::Instruction; }
    Routine StartProc();
    static Routine OfferPartyChange(std::string wish);
    Routine SkipProc();
    void GoToTeamSelect();
    Routine Skip();

    std::shared_ptr<const story_master> battle;
    Rows<ItemIcon> rewards;
};
