#pragma once

#include "battle/peer/MatchingManager.hpp"
#include "devtools/CheckedBattle.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Any two teams fight, again and again: the quickest way to see a battle. Also with the enemies and rules of a battle
/// of the story, with any equipment, or as a guided battle. Battles can be recorded and fought again, and skills be
/// looked at without a fight. The next visit begins with what was chosen last.
class BattleChecker : public SceneBase {
public:
    static constexpr const char* TAG = "BattleCheck";

    /// A party of the story's enemies. Where several battles have the same one, each is a row of its own.
    struct StoryRow {
        std::int32_t partyId, occurrence;
    };

    Ref<TextExpansion> playerPartyMainList, playerPartySubList, enemyPartyMainList, enemyPartySubList;
    Ref<IconScrollList> storyList;
    Ref<InputField> storyIdField;
    Ref<Dropdown> backgroundSelect, winLoseSelect, sharpenRate, sharpenCharaID, survivalTime, lastTurnField,
        timeLimitField, tutorialMode, AIField, artsPreviewMode, rankBonus, replayMode, replayNumber;
    std::array<Ref<InputField>, 3> AIParams; // the least and the most of the mini-game, and the time to think
    Ref<Toggle> introActionToggle, introBossToggle, startStoryToggle, continuousPlay;
    Ref<Toggle> networkToggle; // the enemy is whoever begins a battle here on another device
    Ref<ButtonExpansion> startBattleButton, battleStatsRecord;
    Ref<MatchingManager> matchingManager;
    FIELDS_OF(SceneBase, playerPartyMainList, playerPartySubList, enemyPartyMainList, enemyPartySubList, storyList,
              storyIdField, backgroundSelect, winLoseSelect, sharpenRate, sharpenCharaID, survivalTime, lastTurnField,
              timeLimitField, tutorialMode, AIField, artsPreviewMode, rankBonus, replayMode, replayNumber, AIParams,
              introActionToggle, introBossToggle, startStoryToggle, continuousPlay, networkToggle, startBattleButton,
              battleStatsRecord, matchingManager)
    OPERATIONS(OnClickSelectCharacter, OnClickPlayerEquip, ShowRowsOfChoices, OnAIParamChanged, OpenOption,
               OnClickBattleStats, BattleStart)

    void SetUpScene() override;
    void DoneStart() override;
    /// The next battle begins by itself, until somebody switches that off.
    void SetContinuousPlay() { continuousPlay->SetIsOn(true); }

    // Of the player, or else of the enemy
    void OnClickSelectCharacter(bool forPlayerTeam);
    void OnClickPlayerEquip(bool forPlayerTeam);
    void OnClickStoryListItem(std::int32_t storyMasterId, std::int32_t storyPartyId);
    /// Some choices need others.
    void ShowRowsOfChoices();
    void OnAIParamChanged(int changed);
    void OpenOption();
    void OnClickBattleStats();
    void BattleStart();

    const StoryRow& StoryRowAt(int index) const { return storyIdList.at(std::size_t(index)); }
    /// As if nobody had ever been here, but without any characters.
    static void DeleteBattleSetting();

private:
    enum class TutorialOption { None, NewUser1, NewUser2, Lesson };

    void RestoreBattleSetting();
    void StoreBattleSetting() const;
    void ListStories();
    void ListRankBonuses();
    void FillLists();
    void ShowTeams() const;
    void ReadChoices();
    std::shared_ptr<const story_master> ChosenStory() const;
    /// Why the battle can't begin, for the developer; empty when it can.
    std::string FindFault() const;
    /// The enemy comes from another device. A battle of the story has its own.
    bool IsOnline() const { return networkToggle->IsOn() && !ChosenStory(); }
    void TakeComputer(TeamInfo& enemy) const;
    BattleSetting MakeSetting(std::int32_t boostItemId) const;
    /// The battle that was recorded in the chosen file; nothing when that can't be read.
    std::optional<BattleSetting> LoadReplay() const;
    static Routine ChangeToBattle(BattleSetting setting, bool isContinuous);
    SWinLossCondition ChosenCondition() const;
    Routine StartProc();
    /// Nobody is there when the setting isn't one for a network afterwards.
    Routine ConnectProc(std::shared_ptr<BattleSetting> setting);
    Routine AskForBoostItem(std::shared_ptr<std::int32_t> boostItemId) const;

    BattleCheck::CheckedBattle battleSetting;
    BattleCheck::EquipSettings equipSettings;
    std::vector<StoryRow> storyIdList;
    std::vector<std::int32_t> stages, targets; // by option
    RoutineHandle starting;
};

/// A row of the list of stories.
class BattleCheckerStoryItem : public IconBase {
public:
    Ref<TextExpansion> storyNumberText;
    Ref<ButtonExpansion> button;
    FIELDS_OF(IconBase, storyNumberText, button)
    OPERATIONS(OnClick)

    void UpdateItem(int index) override;
    void OnClick();

private:
    std::int32_t storyMasterId = -1, storyPartyId = -1;
};
