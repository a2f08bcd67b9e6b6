/*
 * Holds the values that a timeline key acts on, as one plain record for each kind. The variant at
 * the end joins them, and its index is the number that TimelineKey::Type gives as KeyType.
 * MakePayload starts a record with the defaults written here, and JSON or a packed row then fills
 * it in through FIELDS. When packed, each field takes one word, in that order, so adding, removing
 * or moving a field changes how packed blocks are read.
 */
#pragma once

#include "engine/records/EnumNames.hpp"
#include "orvel/References.hpp"

#include <variant>

/// What the keys of an action do, one record for each kind. A packed document holds their values in the order of
/// FIELDS.
namespace Orvel {

/// Full strength all the time.
inline const AnimationCurve ALL = AnimationCurve::Linear(1, 1, 1);

/// Plays a clip on the character, in frames of 1/60 s.
struct Motion {
    // Packed as a name without a reference, unlike an Asset; an empty name is stored as -1 and
    // takes no entry.
    ResourceName animationClip;
    float startFrame = 0, endFrame = 0;
    float headBlendFrame = 0;
    // A curve costs one word, the index of its copy in the curve table; the default ALL is stored
    // like any other, once for each field that has it.
    AnimationCurve headBlendCurve = ALL;
    float tailBlendFrame = 0;
    AnimationCurve tailBlendCurve = ALL;
    FIELDS(animationClip, startFrame, endFrame, headBlendFrame, headBlendCurve, tailBlendFrame, tailBlendCurve)
};

/// Leads the character's animator to a state.
struct State {
    std::string stateName;
    float startingNormalizedTime = 0; // in seconds all the same
    std::int32_t layerId = 0;
    float mergeTime = 0;
    FIELDS(stateName, startingNormalizedTime, layerId, mergeTime)
};

struct Camera {
    ResourceName animationClip;
    float mergeFrame = 0, startFrame = 0, endFrame = 0;
    AnimationCurve offsetX, offsetY, offsetZ;
    float blendFrame = 0;
    AnimationCurve positionBlendCurve = ALL, rotationBlendCurve = ALL, scaleBlendCurve = ALL;
    bool isRandomAnim = false;
    std::int32_t randomAnimSize = 0;
    // Five single fields, since ValueWriter and ValueReader have no overload for a list. Each
    // takes a word of its own: with 19 fields in all a Camera ends at index 29 of the 51 words,
    // and the rest stay 0.
    ResourceName randomAnimCandidate0, randomAnimCandidate1, randomAnimCandidate2, randomAnimCandidate3,
        randomAnimCandidate4;
    std::int32_t randomAnimIndex = -1;
    FIELDS(animationClip, mergeFrame, startFrame, endFrame, offsetX, offsetY, offsetZ, blendFrame, positionBlendCurve,
           rotationBlendCurve, scaleBlendCurve, isRandomAnim, randomAnimSize, randomAnimCandidate0,
           randomAnimCandidate1, randomAnimCandidate2, randomAnimCandidate3, randomAnimCandidate4, randomAnimIndex)
};

struct Effect {
    enum class PrefabType { ParticleSystem, Trail };

    // Packed by the constant's name, so a renamed constant no longer matches what blocks already
    // packed hold, while its number can change.
    Named<PrefabType> prefabType;
    ResourceName prefab;
    float startingFrame = 0;
    bool attachToCamera = false;
    NodeName launcherNode, positionParentNode, rotationParentNode;
    Vector3 offsetPosition, offsetRotation;
    bool stopImmediately = false, forOpponent = false, worldRotation = false;
    FIELDS(prefabType, prefab, startingFrame, attachToCamera, launcherNode, positionParentNode, rotationParentNode,
           offsetPosition, offsetRotation, stopImmediately, forOpponent, worldRotation)
};

// The largest record: its 40 fields fill a packed key to the last word. A further one needs a
// larger TimelineKeyBinary, or Store throws.
struct Projectile {
    enum class MovementSource { PositionCurve, VerocityCurve };
    enum class DirectionType { Forward, Backward, Left, Right, Up, Down, ToTarget, Custom };
    enum class MovementLimitType { None, Close, Middle, Far };

