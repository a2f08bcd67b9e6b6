#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/math/Gradient.hpp"

#include <string>

class OrvelEngine;

/// A template or a clip. It is looked for when a key uses it.
struct ResourceName {
    std::string name;

    Json ToJson() const { return name; }
    void FromJson(const Json& json) { JsonReader().Read(json, name); }
};

/// A node of a character's body, such as "b_C_Chest". "Null" is the character itself.
struct NodeName {
    std::string name = "Null";

    Json ToJson() const { return name; }
    void FromJson(const Json& json) { JsonReader().Read(json, name); }
};

/// A curve that several keys share.
class OrvelCurve : public DataAsset {
public:
    AnimationCurve curve;
    FIELDS(curve)
};

/// Where in the life of a key it is called.
struct KeyHandlingFlag {
    static constexpr std::uint32_t OnEnter = 1, // the first time since it was armed
        OnHead = 2,                             // its start was crossed
        OnBody = 4,                             // within its range
        OnSkip = 16,                            // one step led from before it to behind it
        OnTerminate = 32, Passed = OnEnter | OnSkip;
};

/// A command that actions give, with its settings.
class OrvelScriptBase : public DataAsset {
public:
    /// The command can keep a number from one call to the next.
    virtual void OnInvoke([[maybe_unused]] OrvelEngine& engine, [[maybe_unused]] std::uint32_t handlingFlag,
                          [[maybe_unused]] std::int32_t& temporaryValue) const {}
};
