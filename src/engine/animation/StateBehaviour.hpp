#pragma once

#include "engine/core/TypeTable.hpp"
#include "engine/math/Fields.hpp"
#include "engine/records/Records.hpp"

#include <cstdint>
#include <memory>
#include <string>

class Animator;

struct AnimatorStateInfo {
    std::int32_t shortNameHash = 0;
    float normalizedTime = 1; // goes on past the end
};

/// Told when an animator enters and leaves a state. Each animator has its own, for as long as it has its controller.
/// What the controller file says of it is in its FIELDS.
class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    FIELDS()

    virtual void OnStateEnter([[maybe_unused]] Animator& animator, [[maybe_unused]] const AnimatorStateInfo& state,
                              [[maybe_unused]] int layer) {}
    virtual void OnStateExit([[maybe_unused]] Animator& animator, [[maybe_unused]] const AnimatorStateInfo& state,
                             [[maybe_unused]] int layer) {}
};

/// A behaviour as a controller file names it: {"class": "AutoDisableAnimator", "disableOnExit": true}
struct BehaviourDescription {
    Json said;

    Json ToJson() const { return said; }
    void FromJson(const Json& json) { said = json; }

    /// Throws when no behaviour has that name.
    std::unique_ptr<StateBehaviour> Make(const TypeTable& types) const;
};

template <class... T>
void TypeTable::AddBehaviour() {
    ((behaviourMakers[NameOf(typeid(T))] = [](const Json& said) -> std::unique_ptr<StateBehaviour> {
         auto behaviour = std::make_unique<T>();
         JsonReader().Read(said, *behaviour);
         return behaviour;
     }),
     ...);
}