    ResourceName prefab, explosionPrefab;
    NodeName launcherNode, positionParentNode;
    Vector3 offsetPosition;
    bool stopImmediately = false;
    Named<MovementSource> movementSourceType;
    AnimationCurve positionX, positionY, positionZ;
    Named<DirectionType> initialDirectionType;
    Vector3 targetPositionOffset, customInitialDirection;
    Named<MovementLimitType> movementLimitType;
    ResourceName beamPrefab;
    // An Asset keeps its reference when packed, not just its name. On reading, ValueReader leaves
    // it empty unless the reference is an OrvelCurve.
    Asset<OrvelCurve> beamScale;
    // TimelineKey::IsHit counts a projectile only with this set.
    bool useHitbox = false;
    float size = 1;
    std::int32_t hitCount = 1;
    float hitDeltaTime = 0;
    std::int32_t level = -1;
    bool isImmortal = false;
    float damageCoef = 1;
    std::string damageStateName;
    float damageAttackHitStop = 0, damageHitStop = 0;
    ResourceName damageEffect;
    std::int32_t damageSeCueId = -1, damageVoiceCueId = -1;
    bool damageVoiceEverytime = false;
    bool overrideLastDamage = false; // the last hit has values of its own
    // Takes the place of damageCoef in IsLastHitCandidate once overrideLastDamage is set: with
    // damageCoef 1 and lastDamageCoef 0 the projectile is then no candidate.
    float lastDamageCoef = 1;
    std::string lastDamageStateName;
    float lastDamageAttackHitStop = 0, lastDamageHitStop = 0;
    ResourceName lastDamageEffect;
    std::int32_t lastDamageSeCueId = -1, lastDamageVoiceCueId = -1;
    std::int32_t hitboxId = 0;
    bool _isLast = false; // the engine finds the last hit of an action by itself
    FIELDS(prefab, explosionPrefab, launcherNode, positionParentNode, offsetPosition, stopImmediately,
           movementSourceType, positionX, positionY, positionZ, initialDirectionType, targetPositionOffset,
           customInitialDirection, movementLimitType, beamPrefab, beamScale, useHitbox, size, hitCount, hitDeltaTime,
           level, isImmortal, damageCoef, damageStateName, damageAttackHitStop, damageHitStop, damageEffect,
           damageSeCueId, damageVoiceCueId, damageVoiceEverytime, overrideLastDamage, lastDamageCoef,
           lastDamageStateName, lastDamageAttackHitStop, lastDamageHitStop, lastDamageEffect, lastDamageSeCueId,
           lastDamageVoiceCueId, hitboxId, _isLast)

    bool IsLastHitCandidate() const { return (overrideLastDamage ? lastDamageCoef : damageCoef) > 0; }
};

/// An image filter of the camera.
struct Filter {
    // The constant Color is scoped by enum class and so doesn't hide the type Color that the
    // fields below use.
    enum class FilterType { Radial, Gradation, Blackout, Shake, Glare, Aura, Color, MotionBlur };
    enum class BlendMode { Normal, Add, Mul, Sub, HighLight, Screen };
    enum class CalcMode { Circle, Linear };

    Named<FilterType> filterType;
    AnimationCurve centerX, centerY, value, start, end, fade;
    Gradient gradientColor;
    Named<BlendMode> blendMode;
    Named<CalcMode> calcMode;
    bool keepingFilter = false;
    Color color{0, 0, 0, 0};
    // Stored as a Vector3 in the shared vector table and cut back with Flat when read, like scale
    // and offset.
    Vector2 rangeDegree;
    float frequency = 0, frequencyDeflection = 0;
    AnimationCurve rotation;
    float intensity = 1, threshold_f = 1, radius = 1, luminance = 0.42f;
    Vector2 scale{8, 5}, offset{0.25f, 0.5f};
    float blur = 8, timeScale = 0.3f;
    // Here gradient is a Color and goes to the colour table; gradientColor above is a Gradient and
    // goes to the gradient table.
    Color contrast{0, 0, 0, 1}, gradient, brightness{0, 0, 0, 1};
    float saturation = 1;
    FIELDS(filterType, centerX, centerY, value, start, end, fade, gradientColor, blendMode, calcMode, keepingFilter,
           color, rangeDegree, frequency, frequencyDeflection, rotation, intensity, threshold_f, radius, luminance,
           scale, offset, blur, timeScale, contrast, gradient, brightness, saturation)
};

struct Sound {
    enum class CueSheetType {
        Common,
        UniqueSound,
        UniqueVoice,
        SpecialSound,
        SpecialVoice,
        ExtraSound,
        ExtraVoice,
        UltimateSound,
        UltimateVoice,
        System
    };
    enum class StopTrigger { None, ChangeAction };

