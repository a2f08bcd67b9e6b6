#include "engine/animation/Animator.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// Most screens come and go without an animation of their own.
std::shared_ptr<const AnimatorController> MakeDefaultController() {
    constexpr float SECONDS = 0.1f;
    AnimatorController controller;
    AnimatorLayer& layer = controller.layers.emplace_back();
    for (const char* name : {"", "in", "out"})
        layer.states.push_back({.name = name, .length = SECONDS});
    return std::make_shared<const AnimatorController>(std::move(controller));
}

}

void Animator::Awake() {
    if (controller)
        return;
    if (controllerName.empty()) {
        static const std::shared_ptr<const AnimatorController> defaultController = MakeDefaultController();
        return SetController(defaultController);
    }
    const Content& content = Application::Current().GetScenes().GetContent();
    SetController(std::make_shared<const AnimatorController>(
        FromJsonText<AnimatorController>(content.Read("animators/" + controllerName + ".json"))));
}

void Animator::OnEnable() {
    Application::Current().GetAnimators().Add(*this);
}

void Animator::OnDisable() {
    Application::Current().GetAnimators().Remove(*this);
}

void Animator::SetController(std::shared_ptr<const AnimatorController> value) {
    layers.clear();
    targets.clear();
    parameters.clear();
    overrides = nullptr;
    controller = std::move(value);
    for (const AnimatorParameter& parameter : controller->parameters)
        parameters[parameter.name] = parameter.value;
    for (const AnimatorLayer& layer : controller->layers) {
        layers.push_back({.description = &layer, .weight = layer.weight, .current = {}, .previous = {}});
        if (!layer.states.empty())
            Enter(layers.back(), layer.states.front(), 0, 0);
    }
}

void Animator::SetController(std::shared_ptr<const AnimatorOverrideController> value) {
    SetController(value->controller);
    overrides = std::move(value);
    for (Layer& layer : layers)
        if (layer.current.state)
            Enter(layer, *layer.current.state, 0, 0);
}

const AnimationClip* Animator::FindClip(const std::string& name) const {
    return overrides ? overrides->FindClip(name) : controller->FindClip(name);
}

const Animator::Layer* Animator::FindLayer(int layer) const {
    return layer >= 0 && layer < LayerCount() ? &layers[static_cast<std::size_t>(layer)] : nullptr;
}

void Animator::Play(const std::string& stateName, int layer, float normalizedTime) {
    if (!HasState(stateName, layer))
        return;
    Layer& played = layers[static_cast<std::size_t>(layer)];
    const auto& states = played.description->states;
    Enter(played, *std::ranges::find(states, stateName, &AnimatorState::name), normalizedTime, 0);
}

bool Animator::HasState(const std::string& stateName, int layer) const {
    const Layer* const found = FindLayer(layer);
    return found && std::ranges::count(found->description->states, stateName, &AnimatorState::name) > 0;
}

std::string Animator::CurrentState(int layer) const {
    const Layer* const found = FindLayer(layer);
    return found && found->current.state ? found->current.state->name : "";
}

float Animator::NormalizedTime(int layer) const {
    const Layer* const found = FindLayer(layer);
    return found && found->current.state ? static_cast<float>(found->current.time) : 1;
}

void Animator::SetLayerWeight(int layer, float weight) {
    if (FindLayer(layer))
        layers[static_cast<std::size_t>(layer)].weight = weight;
}

void Animator::SetFloat(const std::string& parameter, float value) {
    if (const auto found = parameters.find(parameter); found != parameters.end())
        found->second = value;
}

float Animator::GetFloat(const std::string& parameter) const {
    const auto found = parameters.find(parameter);
    return found == parameters.end() ? 0 : found->second;
}

float Animator::Playing::Length() const {
    return clip ? clip->length : state ? state->length : 0;
}

