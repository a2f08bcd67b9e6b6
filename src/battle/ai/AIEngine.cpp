/*
 * Walks a graph of nodes to pick a command. Execute starts at the first node; ExecuteNode runs
 * that node's actions and then asks CheckNextTrans for the next one, until there is none or the
 * limit is reached. Actions reserve commands, change the flags and counters, or switch to another
 * graph, and the transitions read those same variables through CheckCondition. Flags and counters
 * are not cleared between walks, so a graph can remember things from one to the next.
 */
#include "battle/ai/AIEngine.hpp"

#include "battle/team/TeamManager.hpp"
#include "engine/core/Log.hpp"
#include "engine/math/FreeRandom.hpp"

#include <algorithm>

using Action = AIActionData::Action;

namespace {

/// Nothing when there is no such file.
std::shared_ptr<const DataAsset> Load(const std::string& name) {
    std::shared_ptr<const DataAsset> data;
    Guard("AI " + name, [&] { data = Asset<DataAsset>::Load("ai/" + name).Get(); });
    return data;
}

std::int32_t Wrap(std::int64_t value) {
    // Keeps the low 32 bits, so 2147483647 + 1 becomes -2147483648. Working in 64 bits first
    // avoids signed overflow, also for the lowest number divided by -1.
    return std::int32_t(std::uint32_t(std::uint64_t(value)));
}

std::int32_t Calculated(AIActionData::CalcType type, std::int32_t counter, std::int32_t value) {
    const std::int64_t wide = counter;
    switch (type) {
    case AIActionData::CalcType::Assign:
        return value;
    case AIActionData::CalcType::Add:
        return Wrap(wide + value);
    case AIActionData::CalcType::Sub:
        return Wrap(wide - value);
    case AIActionData::CalcType::Mul:
        return Wrap(wide * value);
    case AIActionData::CalcType::Div:
        return value == 0 ? 0 : Wrap(wide / value);
    case AIActionData::CalcType::And:
        return counter & value;
    case AIActionData::CalcType::Or:
        return counter | value;
    case AIActionData::CalcType::Xor:
        return counter ^ value;
    case AIActionData::CalcType::Not:
        return ~counter;
    }
    return counter;
}

}

AIEngine::Graph AIEngine::ReadGraph(const std::string& name) {
    const std::shared_ptr<const DataAsset> data = Load(name);
    if (const auto* const written = dynamic_cast<const AISaveDataDevelop*>(data.get()))
        return std::make_shared<AISaveData>(written->ToRuntime());
    return std::dynamic_pointer_cast<const AISaveData>(data);
}

void AIEngine::LoadAI(const std::string& name, bool useReset) {
    if (name.empty() || name == "null")
        return;
    const auto [found, isNew] = graphs.try_emplace(name);
    // A failed load stays in the map as an empty entry, so a name is read from its file just once,
    // whether it was found or not.
    if (isNew)
        found->second = ReadGraph(name);
    if (!found->second)
        return;
    SaveData = found->second;
    if (useReset) {
        FlagArray = {};
        CounterArray = {};
    }
}

void AIEngine::SwitchAI(std::int32_t id) {
    if (const auto config = std::dynamic_pointer_cast<const AIConfig>(Load("AIConfig")))
        LoadAI(config->GetSwitchIdName(id), false);
    // Set even when no graph was found: the walk then begins the present graph again from its
    // first node. Flags and counters survive a switch either way.
    IsSwitchAI = true;
}

void AIEngine::Execute() {
    std::int32_t index = SaveData ? SaveData->firstNodeIndex : -1;
    for (int nodes = 0; nodes < TRANS_LIMMIT; nodes++) {
        if (!SaveData || index < 0 || std::size_t(index) >= SaveData->NodeList.size())
            return;
        index = ExecuteNode(index);
    }
    // The limit covers the whole walk, across switches. An index still open here means that it was
    // cut short, while a walk that ended by itself leaves -1.
    if (index >= 0)
        Log("AI", "AIが無限ループに陥っている可能性があります");
}

std::int32_t AIEngine::ExecuteNode(std::int32_t index) {
    const Graph graph = SaveData; // an action may change it
    const AINodeDeta& node = graph->NodeList[std::size_t(index)];
    for (const AIActionData& action : node.ActionList)
        ExecuteAction(action);
    // After a switch the old node's transitions are passed over and the new graph begins at its
    // first node, though the node's remaining actions have still run. Clearing the mark here keeps
    // the next node from starting over as well.
    return std::exchange(IsSwitchAI, false) ? SaveData->firstNodeIndex : CheckNextTrans(node.TransList);
}