    Named<CueSheetType> cueSheetType;
    std::int32_t cueId = 0;
    bool isVoice = false;
    Named<StopTrigger> stopTrigger;
    FIELDS(cueSheetType, cueId, isVoice, stopTrigger)
};

struct Material {
    // A plain enum with a fixed int32 type, unlike the Named enums of the other records:
    // materialType is an int32, so it is packed as a number. The order of the constants is
    // therefore part of the format.
    enum Type : std::int32_t { Cloth, Toon, Stage };

    std::int32_t materialType = Cloth;
    Color specular, diffuse, ambient, hemisphere{0.5f, 0.5f, 0.5f, 1}, rim{0.2f, 0.2f, 0.2f, 1},
        glare{0.2f, 0.2f, 0.2f, 1}, auraMask{0.2f, 0.2f, 0.2f, 1}, status{0, 0, 0, 1}, outline{0, 0, 0, 1};
    float diffuseScale = 1, ambientScale = 1;
    Vector3 lightVector{0.7f, 0.7f, 0.7f};
    float specularCoeff = 4, specularPower = 50;
    float reflectionCoeff = 1, reflectionBias = 1, reflectionPower = 1;
    float outlineWidth = 0.001f, outlineBias = 0.5f, outlineZDistance = 0.0001f;
    std::int32_t inlineType = 8, positionType = 3; // how and against what the stencil is compared
    FIELDS(materialType, specular, diffuse, ambient, hemisphere, rim, glare, auraMask, status, outline, diffuseScale,
           ambientScale, lightVector, specularCoeff, specularPower, reflectionCoeff, reflectionBias, reflectionPower,
           outlineWidth, outlineBias, outlineZDistance, inlineType, positionType)
};

struct Wind {
    std::int32_t degree = 0;
    AnimationCurve power;
    FIELDS(degree, power)
};

/// Strikes the target, however far it is.
struct Hitbox {
    NodeName launcherNode;
    std::int32_t hitCount = 1;
    float hitDeltaTime = 0;
    bool isImmortal = false;
    std::string damageStateName;
    float damageAttackHitStop = 0, damageHitStop = 0;
    ResourceName damageEffect;
    std::int32_t damageSeCueId = -1, damageVoiceCueId = -1;
    Vector3 offsetPosition, offsetRotation;
    bool worldRotation = false;
    std::int32_t hitboxId = 0;
    // IsLastHitCandidate asks for more than 0, so with 0 or less the hit is no candidate.
    float damageCoef = 1;
    bool ignoreDeadBranch = false;
    std::string deadBranchAction;
    bool _isLast = false; // the engine finds the last hit of an action by itself
    bool isHitSelf = false;
    FIELDS(launcherNode, hitCount, hitDeltaTime, isImmortal, damageStateName, damageAttackHitStop, damageHitStop,
           damageEffect, damageSeCueId, damageVoiceCueId, offsetPosition, offsetRotation, worldRotation, hitboxId,
           damageCoef, ignoreDeadBranch, deadBranchAction, _isLast, isHitSelf)

    bool IsLastHitCandidate() const { return damageCoef > 0; }
};

/// Moves the character along curves.
struct Position {
    Asset<OrvelCurve> xCurve, yCurve, zCurve;
    AnimationCurve animCurve;
    Vector3 initPos, initRot;
    bool forOpponet = false, initPosEnable = false, initRotEnable = false;
    FIELDS(xCurve, yCurve, zCurve, animCurve, initPos, initRot, forOpponet, initPosEnable, initRotEnable)

