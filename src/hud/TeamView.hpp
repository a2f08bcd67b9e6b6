#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/ChargeSkillQuickInfo.hpp"
#include "hud/CommandButton.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

class CharacterBase;
class TeamManager;

/// A character of a side, as the player sees it all the time. Who waits can be called onto the field by a touch.
class TeamSlot : public Component {
public:
    Ref<Image> faceIcon, attributeIcon, role;
    Ref<Image> damageGauge, healthGauge; // the first shows what was lost just now, or what comes back
    Maybe<TextExpansion> health, level;
    Ref<WordImage> battleStyle; // is named while the panel of conditions is open
    std::vector<Ref<Image>> statusIcons;
    std::vector<Ref<ChargeSkillQuickInfo>> skills; // of who is on the field
    Maybe<ChargeSkillQuickInfo> supportSkill;      // of who waits
    Maybe<CommandButton> changeButton;
    Maybe<Image> changeState; // somebody could come, but nobody may change now
    Maybe<AnimationContller> animator;
    FIELDS(faceIcon, attributeIcon, role, damageGauge, healthGauge, health, level, battleStyle, statusIcons, skills,
           supportSkill, changeButton, changeState, animator)

    void MadeUp();

    /// With the health as it is to be seen now, to which bar and number move.
    void Show(const CharacterBase& chara, std::int32_t shownHealth, float seconds);
    void Shake(bool isHard) { animator->Play(isHard ? "B_Hud_DamageShakeAdvantage" : "B_Hud_DamageShakeNormal", true); }

private:
    void MoveGauge(float health, std::int32_t maxHealth, float seconds);
    void ShowChangeState(bool isForbidden);
    /// Where there are more than places, they take turns: those of all characters at the same moment.
    void ShowStatusIcons(const std::vector<std::int32_t>& icons) const;

    Ref<AnimationContller> changeStateAnimator;
    int charaIndex = -1;
    float movingHealth = 0;
    bool isChangeForbidden = false;
};

/// A side of the battle: who fights, who waits, and how they are. A bar drops when the blow is seen to land, which is
/// later than the rules know of it. Until then the group is out of the way.
class TeamView : public Component {
public:
    bool isPlayer = true;
    std::vector<Ref<TeamSlot>> slots; // the first is that of who fights, also while a supporter stands in
    FIELDS(isPlayer, slots)

    void Update() override;

    /// The blow lands now, although the action has more to come.
    void StartLifeGaugeAnimation() { isReleased = true; }

private:
    void TakeHealth(const TeamManager& team);
    void Tell(const CharacterBase& fighter, std::int32_t before, std::int32_t now) const;

    std::vector<std::int32_t> shownHealth; // by the character's index
    bool isReleased = false, wasLanded = true;
};

class TeamViewManager : public SingletonComponent<TeamViewManager> {
public:
    Ref<TeamView> playerTeam, opponentTeam;
    float HpDangerRate = 0.25f; // up to this part of its health a character's bar is red
    FIELDS(playerTeam, opponentTeam, HpDangerRate)
};