void AIEngine::ExecuteAction(const AIActionData& action) {
    CommandLauncher& launcher = *SelfTeamManager->command;
    const auto number = std::size_t(action.Args[0]);
    switch (action.AIAction) {
    case Action::SelectCommandA:
    case Action::SelectCommandB:
    case Action::SelectCommandC:
        // The subtraction needs the three SelectCommand actions to be consecutive and in the order
        // of CosmoType. Support and switch work alike, but count from 1.
        launcher.ReserveCommand_ChargeSkill(CosmoType(int(action.AIAction) - int(Action::SelectCommandA)));
        break;
    case Action::SelectCommandCharge:
        launcher.ReserveCommand_Charge();
        break;
    case Action::SelectCommandSupport1:
    case Action::SelectCommandSupport2:
        launcher.ReserveCommand_SupportSkill(int(action.AIAction) - int(Action::SelectCommandSupport1) + 1);
        break;
    case Action::SelectCommandSwitch1:
    case Action::SelectCommandSwitch2:
        launcher.ReserveCommand_Change(int(action.AIAction) - int(Action::SelectCommandSwitch1) + 1);
        break;
    case Action::FlagOn:
    case Action::FlagOff:
        if (number < VARIABLES)
            FlagArray[number] = action.AIAction == Action::FlagOn;
        break;
    case Action::Calculation:
        Calculate(action);
        break;
    case Action::FlagClear:
        FlagArray = {};
        break;
    case Action::CounterClear:
        CounterArray = {};
        break;
    case Action::SwitchAI:
        SwitchAI(action.Args[0]);
        break;
    case Action::None:
    case Action::Log:
        break;
    }
}

void AIEngine::Calculate(const AIActionData& action) {
    const std::int32_t value = CheckCondition(action.ConditionSet);
    if (const auto number = std::size_t(action.Args[0]); number < VARIABLES)
        CounterArray[number] = Calculated(AIActionData::CalcType(action.Args[1]), CounterArray[number], value);
}

/// One of the open transitions, by their weights.
std::int32_t AIEngine::CheckNextTrans(const std::vector<AITransData>& transitions) const {
    // Transitions with a weight of 1 or more go first; those below 1 get their turn, with equal
    // chances, when none of the first is open. With open weights 3 and 1 the sum is 4: a draw of 0
    // to 2 takes the first, 3 the second. If nothing is open the result is -1, which ends the
    // walk.
    for (const bool isFallback : {false, true}) {
        std::vector<const AITransData*> open;
        std::int32_t sum = 0;
        for (const AITransData& transition : transitions)
            if (isFallback == (transition.Weight < 1) && CheckTrans(transition)) {
                open.push_back(&transition);
                sum += isFallback ? 1 : transition.Weight;
            }
        std::int32_t drawn = open.empty() ? 0 : FreeRandom::Next(0, sum);
        for (const AITransData* const transition : open)
            if ((drawn -= isFallback ? 1 : transition->Weight) < 0)
                return transition->NextId;
    }
    return -1;
}

bool AIEngine::CheckTrans(const AITransData& transition) const {
    const auto holds = [this](const AITransData::ExpressionSet& expression) { return CheckExpression(expression); };
    const auto& expressions = transition.ExpressionSetList;
    // The test for an empty list matters for the OR mode, where any_of over nothing would be false
    // and the transition could not open.
    return expressions.empty() || (transition.ConnectionMode == AITransData::ExpressionConnectionMode::AND
                                       ? std::ranges::all_of(expressions, holds)
                                       : std::ranges::any_of(expressions, holds));
}

bool AIEngine::CheckExpression(const AITransData::ExpressionSet& expression) const {
    if (expression.From.Condition == StateMachineAI::Condition::All)
        return true;
    // An absent value often arrives as -1, so LessThan may hold for something that does not exist.
    const std::int32_t from = CheckCondition(expression.From), to = CheckCondition(expression.To);
    switch (expression.Comparison) {
    case AITransData::Comparison::Equal:
        return from == to;
    case AITransData::Comparison::NotEqual:
        return from != to;
    case AITransData::Comparison::GreaterThan:
        return from > to;
    case AITransData::Comparison::GreaterThanOrEqual:
        return from >= to;
    case AITransData::Comparison::LessThan:
        return from < to;
    case AITransData::Comparison::LessThanOrEqual:
        return from <= to;
    }
    return false;
}