    Vector3 EvaluatePosition(float time) const {
        // An axis without a curve gives 0 instead of a null access: with yCurve alone, at 2 for
        // this time, the result is {0, 2, 0}. initPos and animCurve have no part in it.
        const auto evaluate = [time](const Asset<OrvelCurve>& axis) { return axis ? axis->curve.Evaluate(time) : 0; };
        return {evaluate(xCurve), evaluate(yCurve), evaluate(zCurve)};
    }
};

/// Raises an id while its condition holds. Other keys can ask for the id.
struct Evaluator {
    enum class EvaluatorMethod {
        Always,
        Health,
        Energy,
        Distance,
        Trigger,
        Hit,
        Local,
        Initiative,
        LockResult,
        PreviousAction,
        ActionSucceed,
        DistanceState,
        _Reserve_1,
        Dead,
        ActiveChara,
        CameraSide,
        // Numbered on from 1024, so Event is 1025. In a payload the name is packed, so the gap
        // doesn't reach the packed words.
        Delegate = 1024,
        Event
    };
    enum class Sign { Equal, NotEqual, Greater, GreaterEqual, Less, LessEqual };
    enum class TriggerType { None, FrontStep, LeftStep, RightStep, BackStep, StyleAction, Attack };
    // Close, Middle and Far are 1, 2 and 4, one bit each; a further constant after Far would get 5
    // unless it is given a value.
    enum class DistanceFlag { None, Close, Middle, Far = 4 };

    std::int32_t id = 0;
    Named<EvaluatorMethod> method;
    float value = 0;
    Named<Sign> sign;
    Named<TriggerType> type;
    std::int32_t hitboxId = 0;
    bool isLocal = false, isInitiative = false, isNotIdleOrMove = false, isSucceeded = false;
    Named<DistanceFlag> distanceFlag;
    bool isActive = false;
    std::int32_t intValue = 0;
    float floatValue = 0;
    std::string stringValue;
    FIELDS(id, method, value, sign, type, hitboxId, isLocal, isInitiative, isNotIdleOrMove, isSucceeded, distanceFlag,
           isActive, intValue, floatValue, stringValue)
};

/// Goes on with another action, or with the one before.
struct Branch {
    enum class FrameFactor { Frame, Label };

    bool toPrevAction = false;
    // An action's name as plain text. Neither packing nor unpacking checks that the document has
    // it; DocumentRoot::Find gives null for a name it lacks.
    std::string action;
    bool toPrevActionFrame = true; // where it was left
    Named<FrameFactor> frameFactor;
    std::int32_t actionFrame = 0;
    std::string label;
    FIELDS(toPrevAction, action, toPrevActionFrame, frameFactor, actionFrame, label)
};

/// Tells the opponent's character what to do.
struct Opponent {
    enum class Method { SetAction, Pause, Hide, Show };
    enum class Trigger { Enter, Terminate };

    Named<Method> method;
    Named<Trigger> trigger;
    std::int32_t intValue = 0;
    bool booleanValue = false;
    std::string stringValue;
    FIELDS(method, trigger, intValue, booleanValue, stringValue)
};

/// Holds the character and its target together.
struct Lock {
    // Four entries of the vector table, even where they are equal, since Append doesn't merge.
    Vector3 offsetPos, offsetRot, releasePos, releaseRot;
    bool forOpponent = false;
    NodeName baseNodeId, targetNodeId;
    FIELDS(offsetPos, offsetRot, releasePos, releaseRot, forOpponent, baseNodeId, targetNodeId)
};

struct Script {
    // ValueReader tests with dynamic_cast, so an asset of a type derived from OrvelScriptBase is
    // kept as well.
    Asset<OrvelScriptBase> scriptObject;
    FIELDS(scriptObject)
};

/// Slows the battle's clocks. Its own actions are read by them too, so it stays well above 0.
struct Speed {
    AnimationCurve easing;
    FIELDS(easing)
};

// Numbered from Motion = 0 to Speed = 16, as the variant below is indexed; TimelineKey::Type casts
// one to the other. Add a new kind at the end of both lists: in between it would shift the numbers
// of later kinds, which packed keys hold in word 3. The names matter as well, since
// TimelineKey::FromJson finds the kind of a key by them. Invalid has no record, and MakePayload
// gives null for it.
enum class KeyType {
    Invalid = -1,
    Motion,
    State,
    Camera,
    Effect,
    Projectile,
    Filter,
    Sound,
    Material,
    Wind,
    Hitbox,
    Position,
    Evaluator,
    Branch,
    Opponent,
    Lock,
    Script,
    Speed
};

/// In the order of KeyType.
using KeyPayload = std::variant<Motion, State, Camera, Effect, Projectile, Filter, Sound, Material, Wind, Hitbox,
                                Position, Evaluator, Branch, Opponent, Lock, Script, Speed>;

}
