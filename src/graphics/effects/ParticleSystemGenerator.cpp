#include "graphics/effects/ParticleSystemGenerator.hpp"

#include "engine/animation/Animator.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Log.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/TrailRenderer.hpp"

#include <algorithm>

ParticleSystemGenerator::Instance* ParticleSystemGenerator::FindSpare(const Order& order) {
    const auto found = std::ranges::find_if(instances, [&](const Instance& instance) {
        return instance.object && !instance.object->Active() && instance.order.model == order.model;
    });
    return found == instances.end() ? nullptr : &*found;
}

GameObject* ParticleSystemGenerator::GenerateParticleSystem(Order order) {
    GameObject& parent = order.parent ? *order.parent : GetGameObject();
    Instance* instance = FindSpare(order);
    if (!instance) {
        GameObject* made = nullptr;
        Guard("effect " + order.model, [&] { made = &Instantiate(Template<GameObject>{order.model}, parent); });
        if (!made)
            return nullptr;
        made->SetActive(false);
        const auto gone = std::ranges::find_if(instances, [](const Instance& other) { return !other.object; });
        instance = gone == instances.end() ? &instances.emplace_back() : &*gone;
        *instance = {.object = made};
        for (ParticleSystem* const system : made->GetInChildren<ParticleSystem>(true))
            instance->systems.push_back(system);
        for (TrailRenderer* const trail : made->GetInChildren<TrailRenderer>(true))
            instance->trails.push_back(trail);
        for (Animator* const animator : made->GetInChildren<Animator>(true))
            instance->animators.push_back(animator);
    }
    GameObject& object = *instance->object;
    object.SetParent(parent);
    Transform& transform = object.GetTransform();
    transform.SetPosition(order.position);
    transform.SetRotation(order.rotation);
    transform.SetLocalPosition(transform.LocalPosition() + order.offsetPosition);
    transform.localRotation = transform.localRotation * order.offsetRotation;
    instance->order = std::move(order);
    instance->isEnding = false;
    SetVisible(*instance, true);
    Tint(*instance);
    object.SetActive(true);
    constexpr int STEPS = 60; // what has flown off by now is of all ages
    for (int step = 0; step < STEPS && instance->order.startingTime > 0; step++)
        for (const Ref<ParticleSystem>& system : instance->systems)
            system->Simulate(instance->order.startingTime / STEPS);
    return &object;
}

bool ParticleSystemGenerator::Instance::IsOver() const {
    return std::ranges::all_of(systems, [](const auto& system) { return !system || system->IsStopped(); }) &&
           std::ranges::all_of(trails, [](const auto& trail) { return !trail || trail->IsGone(); });
}

void ParticleSystemGenerator::Update() {
    std::vector<Callback> finished;
    for (Instance& instance : instances) {
        if (!instance.object || !instance.object->Active())
            continue;
        Follow(instance);
        // What is hidden with its bearer would begin anew when that one comes back.
        const bool isOver = instance.IsOver() || !instance.object->ActiveInHierarchy();
        const bool endsByItself = instance.order.autoTerminate && !instance.systems.empty();
        if (instance.isEnding ? isOver || instance.order.stopImmediately : isOver && endsByItself) {
            instance.object->SetActive(false);
            finished.push_back(std::exchange(instance.order.onFinish, {}));
        }
    }
    for (const Callback& onFinish : finished) // which may ask for new ones
        onFinish();
}

void ParticleSystemGenerator::LateUpdate() {
    for (const Instance& instance : instances)
        if (const Ref<GameObject>& turned = instance.order.rotationParent;
            turned && instance.object && instance.object->Active())
            instance.object->GetTransform().SetRotation(turned->GetTransform().Rotation() *
                                                        instance.order.offsetRotation);
}

