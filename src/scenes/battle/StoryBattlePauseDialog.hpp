#pragma once

#include "scenes/characters/TeamSkillNodes.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/DialogBase.hpp"

class BattleManager;

/// What the player can look up while the battle stands still: what it asks, and what his party can do. He may also give
/// up.
class StoryBattlePauseDialog : public DialogBase {
public:
    static constexpr const char* TAG = "StoryBattlePauseDialog";

    Ref<TabButtonGroup> TabButton;
    std::array<Ref<GameObject>, 3> pages; // challenges, team skills, skills
    Ref<TextExpansion> StoryNumber, StoryTitle, ConditionsDetail;
    std::array<Ref<StoryDetailChallengeItem>, 4> ChallengeList;
    Ref<TeamSkillDetailPopupTeamNode> TeamDetail;   // who helps from outside
    Ref<TeamSkillDetailPopupSkillNode> SkillDetail; // who fights
    FIELDS_OF(DialogBase, TabButton, pages, StoryNumber, StoryTitle, ConditionsDetail, ChallengeList, TeamDetail,
              SkillDetail)
    OPERATIONS(OnTabChange, OnRetire)

    void BeforeLoad(Callback loadEvent) override;
    void OnTabChange(int id);
    void OnRetire() { Agree(); }

private:
    void ShowStory(const BattleManager& battle);
    void ShowChallenges(const BattleManager& battle);
};
