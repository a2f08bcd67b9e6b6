#pragma once

#include "battle/ai/AIGraph.hpp"
#include "data/CosmoType.hpp"
#include "engine/core/Component.hpp"

#include <map>
#include <optional>

class CharacterBase;
class TeamManager;

/// Chooses a side's command by a graph: once a turn it walks from node to node, and the last command that a node could
/// reserve stands. What it leaves to chance it draws from the free source, so it plays on one client only.
class AIEngine : public Component {
public:
    FIELDS()

    /// Goes on with another graph. Without one of this name it keeps what it has.
    void LoadAI(const std::string& name, bool useReset);
    void Execute();

    Ref<TeamManager> SelfTeamManager;

private:
    using Graph = std::shared_ptr<const AISaveData>;

    static constexpr int TRANS_LIMMIT = 2000; // nodes of a turn
    static constexpr std::size_t VARIABLES = 10;

    static Graph ReadGraph(const std::string& name);
    void SwitchAI(std::int32_t id);

    std::int32_t ExecuteNode(std::int32_t index);
    void ExecuteAction(const AIActionData& action);
    void Calculate(const AIActionData& action);
    std::int32_t CheckNextTrans(const std::vector<AITransData>& transitions) const;
    bool CheckTrans(const AITransData& transition) const;
    bool CheckExpression(const AITransData::ExpressionSet& expression) const;

    // The values
    struct Target {
        TeamManager* team = nullptr;
        int position = 0, charaIndex = -1;
    };
    std::int32_t CheckCondition(const AITransData::ConditionSet& set) const;
    std::int32_t AboutCharacter(StateMachineAI::Condition condition, const Target& target, std::int32_t kind) const;
    std::int32_t AboutSkill(StateMachineAI::Condition condition, std::int32_t skillType) const;
    std::int32_t AboutEffect(StateMachineAI::Condition condition, std::int32_t skillType) const;
    Target ToTarget(std::int32_t targetType) const;
    Target ToIndex(std::int32_t teamType, std::int32_t charaIndex) const;
    /// Who would use the skill, and which of its skills that is.
    std::optional<std::pair<int, CosmoType>> ToSkill(std::int32_t skillType) const;

    std::map<std::string, Graph> graphs; // all that were loaded
    Graph SaveData;
    bool IsSwitchAI = false; // the node has handed over to another graph
    std::array<bool, VARIABLES> FlagArray{};
    std::array<std::int32_t, VARIABLES> CounterArray{};
};
