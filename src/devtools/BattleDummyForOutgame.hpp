#pragma once

#include "scenes/battle/BattleResultStory.hpp"

/// Stands in for a battle: whoever works on what follows says how it ended. It takes the place of the battle that was
/// begun last, and tells the server of it as any other does.
class BattleDummyForOutgame : public SceneBase {
public:
    static constexpr const char* TAG = "BattleDummyForOutgame";
    static constexpr int RESULTS = 4, CHALLENGES = 3; // win, draw, lose, a broken link; then what was achieved

    std::array<Ref<ButtonExpansion>, RESULTS + CHALLENGES> choices;
    std::array<Ref<Image>, RESULTS + CHALLENGES> checkmarks;
    Ref<ButtonExpansion> nextButton;
    FIELDS_OF(SceneBase, choices, checkmarks, nextButton)
    OPERATIONS(OnClick, OnClickNext)

    void SetUpScene() override;

    void OnClick(int index);
    void OnClickNext();

private:
    void UpdateCheckmarks() const;

    BattleResultStory::Input outcome;
};
