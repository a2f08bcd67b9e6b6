#pragma once

#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/battle/Select6_3.hpp"

/// Stands in for a battle: whoever works on what follows says how it ended. It takes the place of the battle that was
/// begun last, and tells the server of it as any other does.
class BattleDummyForOutgame : public SceneBase {
public:
    static constexpr const char* TAG = "BattleDummyForOutgame";
    static constexpr int RESULTS = 4, CHALLENGES = 3;        // win, draw, lose, a broken link; then what was achieved
    static constexpr int CHOICES = RESULTS + CHALLENGES + 1; // the last one stands for all challenges

    std::array<Ref<ButtonExpansion>, CHOICES> choices;
    std::array<Ref<Image>, CHOICES> checkmarks;
    Ref<ButtonExpansion> nextButton;
    FIELDS_OF(SceneBase, choices, checkmarks, nextButton)
    OPERATIONS(OnClick, OnClickNext)

    /// A battle of the story, unless it is set up for another.
    void Setup(Select6_3::GameMode mode) { outcome.isOnline = mode == Select6_3::GameMode::Online; }
    Routine Load() override;

    void OnClick(int index);
    void OnClickNext();

private:
    bool IsAllAchieved() const { return std::ranges::count(outcome.challenges, true) == CHALLENGES; }
    void UpdateCheckmarks() const;

    BattleResultStory::Input outcome;
};
