#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/rules/Condition.hpp"
#include "battle/rules/ConditionFlag.hpp"
#include "battle/team/RandomGenerator.hpp"
#include "battle/team/VariableCharacterStatus.hpp"
#include "battle/team/VariableTeamStatus.hpp"
#include "data/SCharacterParameter.hpp"
#include "engine/core/Component.hpp"

class TeamManager;

/// The numbers of one side, and the rules that change them each turn and with each hit.
class TeamStatus : public Component, public IEventListener {
public:
    /// What a hit does to the one who is struck.
    enum class DamageReactionType { None, Damaged, Dead, DeadFinish, Dodge, FaintStart, ForceChange, Armor, Error };

    FIELDS()

    void OnReceiveEvent(const EventParam& param) override;

    void UpdateStandbyBegin() { UpdateCosmo(); }
    void UpdateTurnEnd() { UpdateCoolTime(); }

    /// With those who clench.
    int GetAliveCharacterNum() const;
    bool Has(int charaIndex) const { return charaIndex >= 0 && std::size_t(charaIndex) < variableCharaStatus.size(); }
    const SCharacterParameter& BaseStatus(int charaIndex) const {
        return characterBaseStatus.at(std::size_t(charaIndex));
    }
    /// What the conditions of this kind on the character come to.
    float Buff(int charaIndex, Btl::Condition kind) const;
    RandomGenerator& Random() const;

    // The action that the side performs
    const SkillStatus& GetAttackChargeSkillStatus(int charaIndex) const;
    /// Says how it will turn out. The side draws for a critical hit, then the other for a dodge.
    void MarkConditionFlag();

    /// Of a character of this side that was struck. Its health has dropped before.
    DamageReactionType JudgeReaction(int targetCharaIndex);

    /// From 1 to 9.
    std::int32_t GetChargeSkillSpeed(int charaIndex, CosmoType type) const;
    std::int32_t GetChargeSkillSpeedValue(int charaIndex, CosmoType type) const;

    Ref<TeamManager> teamManager;
    std::vector<SCharacterParameter> characterBaseStatus;
    std::vector<VariableCharacterStatus> variableCharaStatus;
    VariableTeamStatus variableTeamStatus;
    ConditionFlag currentConditionFlag;
    bool reservedForceChange = false; // the current action drives the side's active character off the field

private:
    void Init();
    void UpdateCosmo();
    std::int32_t ChooseValidCosmoIndex(const std::vector<std::int32_t>& next);
    void UpdateCoolTime();
};
