#pragma once

#include "engine/core/Rows.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/dialogs/DialogBase.hpp"

class BattleManager;

/// A skill in a list, with whose it is.
class PauseSkillRow : public Component {
public:
    Ref<Image> face;
    Ref<TextExpansion> nameText, detailText;
    FIELDS(face, nameText, detailText)
};

/// What the player can look up while the battle stands still: what it asks, and what his party can do. He may also give
/// up.
class StoryBattlePauseDialog : public DialogBase {
public:
    static constexpr const char* TAG = "StoryBattlePauseDialog";

    Ref<TabButtonGroup> TabButton;
    std::array<Ref<GameObject>, 3> pages; // challenges, team skills, skills
    Ref<TextExpansion> StoryNumber, StoryTitle, ConditionsDetail;
    std::array<Ref<StoryDetailChallengeItem>, 4> ChallengeList;
    Ref<PauseSkillRow> TeamDetail, SkillDetail; // the rows are made from them
    FIELDS_OF(DialogBase, TabButton, pages, StoryNumber, StoryTitle, ConditionsDetail, ChallengeList, TeamDetail,
              SkillDetail)
    OPERATIONS(OnTabChange, OnRetire)

    void BeforeLoad(Callback loadEvent) override;
    /// He wants to give up.
    bool IsYes() const override { return isRetire; }

    void OnTabChange(int id);
    void OnRetire() { isRetire = true; }

private:
    void ShowStory(const BattleManager& battle);
    void ShowChallenges(const BattleManager& battle);
    void ShowSkills(const BattleManager& battle);

    Rows<PauseSkillRow> teamSkills, skills;
    bool isRetire = false;
};
