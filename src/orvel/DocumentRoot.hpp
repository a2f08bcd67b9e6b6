#pragma once

#include "engine/records/FileRecords.hpp"
#include "orvel/KeyPayloads.hpp"

namespace Orvel {

constexpr float FRAMES_PER_SECOND = 60;

/// A range of frames. In a written document also the first alone: 20 for [20, 21].
struct SIntRange {
    std::int32_t start = 0, end = 1;

    Json ToJson() const { return JsonArray{std::int64_t(start), std::int64_t(end)}; }
    void FromJson(const Json& written);
};

/// Something that an action does within a range of frames. In a written document it bears the name of its kind:
///
///     {"frameRange": 20, "Hitbox": {"damageStateName": "DmgStand"}}
struct TimelineKey {
    enum class EvaluationMethod { None, Include, Exclude };
    enum class TerminationTrigger { KeyEnd, ChangeAction };
    enum class OperatableSide { Both, PlayerOnly, OpponentOnly };

    std::int32_t slot = 0; // keys of one start come in this order
    SIntRange frameRange;
    Named<EvaluationMethod> evaluationMethod; // plays only while the evaluator's id is raised, or while it isn't
    std::int32_t evaluatorId = 0;
    bool onceOnly = false; // not again until another action has been played
    Named<TerminationTrigger> terminationTrigger;
    Named<OperatableSide> operatableSide;
    std::int32_t overrideId = -1;         // by which a later document replaces what the key does
    std::int32_t customConditionFlag = 0; // the forms of the character that have the key; 0 for all
    bool forDevelop = false;              // isn't packed
    FIELDS(slot, frameRange, evaluationMethod, evaluatorId, onceOnly, terminationTrigger, operatableSide, overrideId,
           customConditionFlag, forDevelop)

    std::shared_ptr<const KeyPayload> payload; // absent when the kind is unknown: then the key does nothing

    /// What the key does; nothing when it is of another kind.
    template <class T>
    const T* As() const {
        return std::get_if<T>(payload.get());
    }
    /// It strikes.
    bool IsHit() const;
    /// It can be the one that hurts: the last of its action.
    bool IsLastHitCandidate() const;

    KeyType Type() const { return payload ? KeyType(payload->index()) : KeyType::Invalid; }
    /// Throws when it has no kind.
    void FromJson(const Json& written);
};

struct TimelineLabel {
    enum class Method { None, Loop, Stop, Skip };

    std::string name;
    SIntRange frameRange;
    Named<Method> method;
    FIELDS(name, frameRange, method)
};

struct Action {
    enum class OverrideMethod { All, Key };

    std::int32_t id = -1;
    std::string name;
    bool loop = false;
    std::int32_t frameCount = 60;
    ReadableList<TimelineKey> keys;
    ReadableList<TimelineLabel> labels;
    std::string importActionName;         // whose keys it plays too
    Named<OverrideMethod> overrideMethod; // of an earlier document's action with the same id
    FIELDS(id, name, loop, frameCount, keys, labels, importActionName, overrideMethod)
};

/// The actions of a character.
struct DocumentRoot {
    ReadableList<Action> actions;
    FIELDS(actions)

    /// The first one that fits; nothing when there is none.
    const Action* Find(std::int32_t id) const;
    const Action* Find(const std::string& name) const;

    /// Lays a later document over this one.
    void OverrideActions(const DocumentRoot& src);
};

/// A record of this kind with its defaults; nothing for an unknown one.
std::shared_ptr<KeyPayload> MakePayload(std::int32_t type);

}
