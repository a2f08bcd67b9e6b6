#pragma once

#include "engine/format/DateTime.hpp"
#include "scenes/characters/NvCharacterIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Where a ranking event is played from: how the player stands, who is worth more, and the ways to its battles,
/// rankings and rewards. What his last places have earned is given to him on the way in.
class RankEventTop : public SceneBase {
public:
    static constexpr const char* TAG = "RankEventTop";

    Ref<TextExpansion> rankEventTitleText, rankEventPeriodText, remainText, rankEventPointText, rankEventRankText;
    Ref<NvCharacterIcon> enemyIcon;                      // after whom the event is named
    std::vector<Ref<NvCharacterIcon>> specialCharaIcons; // of those who are worth more
    Ref<GameObject> seasonEndTextObj;                    // in their place once nobody fights any more
    Ref<NvCharacterIcon> topCharaIcon;                   // the first of the player's party
    Ref<ButtonExpansion> specialCharactersButton, organizationButton, battleButton, rankingButton, rewardButton,
        cautionButton;
    Ref<GameObject> rewardButtonBadge;
    FIELDS_OF(SceneBase, enemyIcon, rankEventTitleText, rankEventPeriodText, remainText, rankEventPointText,
              rankEventRankText, specialCharactersButton, specialCharaIcons, seasonEndTextObj, organizationButton,
              topCharaIcon, battleButton, rankingButton, rewardButton, rewardButtonBadge, cautionButton)
    OPERATIONS(OnPressedBattleButton, OnPressedRankingButton, OnPressedMissionAndRewardButton,
               OnPressedSpecialCharacterButton, OnPressedOrganizationCharacterButton, OnPressedCautionrButton)

    Routine Load() override;

    void OnPressedBattleButton();
    void OnPressedRankingButton();
    void OnPressedMissionAndRewardButton();
    void OnPressedSpecialCharacterButton();
    void OnPressedOrganizationCharacterButton();
    void OnPressedCautionrButton();

protected:
    void DoneStart() override;

private:
    Routine OpenGetRankRewardDialog(bool isDaily);
    void SetTopUI();
    void ShowPlace();
    void SetSpecialCharacters();
    void SetOrganizationTopCharacter();
    Routine CountDownProc(DateTime end);
    Routine RenewProc();
    /// On a new game day the player is led to the title.
    Routine CheckDayProc();
};
