#pragma once

#include "engine/assets/DataAsset.hpp"

#include <array>
#include <string>
#include <vector>

// How the computer decides, as designers draw it: nodes that do something, and transitions between them.

namespace StateMachineAI {

/// A value that a graph asks for. Its arguments are targets, skills or plain numbers.
enum class Condition : std::int32_t {
    All = 0,
    HPRatio = 4096,
    HP,
    WarriorType = 4144,
    Element = 4160,
    ElementDetail,
    SkillElement,
    SkillElementDetail,
    Charge = 4176, // the side's cosmos
    IsFullCharge = 4192,
    ChargeType = 4208,
    SupportType,
    PositionCharacterId = 4224,
    IndexCharacterId,
    PositionStoryCharacterId = 4228,
    IndexStoryCharacterId,
    FrontIndex = 4240,
    Stock = 4256, // who still stands
    Turn = 4272,
    RemaingTurn,
    CharacterIndexToPosition = 4288,
    PositionToCharacterIndex = 4304,
    AttackDamage = 8192,
    Heal,
    CanSkill = 8208,
    ElementAdvantage = 8224,
    NegativeStateAddCount = 8240,
    PositiveStateAddCount,
    BuffAddCount = 8256,
    DebuffAddCount,
    IncreaseSlipValue,
    IncreaseHealthRegenValue,
    PositiveRemoveCount = 8296,
    NegativeRemoveCount,
    CanChange = 8304,
    CanCharge = 8320,
    CanMove,
    DisabledTurn,
    ConditionAttached = 8336,
    ConditionValue,
    // The argument itself; they only differ for whoever draws the graph
    Number = 12288,
    Ratio = 12304,
    ElementFix = 12320,
    ElementDetailFix = 12336,
    Advantage = 12352,
    WarriorTypeFix = 12368,
    SkillEffect = 12384,
    Position = 12400,
    Rand = 16384,
    RandPar,
    Flag = 20480,
    Counter = 20496,
    Zero = 24576,
    One = 24592,
    True = 24608,
    False = 24624
};

}

struct AITransData {
    enum class Comparison : std::int32_t {
        Equal,
        NotEqual,
        GreaterThan,
        GreaterThanOrEqual,
        LessThan,
        LessThanOrEqual
    };
    enum class ExpressionConnectionMode : std::int32_t { AND, OR };

    struct ConditionSet {
        StateMachineAI::Condition Condition = StateMachineAI::Condition::All;
        std::array<std::int32_t, 4> Args{};
        FIELDS(Condition, Args)
    };
    struct ExpressionSet {
        ConditionSet From, To;
        AITransData::Comparison Comparison = AITransData::Comparison::Equal;
        FIELDS(From, To, Comparison)
    };

    std::int32_t NextId = 0; // below 0: the graph ends
    std::vector<ExpressionSet> ExpressionSetList;
    ExpressionConnectionMode ConnectionMode = ExpressionConnectionMode::AND;
    std::int32_t Weight = 1; // below 1: only when no other is open
    FIELDS(NextId, ExpressionSetList, ConnectionMode, Weight)
};

struct AIActionData {
    enum class Action : std::int32_t {
        None,
        SelectCommandA,
        SelectCommandB,
        SelectCommandC,
        SelectCommandCharge,
        SelectCommandSupport1,
        SelectCommandSupport2,
        SelectCommandSwitch1,
        SelectCommandSwitch2,
        FlagOn = 256,
        FlagOff,
        Calculation = 272,
        FlagClear = 288,
        CounterClear,
        SwitchAI = 512,
        Log = 1024
    };
    enum class CalcType : std::int32_t { Assign, Add, Sub, Mul, Div, And, Or, Xor, Not };

    Action AIAction = Action::None;
    std::array<std::int32_t, 4> Args{};
    AITransData::ConditionSet ConditionSet; // what is calculated with
    FIELDS(AIAction, Args, ConditionSet)
};

struct AINodeDeta {
    std::vector<AIActionData> ActionList;
    std::vector<AITransData> TransList;
    FIELDS(ActionList, TransList)
};

/// A graph.
class AISaveData : public DataAsset {
public:
    std::vector<AINodeDeta> NodeList;
    FIELDS(NodeList)

    std::int32_t firstNodeIndex = 0; // below 0 nothing is done
};

/// A transition that names its target.
struct AITransDataDevelop : AITransData {
    std::string TransName;
    FIELDS_OF(AITransData, TransName)
};

struct AINodeDetaDevelop {
    std::string Name;
    std::vector<AIActionData> ActionList;
    std::vector<AITransDataDevelop> TransList;
    FIELDS(Name, ActionList, TransList)
};

/// A graph as people write it, with names for its nodes.
class AISaveDataDevelop : public DataAsset {
public:
    std::vector<AINodeDetaDevelop> NodeList;
    std::string FirstNodeName;
    std::int32_t _FirstNodeIndex = 0; // when no node has that name
    std::int32_t EnableNodeCount = 0; // those behind them are disabled
    FIELDS(NodeList, FirstNodeName, _FirstNodeIndex, EnableNodeCount)

    /// A name that no node has leaves the transition's own number. Disabled nodes can be tried until they are removed.
    AISaveData ToRuntime(bool removeDisableNode = false) const;
};

/// Which graphs a graph can hand over to.
class AIConfig : public DataAsset {
public:
    struct AISwitchData {
        std::string Name;
        std::int32_t Id = 0;
        FIELDS(Name, Id)
    };

    std::vector<AISwitchData> AISwitchTable;
    FIELDS(AISwitchTable)

    /// Empty for none.
    std::string GetSwitchIdName(std::int32_t id) const;
};
