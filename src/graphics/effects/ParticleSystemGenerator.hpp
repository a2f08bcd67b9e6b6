#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/Component.hpp"
#include "engine/loading/Template.hpp"

#include <functional>
#include <vector>

class ParticleSystem;
class Animator;
class TrailRenderer;

/// Shows effects, and keeps those that are over for the next time. An effect ends in two steps: nothing new flies from
/// it, then it goes once all that flies has gone out.
class ParticleSystemGenerator : public Component {
public:
    static constexpr std::int32_t ALWAYS_VISIBLE = 1; // the id of those that can't be hidden
    FIELDS()

    struct Order {
        std::string model; // a file in "templates/"
        Ref<GameObject> owner{};
        Vector3 position{}; // in the world, as the turn
        Quaternion rotation{};
        Ref<GameObject> parent{};
        Vector3 offsetPosition{}; // along the axes of the parent
        Quaternion offsetRotation{};
        Ref<GameObject> rotationParent{};      // it turns with this one, wherever it hangs
        std::function<float()> getDeltaTime{}; // of its own clock; the engine's when empty
        bool autoTerminate = true;             // as soon as nothing flies any more
        float startingTime = 0;
        bool stopImmediately = false;
        std::int32_t customId = -1;
        Color tint{1, 1, 1, 1}; // of what is drawn with materials of magic
        Callback onFinish{};
    };
    /// Nothing when there is no such template; that is logged.
    GameObject* GenerateParticleSystem(Order order);

    /// Where the effect stands in the list of all; it stays there while it is shown. -1 when it isn't from here.
    int GetInstanceId(const GameObject& effect) const;
    /// Absent when none is shown under this id.
    Ref<GameObject> FindInstanceByInstanceId(int instanceId) const;

    void Terminate(const GameObject& effect);
    void TerminateByAll();
    void TerminateByOwner(const GameObject& owner);
    void TerminateByCustomId(std::int32_t customId, const GameObject& owner);
    void SetVisible(const GameObject& effect, bool isVisible);
    void SetVisibilityByAll(bool isVisible);
    void SetVisibilityByCustomId(std::int32_t customId, const GameObject& owner, bool isVisible);
    void SetVisibilityByOwner(const GameObject& owner, bool isVisible);

    void Update() override;
    void LateUpdate() override;

private:
    struct Instance {
        Ref<GameObject> object;
        Order order;
        std::vector<Ref<ParticleSystem>> systems;
        std::vector<Ref<TrailRenderer>> trails;
        std::vector<Ref<Animator>> animators;
        bool isEnding = false;

        /// Nothing flies any more.
        bool IsOver() const;
    };

    Instance* FindSpare(const Order& order);
    void Follow(Instance& instance) const;
    static void End(Instance& instance);
    static void Tint(const Instance& instance);
    static void SetVisible(const Instance& instance, bool isVisible);

    std::vector<Instance> instances; // those that are switched off, or went with their parent, wait for their next use
};
