#pragma once

#include "data/player/Party.hpp"
#include "scenes/battle/OnlineSelect.hpp"
#include "scenes/characters/NvCharacterPartyIcon.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/framework/WayBack.hpp"

#include <optional>

class CharacterMasterProxy;
struct item_event_special;

/// Three of the party's six are chosen for a battle, which then begins. The others help from outside. A lesson brings a
/// party of its own, in which all is chosen.
class Select6_3 : public SceneBase, public ComesAgain {
public:
    static constexpr const char* TAG = "Select6_3";
    static constexpr std::size_t SELECT_NUM = 3;
    enum class GameMode { Story, Online, Ranking };
    /// In a ranking event the party is stronger for an item, or for more stamina.
    enum class BattleStartType { Normal, UseItem, UseStamina };

    Ref<GameObject> enemySide;                            // of a battle of the story
    std::vector<Ref<NvCharacterPartyIcon>> party;         // six
    std::vector<Ref<NvCharacterTapIcon>> chosen, enemies; // three of each
    Ref<TextExpansion> battleName, recommendTotalPowerText, totalPower, consumptionStamina;
    std::array<Ref<TextExpansion>, 3> enemyCosmoTexts, cosmos; // of each kind
    Ref<ButtonExpansion> nextButton, conditionButton, teamSkillButton, useItemButton, useStaminaButton;
    Ref<Image> boostItemIcon;
    Ref<TextExpansion> boostStaminaText;
    Ref<OnlineSelect> online; // against another player
    Ref<BattleCutin> cutin;
    FIELDS_OF(SceneBase, enemySide, party, chosen, enemies, battleName, recommendTotalPowerText, totalPower,
              consumptionStamina, enemyCosmoTexts, cosmos, nextButton, conditionButton, teamSkillButton, useItemButton,
              useStaminaButton, boostItemIcon, boostStaminaText, online, cutin)
    OPERATIONS(OnClickNext, OnClickCondition, OnClickTeamEffect, OnClickUseItem, OnClickUseStamina)

    /// From the opener: a battle of the story, with a party of the player. With `isPlayDemo` its scenes are told, but
    /// for the one before it, which the opener tells.
    void Setup(std::int32_t storyMasterId, std::int32_t partyIndex, bool isPlayDemo);
    /// Against another player, who is still to be found or linked already.
    void SetupOnline(std::int32_t partyIndex, const OnlineSelect::Wanted& wanted);
    void BeforeLoad(Callback loadEvent) override;
    /// With those whom the player has chosen. The search for an opponent doesn't begin again.
    Callback Again() const override;
    void DoneStart() override;

    void OnClickNext();
    void OnClickCondition();
    void OnClickTeamEffect();
    void OnClickUseItem() { Act(BoostProc(BattleStartType::UseItem)); }
    void OnClickUseStamina() { Act(BoostProc(BattleStartType::UseStamina)); }

protected:
    void DoneEnd() override;

private:
    bool IsOnline() const { return gameMode == GameMode::Online; }
    bool IsLesson() const;
    void ShowStory();
    void ShowOnline();
    const Mirror::Party::PartyInfo& PlayerParty() const;
    std::vector<std::int32_t> ChosenIds() const;
    void ShowEnemies();
    void ShowBoost();
    void TakeLessonParty();
    void TakePlayerParty();
    void ShowParty();
    /// A lesson brings the choice along; and whoever has said that he is ready has made his.
    bool IsFixed() const { return IsLesson() || online->IsReady(); }
    void Select(int slot, bool isHeard = true);
    void Release(std::size_t place);
    std::size_t PartySize() const;
    /// What is wrong with the choice, for the player; empty when it may begin.
    std::string FindFault() const;
    void Start(BattleStartType type);
    Routine CancelSearchProc();
    void OnTimeUp();
    Routine BoostProc(BattleStartType type);
    Routine TeamSkillLessonProc();
    Routine StartProc(BattleStartType type);

    GameMode gameMode = GameMode::Story;
    OnlineSelect::Wanted wanted;
    std::int32_t storyMasterId = 10100400, partyIndex = 0;
    bool isPlayDemo = false;
    RoutineHandle starting;
    std::vector<std::optional<CharacterMasterProxy>> charaArray; // by slot of the party
    std::vector<std::int32_t> selected{-1, -1, -1};              // slots of the party
    std::shared_ptr<const item_event_special> boostItem;         // only in a ranking event
};