void Animator::Enter(Layer& layer, const AnimatorState& state, float normalizedTime, float mixDuration) {
    // A state that was left before its hooks were called never happened.
    if (layer.current.isEntered)
        layer.previous = std::move(layer.current);
    layer.current = {
        .state = &state, .clip = FindClip(state.clip), .time = normalizedTime, .targets = {}, .behaviours = {}};
    layer.current.eventsUntil = normalizedTime > 0 ? normalizedTime : -1;
    for (const auto& make : state.behaviours)
        layer.current.behaviours.push_back(make());
    if (layer.current.clip)
        for (const ClipCurve& curve : layer.current.clip->curves)
            layer.current.targets.push_back(FindTarget(curve));
    layer.mixTime = 0;
    layer.mixDuration = mixDuration;
}

void Animator::Advance(float seconds) {
    for (std::size_t i = 0; i < layers.size(); i++) {
        Layer& layer = layers[i];
        Move(layer.current, seconds * speed);
        FollowTransitions(layer);
        CallHooks(layer, static_cast<int>(i));
        if (!IsActiveAndEnabled() || i >= layers.size())
            return; // a hook switched the animator off, or gave it another controller

        const bool isMixing = layer.mixTime < layer.mixDuration;
        const float share = isMixing ? layer.mixTime / layer.mixDuration : 1;
        if (isMixing) {
            Move(layer.previous, seconds * speed);
            Sample(layer.previous, 1 - share);
            layer.mixTime += seconds * speed;
        }
        Sample(layer.current, share);
        MixLayer(i == 0 ? 1 : layer.weight);
    }
    WritePose();
    for (std::size_t i = 0; i < layers.size(); i++)
        CallEvents(layers[i].current);
}

void Animator::Move(Playing& playing, float seconds) const {
    if (!playing.state)
        return;
    const float length = playing.Length();
    const float factor = playing.state->speedParameter.empty() ? 1 : GetFloat(playing.state->speedParameter);
    playing.time =
        length > 0 ? playing.time + seconds * playing.state->speed * factor / length : std::max(playing.time, 1.0);
}

void Animator::FollowTransitions(Layer& layer) {
    if (!layer.current.state || !layer.current.isEntered)
        return;
    for (const auto* transitions : {&layer.description->anyStateTransitions, &layer.current.state->transitions})
        for (const AnimatorTransition& transition : *transitions) {
            const auto& states = layer.description->states;
            const auto next = std::ranges::find(states, transition.to, &AnimatorState::name);
            if (next == states.end() || !MayFollow(transition, layer.current))
                continue;
            UseTriggers(transition);
            return Enter(layer, *next, 0, transition.duration);
        }
}

bool Animator::MayFollow(const AnimatorTransition& transition, const Playing& current) const {
    const bool isUnconditional = transition.conditions.empty() && transition.exitTime < 0;
    if (isUnconditional || current.time < transition.exitTime)
        return false;
    return std::ranges::all_of(transition.conditions, [this](const AnimatorCondition& condition) {
        const float value = GetFloat(condition.parameter);
        switch (condition.mode) {
        case ConditionMode::If:
            return value != 0;
        case ConditionMode::IfNot:
            return value == 0;
        case ConditionMode::Greater:
            return value > condition.threshold;
        case ConditionMode::Less:
            return value < condition.threshold;
        case ConditionMode::Equals:
            return value == condition.threshold;
        default:
            return value != condition.threshold;
        }
    });
}

void Animator::UseTriggers(const AnimatorTransition& transition) {
    for (const AnimatorCondition& condition : transition.conditions)
        for (const AnimatorParameter& parameter : controller->parameters)
            if (parameter.isTrigger && parameter.name == condition.parameter)
                parameters[parameter.name] = 0;
}

void Animator::CallHooks(Layer& layer, int index) {
    if (std::exchange(layer.current.isEntered, true))
        return;
    const std::shared_ptr<const AnimatorController> kept = controller; // a hook may exchange it
    std::vector<std::unique_ptr<StateBehaviour>> left = std::move(layer.previous.behaviours);
    std::vector<std::unique_ptr<StateBehaviour>> entered = std::move(layer.current.behaviours);
    for (const auto& behaviour : left)
        Guard("state hook", [&] { behaviour->OnStateExit(*this, index); });
    for (const auto& behaviour : entered)
        Guard("state hook", [&] { behaviour->OnStateEnter(*this, index); });
    if (kept == controller)
        layers[static_cast<std::size_t>(index)].current.behaviours = std::move(entered);
}

