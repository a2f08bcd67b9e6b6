#pragma once

#include "battle/rules/Condition.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "hud/HudButton.hpp"
#include "hud/HudControlTop.hpp"
#include "shell/widgets/TextExpansion.hpp"

class TeamManager;

/// Whether a character resists a condition more than others do, or less.
class ResistConditionContent : public Component {
public:
    Btl::Condition condition = Btl::Condition::Poison;
    Ref<Image> iconImage;
    Ref<GameObject> arrowUpObject, arrowDownObject;
    FIELDS(condition, iconImage, arrowUpObject, arrowDownObject)

    void Start() override;
    void UpdateResistConditionView(const TeamManager& team) const;
};

/// What the character on the field can take.
class ConditionStatusView : public Component {
public:
    static constexpr std::int32_t MaxParameter = 999'999'999;

    bool IsLocalTeam = true;
    Ref<TextExpansion> PhysicalDefense, ForceDefense;
    std::vector<Ref<ResistConditionContent>> resistContents;
    FIELDS(IsLocalTeam, PhysicalDefense, ForceDefense, resistContents)

    void Update() override;
};

/// A panel for each side that the player opens and closes. Whether it is open stays between battles.
class ConditionStatusViewManager : public SingletonComponent<ConditionStatusViewManager> {
public:
    Ref<HudButton> conditionStatusButton;
    Ref<Image> lamp; // lit while it is open
    Ref<HudControlTop> panel;
    FIELDS(conditionStatusButton, lamp, panel)

    void Start() override;

    void OpenConditionStatusView(bool isOpen);
    bool IsOpen() const { return isOpen; }
    /// Also in a lesson: closed, for the player to open.
    void SetVisibleConditionStatus() {
        OpenConditionStatusView(false);
        conditionStatusButton->GetGameObject().SetActive(true);
    }

private:
    bool isOpen = false;
};