/// In the time of whoever has ordered it. A frame without time stands still.
void ParticleSystemGenerator::Follow(Instance& instance) const {
    const float frame = Clock().DeltaTime();
    const float own = instance.order.getDeltaTime ? instance.order.getDeltaTime() : frame;
    const float speed = frame > 0 ? own / frame : 0;
    for (const Ref<ParticleSystem>& system : instance.systems)
        if (system)
            system->simulationSpeed = speed;
    for (const Ref<TrailRenderer>& trail : instance.trails)
        if (trail)
            trail->simulationSpeed = speed;
    for (const Ref<Animator>& animator : instance.animators)
        if (animator)
            animator->speed = speed;
}

void ParticleSystemGenerator::End(Instance& instance) {
    if (!instance.object || !instance.object->Active() || std::exchange(instance.isEnding, true))
        return;
    for (const Ref<ParticleSystem>& system : instance.systems)
        if (system)
            system->Stop();
    for (const Ref<TrailRenderer>& trail : instance.trails)
        if (trail)
            trail->emitting = false;
    if (instance.order.stopImmediately) // the next frame takes it away, and whatever went with it is gone in this one
        SetVisible(instance, false);
}

int ParticleSystemGenerator::GetInstanceId(const GameObject& effect) const {
    const auto found =
        std::ranges::find(instances, &effect, [](const Instance& instance) { return instance.object.Get(); });
    return found == instances.end() ? -1 : int(found - instances.begin());
}

Ref<GameObject> ParticleSystemGenerator::FindInstanceByInstanceId(int instanceId) const {
    const bool exists = instanceId >= 0 && instanceId < int(instances.size());
    const Ref<GameObject> found = exists ? instances[std::size_t(instanceId)].object : Ref<GameObject>();
    return found && found->Active() ? found : Ref<GameObject>();
}

void ParticleSystemGenerator::Terminate(const GameObject& effect) {
    if (const int id = GetInstanceId(effect); id >= 0)
        End(instances[std::size_t(id)]);
}

void ParticleSystemGenerator::TerminateByAll() {
    std::ranges::for_each(instances, End);
}

void ParticleSystemGenerator::TerminateByOwner(const GameObject& owner) {
    for (Instance& instance : instances)
        if (instance.order.owner.Get() == &owner)
            End(instance);
}

void ParticleSystemGenerator::TerminateByCustomId(std::int32_t customId, const GameObject& owner) {
    for (Instance& instance : instances)
        if (instance.order.owner.Get() == &owner && instance.order.customId == customId)
            End(instance);
}

void ParticleSystemGenerator::Tint(const Instance& instance) {
    const Color tint = instance.order.tint;
    for (MeshRenderer* const renderer : instance.object->GetInChildren<MeshRenderer>(true))
        if (!renderer->materials.empty() && renderer->materials.front().starts_with("magic"))
            for (const std::shared_ptr<Material>& material : renderer->OwnMaterials())
                if (material->name.starts_with("magic"))
                    material->values["_Tint"] = {tint.r, tint.g, tint.b, tint.a};
}

void ParticleSystemGenerator::SetVisible(const Instance& instance, bool isVisible) {
    if (instance.object && (isVisible || instance.order.customId != ALWAYS_VISIBLE))
        for (MeshRenderer* const renderer : instance.object->GetInChildren<MeshRenderer>(true))
            renderer->SetEnabled(isVisible);
}

void ParticleSystemGenerator::SetVisibilityByAll(bool isVisible) {
    for (const Instance& instance : instances)
        SetVisible(instance, isVisible);
}

void ParticleSystemGenerator::SetVisibilityByOwner(const GameObject& owner, bool isVisible) {
    for (const Instance& instance : instances)
        if (instance.order.owner.Get() == &owner)
            SetVisible(instance, isVisible);
}

void ParticleSystemGenerator::SetVisibilityByCustomId(std::int32_t customId, const GameObject& owner, bool isVisible) {
    for (const Instance& instance : instances)
        if (instance.order.owner.Get() == &owner && instance.order.customId == customId)
            SetVisible(instance, isVisible);
}

void ParticleSystemGenerator::SetVisible(const GameObject& effect, bool isVisible) {
    if (const int id = GetInstanceId(effect); id >= 0)
        SetVisible(instances[std::size_t(id)], isVisible);
}