/// Those that the time has passed, also when it has gone round.
void Animator::CallEvents(Playing& playing) {
    if (!playing.clip || playing.clip->events.empty())
        return;
    const AnimationClip& clip = *playing.clip;
    const double from = std::exchange(playing.eventsUntil, playing.time);
    const double until = clip.isLooping ? playing.time : std::min(playing.time, 1.0);
    const std::vector<ClipEvent> events = clip.events; // a call may exchange the controller
    for (double round = std::max(std::floor(from), 0.0); round <= until; round++)
        for (const ClipEvent& event : events) {
            const double time = round + event.time / clip.length;
            if (time <= from || time > until || (round > 0 && !clip.isLooping))
                continue;
            for (std::size_t i = 0; i < GetGameObject().Components().size(); i++) {
                Component& component = *GetGameObject().Components()[i];
                const auto operation = component.GetType().operations.find(event.operation);
                if (operation != component.GetType().operations.end())
                    Guard("clip event", [&] { operation->second(component, event.Value()); });
            }
        }
}

void Animator::Sample(const Playing& playing, float weight) {
    if (!playing.clip)
        return;
    const AnimationClip& clip = *playing.clip;
    const double normalized = clip.isLooping ? playing.time - std::floor(playing.time) : std::min(playing.time, 1.0);
    const float time = static_cast<float>(normalized) * clip.length;
    for (std::size_t i = 0; i < clip.curves.size(); i++) {
        Target& target = targets[playing.targets[i]];
        target.layerValue += clip.curves[i].curve.Evaluate(time) * weight;
        target.layerWeight += weight;
    }
}

void Animator::MixLayer(float weight) {
    for (Target& target : targets) {
        if (target.layerWeight == 0)
            continue;
        // Where only one of two mixed clips moves a field, the other stands for its first value.
        const float value = target.layerValue + target.initial * (1 - target.layerWeight);
        const float below = target.isMoved ? target.value : target.initial;
        target.value = below + (value - below) * weight;
        target.isMoved = true;
        target.layerValue = target.layerWeight = 0;
    }
}

void Animator::WritePose() {
    for (Target& target : targets) {
        if (!std::exchange(target.isMoved, false))
            continue;
        if (target.field && target.component)
            *target.field = target.value;
        else if (!target.field && target.object)
            target.object->SetActive(target.value > 0.5f);
    }
}

/// A field that does not exist is logged once, and moved nowhere.
std::size_t Animator::FindTarget(const ClipCurve& curve) {
    const std::string key = curve.path + ":" + curve.component + "." + curve.field;
    const auto known = std::ranges::find(targets, key, &Target::key);
    if (known != targets.end())
        return static_cast<std::size_t>(known - targets.begin());
    Target& target = targets.emplace_back();
    target.key = key;
    GameObject* const object = curve.path.empty() ? &GetGameObject() : GetGameObject().Find(curve.path);
    if (object && curve.component == "GameObject" && curve.field == "active") {
        target.object = object;
        target.initial = object->Active();
    } else if (object) {
        std::vector<Component*> candidates{&object->GetTransform()};
        for (const auto& component : object->Components())
            candidates.push_back(component.get());
        for (Component* component : candidates)
            if (!target.field && component->GetType().name == curve.component) {
                target.component = component;
                target.field = component->GetType().findFloat(*component, curve.field);
            }
        target.initial = target.field ? *target.field : 0;
    }
    if (!target.object && !target.field)
        Log("animator", GetGameObject().Name() + " lacks " + key);
    return targets.size() - 1;
}

void Animators::Remove(Animator& animator) {
    std::ranges::replace(running, &animator, static_cast<Animator*>(nullptr)); // it may be its turn just now
}

void Animators::Step(float seconds) {
    for (std::size_t i = 0; i < running.size(); i++)
        if (running[i])
            running[i]->Advance(seconds);
    std::erase(running, nullptr);
}
