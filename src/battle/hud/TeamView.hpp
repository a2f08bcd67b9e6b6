#pragma once

#include "battle/hud/ChargeSkillQuickInfo.hpp"
#include "battle/hud/CommandButton.hpp"
#include "shell/widgets/TextExpansion.hpp"

class CharacterBase;
class TeamManager;

/// A character of a side, as the player sees it all the time. Who waits can be called onto the field by a touch.
class TeamSlot : public Component {
public:
    Ref<Image> faceIcon, attributeIcon;
    Ref<Image> damageGauge, healthGauge; // the first shows what was lost just now
    Maybe<TextExpansion> health, level;
    std::vector<Ref<Image>> statusIcons;
    std::vector<Ref<ChargeSkillQuickInfo>> skills; // of who is on the field
    Maybe<CommandButton> changeButton;
    FIELDS(faceIcon, attributeIcon, damageGauge, healthGauge, health, level, statusIcons, skills, changeButton)

    /// With the health as it is to be seen now.
    void Show(const CharacterBase& chara, std::int32_t shownHealth, float seconds) const;

private:
    /// Where there are more than places, they take turns: those of all characters at the same moment.
    void ShowStatusIcons(const std::vector<std::int32_t>& icons) const;
};

/// A side of the battle: who is on the field, who waits, and how they are. A bar drops when the blow is seen to land,
/// which is later than the rules know of it.
class TeamView : public Component {
public:
    bool isPlayer = true;
    std::vector<Ref<TeamSlot>> slots; // the first is on the field
    FIELDS(isPlayer, slots)

    void Update() override;

private:
    void TakeHealth(const TeamManager& team);

    std::vector<std::int32_t> shownHealth; // by the character's index
};
