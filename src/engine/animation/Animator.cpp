#include "engine/animation/Animator.hpp"

#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/loading/Scenes.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr double NO_MORE_EVENTS = std::numeric_limits<double>::infinity();

/// By its path from the object, or from its first child: there the bodies of characters lie, which can be exchanged.
GameObject* FindTarget(GameObject& object, const std::string& path) {
    if (path.empty())
        return &object;
    GameObject* const found = object.Find(path);
    return found || object.Children().empty() ? found : object.Children().front()->Find(path);
}

}

void Animator::OnEnable() {
    Application::Current().GetAnimators().Add(*this);
}

void Animator::OnDisable() {
    Application::Current().GetAnimators().Remove(*this);
}

void Animator::FollowName() {
    if (followedName == controllerName)
        return;
    followedName = controllerName;
    auto named = std::make_shared<const AnimatorController>(); // has no states, when there is no such file
    Guard("animator", [&] { named = Application::Current().GetAnimators().Load(controllerName); });
    Use(std::move(named), nullptr);
}

void Animator::SetController(std::shared_ptr<const AnimatorController> value) {
    followedName = controllerName;
    Use(std::move(value), nullptr);
}

void Animator::SetController(std::shared_ptr<const AnimatorOverrideController> value) {
    followedName = controllerName;
    Use(value->controller, value);
}

void Animator::Use(std::shared_ptr<const AnimatorController> value,
                   std::shared_ptr<const AnimatorOverrideController> clipsInstead) {
    layers.clear();
    behaviours.clear();
    fields.clear();
    nodes.clear();
    clipTargets.clear();
    parameters.clear();
    controller = std::move(value);
    overrides = std::move(clipsInstead);
    for (const AnimatorParameter& parameter : controller->parameters)
        parameters[parameter.name] = parameter.value;
    for (const AnimatorLayer& layer : controller->layers) {
        layers.push_back({.description = &layer, .weight = layer.weight, .current = {}, .previous = {}});
        if (!layer.states.empty())
            Enter(layers.back(), layer.states.front(), 0, 0);
    }
}

std::shared_ptr<const AnimationClip> Animator::FindClip(const std::string& name) const {
    if (auto replacement = overrides ? overrides->ReplacementOf(name) : nullptr)
        return replacement;
    const auto clip = std::ranges::find(controller->clips, name, &AnimationClip::name);
    return clip == controller->clips.end() ? nullptr : std::shared_ptr<const AnimationClip>(controller, &*clip);
}

const Animator::Layer* Animator::FindLayer(int layer) const {
    return layer >= 0 && layer < LayerCount() ? &layers[static_cast<std::size_t>(layer)] : nullptr;
}

void Animator::Play(const std::string& stateName, int layer, float normalizedTime) {
    CrossFade(stateName, 0, layer, normalizedTime);
}

void Animator::CrossFade(const std::string& stateName, float seconds, int layer, float normalizedTime) {
    if (!HasState(stateName, layer))
        return;
    Layer& played = layers[static_cast<std::size_t>(layer)];
    const AnimatorState& state = *std::ranges::find(played.description->states, stateName, &AnimatorState::name);
    Enter(played, state, normalizedTime, seconds);
    played.previous.eventsUntil = NO_MORE_EVENTS;
}

bool Animator::HasState(const std::string& stateName, int layer) {
    FollowName();
    const Layer* const found = FindLayer(layer);
    return found && std::ranges::count(found->description->states, stateName, &AnimatorState::name) > 0;
}

std::string Animator::CurrentState(int layer) const {
    const Layer* const found = FindLayer(layer);
    return found && found->current.state ? found->current.state->name : "";
}

float Animator::NormalizedTime(int layer) const {
    return CurrentStateInfo(layer).normalizedTime;
}

AnimatorStateInfo Animator::CurrentStateInfo(int layer) const {
    const Layer* const found = FindLayer(layer);
    return found ? found->current.Info() : AnimatorStateInfo();
}

AnimatorStateInfo Animator::Playing::Info() const {
    if (!state)
        return {};
    return {.shortNameHash = HashOf(state->name), .normalizedTime = static_cast<float>(time)};
}

std::int32_t Animator::HashOf(std::string_view stateName) {
    std::uint32_t hash = 2166136261;
    for (const char letter : stateName)
        hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619;
    return static_cast<std::int32_t>(hash);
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

void Animator::Enter(Layer& layer, const AnimatorState& state, float normalizedTime, float mixDuration) {
    // A state that was left before its hooks were called never happened.
    if (layer.current.isEntered)
        layer.previous = std::move(layer.current);
    layer.current = {.state = &state, .clips = {}, .time = normalizedTime};
    if (normalizedTime > 0)
        layer.current.eventsUntil = normalizedTime;
    AddClip(layer.current, state.clip, 0);
    for (const RoundClip& mixed : state.round)
        AddClip(layer.current, mixed.clip, mixed.place);
    layer.mixTime = 0;
    layer.mixDuration = mixDuration;
    layer.isArriving = true;
}

void Animator::AddClip(Playing& playing, const std::string& name, float place) {
    if (const std::shared_ptr<const AnimationClip> clip = FindClip(name))
        playing.clips.push_back({clip, &TargetsOf(clip), place});
}

void Animator::Advance(float seconds) {
    FollowName();
    for (Layer& layer : layers) {
        if (layer.current.isEntered) { // a new state is seen once as it was played
            Move(layer.current, seconds * speed);
            layer.mixTime += seconds * speed;
        }
        if (layer.isArriving)
            Move(layer.previous, seconds * speed);
        FollowTransitions(layer);
    }
    // Hooks and events may play other states, exchange the controller or end the animator, so each starts from scratch.
    for (int layer = 0; layer < LayerCount(); layer++)
        CallEvents(layer, &Layer::previous); // those it passed on its last way
    for (int layer = 0; layer < LayerCount(); layer++)
        CallHooks(layer);
    for (Layer& layer : layers)
        Pose(layer, &layer == &layers.front() ? 1 : layer.weight);
    WritePose();
    for (int layer = 0; layer < LayerCount(); layer++)
        CallEvents(layer, &Layer::current);
}

void Animator::Move(Playing& playing, float seconds) const {
    if (!playing.state)
        return;
    const float length = playing.Clip() ? playing.Clip()->length : playing.state->length;
    const auto parameter = parameters.find(playing.state->speedParameter);
    const float factor = parameter == parameters.end() ? 1 : parameter->second;
    playing.time =
        length > 0 ? playing.time + seconds * playing.state->speed * factor / length : std::max(playing.time, 1.0);
}

void Animator::FollowTransitions(Layer& layer) {
    if (!layer.current.state || layer.isArriving)
        return;
    for (const auto* transitions : {&layer.description->anyStateTransitions, &layer.current.state->transitions})
        for (const AnimatorTransition& transition : *transitions) {
            const auto& states = layer.description->states;
            const auto next = std::ranges::find(states, transition.to, &AnimatorState::name);
            if (next == states.end() || !MayFollow(transition, layer.current))
                continue;
            const auto isTrigger = [this](const AnimatorCondition& condition) { return IsTrigger(condition); };
            const bool leadsBack = &*next == layer.current.state && transitions != &layer.current.state->transitions;
            if (leadsBack && std::ranges::none_of(transition.conditions, isTrigger))
                continue;
            for (const AnimatorCondition& condition : transition.conditions)
                if (IsTrigger(condition))
                    parameters[condition.parameter] = 0;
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
        case ConditionMode::NotEqual:
            return value != condition.threshold;
        }
        return false;
    });
}

bool Animator::IsTrigger(const AnimatorCondition& condition) const {
    const auto parameter = std::ranges::find(controller->parameters, condition.parameter, &AnimatorParameter::name);
    return parameter != controller->parameters.end() && parameter->isTrigger;
}

void Animator::CallHooks(int index) {
    Layer& layer = layers[static_cast<std::size_t>(index)];
    if (std::exchange(layer.current.isEntered, true))
        return;
    const AnimatorStateInfo leftState = layer.previous.Info(), enteredState = layer.current.Info();
    const Behaviours left = BehavioursOf(layer.previous.state), entered = BehavioursOf(layer.current.state);
    for (const auto& behaviour : left)
        Guard("state hook", [&] { behaviour->OnStateExit(*this, leftState, index); });
    for (const auto& behaviour : entered)
        Guard("state hook", [&] { behaviour->OnStateEnter(*this, enteredState, index); });
}

const Animator::Behaviours& Animator::BehavioursOf(const AnimatorState* state) {
    const auto [made, isNew] = behaviours.try_emplace(state);
    if (isNew && state)
        for (const BehaviourDescription& description : state->behaviours)
            Guard("animator",
                  [&] { made->second.push_back(description.Make(Application::Current().GetScenes().Types())); });
    return made->second;
}

/// Those that the time has passed, also when it has gone round; each once at most, however fast the state runs.
void Animator::CallEvents(int index, Playing Layer::* member) {
    Playing& playing = layers[static_cast<std::size_t>(index)].*member;
    const bool isLeft = member == &Layer::previous;
    if (!playing.isEntered || !playing.Clip() || playing.Clip()->events.empty())
        return;
    const std::shared_ptr<const AnimationClip> clip = playing.clips.front().clip; // a call may play another
    const double until = clip->isLooping ? playing.time : std::min(playing.time, 1.0);
    double from = std::exchange(playing.eventsUntil, isLeft ? NO_MORE_EVENTS : until);
    if (clip->isLooping)
        from = std::max(from, until - 1);
    for (double round = std::max(std::floor(from), 0.0); round <= until; round++)
        for (const ClipEvent& event : clip->events) {
            const double time = round + (clip->length > 0 ? event.time / clip->length : 0);
            const bool isPlayed = round == 0 || clip->isLooping;
            if (isPlayed && time > from && time <= until)
                Call(event);
        }
}

void Animator::Call(const ClipEvent& event) {
    bool isHeard = false;
    for (std::size_t i = 0; i < GetGameObject().Components().size(); i++) { // by index: a call may add components
        Component& component = *GetGameObject().Components()[i];
        const auto operation = component.GetType().operations.find(event.operation);
        if (component.IsDestroyed() || operation == component.GetType().operations.end())
            continue;
        isHeard = true;
        Guard(HookName{component.GetType(), event.operation}, [&] { operation->second(component, event.Value()); });
    }
    if (!isHeard)
        Log("animator", GetGameObject().Name() + " has nothing that can " + event.operation);
}

const Animator::Targets& Animator::TargetsOf(const std::shared_ptr<const AnimationClip>& clip) {
    const auto [found, isNew] = clipTargets.try_emplace(clip);
    if (isNew) {
        for (const ClipCurve& curve : clip->curves)
            found->second.fields.push_back(FindField(curve));
        for (const ClipRotation& rotation : clip->rotations)
            found->second.nodes.push_back(FindNode(rotation.path));
    }
    return found->second;
}

/// What does not exist is logged once, and moved nowhere.
std::size_t Animator::FindField(const ClipCurve& curve) {
    const std::string name = curve.path + ":" + curve.component + "." + curve.field;
    const auto known = std::ranges::find(fields, name, &MovedField::name);
    if (known != fields.end())
        return static_cast<std::size_t>(known - fields.begin());
    MovedField target{.name = name, .object = {}, .component = {}, .value = Moved<float>(0)};
    GameObject* const object = FindTarget(GetGameObject(), curve.path);
    if (object && curve.component == "GameObject" && curve.field == "active") {
        target.object = object;
        target.value = Moved<float>(object->Active());
    } else if (object) {
        std::vector<Component*> candidates{&object->GetTransform()};
        for (const auto& component : object->Components())
            candidates.push_back(component.get());
        for (Component* component : candidates)
            if (!target.field && component->GetType().name == curve.component) {
                target.component = component;
                target.field = component->GetType().findFloat(*component, curve.field);
            }
        target.value = Moved<float>(target.field ? *target.field : 0);
    }
    if (!target.object && !target.field)
        Log("animator", GetGameObject().Name() + " lacks " + name);
    fields.push_back(std::move(target));
    return fields.size() - 1;
}

std::size_t Animator::FindNode(const std::string& path) {
    const auto known = std::ranges::find(nodes, path, &MovedNode::path);
    if (known != nodes.end())
        return static_cast<std::size_t>(known - nodes.begin());
    GameObject* const object = FindTarget(GetGameObject(), path);
    if (!object)
        Log("animator", GetGameObject().Name() + " lacks " + path);
    Transform* const node = object ? &object->GetTransform() : nullptr;
    nodes.push_back({path, node, Moved<Quaternion>(node ? node->localRotation : Quaternion())});
    return nodes.size() - 1;
}

void Animator::Pose(Layer& layer, float weight) {
    const float share = layer.mixTime < layer.mixDuration ? layer.mixTime / layer.mixDuration : 1;
    const bool isArriving = std::exchange(layer.isArriving, share < 1);
    if (std::exchange(layer.posedWeight, weight) == 0 && weight == 0)
        return; // else what it moved last goes back once
    if (isArriving)
        Sample(layer.previous, 1 - share);
    Sample(layer.current, share);
    for (MovedField& target : fields)
        target.value.EndLayer(weight);
    for (MovedNode& target : nodes)
        target.rotation.EndLayer(weight);
}

void Animator::Sample(const Playing& playing, float weight) {
    if (playing.state && !playing.state->round.empty())
        SampleRound(playing, weight);
    else if (playing.Clip())
        Sample(playing.clips.front(), playing.time, weight);
}

/// The nearer a clip lies to the place that is asked for, the more it counts. Next to none of them, two share it.
void Animator::SampleRound(const Playing& playing, float weight) {
    const float share = std::clamp(GetFloat(playing.state->shareParameter), 0.0f, 1.0f);
    const float place = GetFloat(playing.state->placeParameter);
    const float gap = 1 / static_cast<float>(std::max<std::size_t>(playing.clips.size(), 1)); // they lie evenly
    for (const PlayedClip& played : playing.clips) {
        const float distance = std::abs(std::remainder(place - played.place, 1.0f));
        Sample(played, playing.time, weight * share * std::max(1 - distance / gap, 0.0f));
    }
}

void Animator::Sample(const PlayedClip& played, double normalizedTime, float weight) {
    const AnimationClip& clip = *played.clip;
    const double normalized =
        clip.isLooping ? normalizedTime - std::floor(normalizedTime) : std::min(normalizedTime, 1.0);
    const float time = static_cast<float>(normalized) * clip.length;
    for (std::size_t i = 0; i < clip.curves.size(); i++)
        fields[played.targets->fields[i]].value.Sample(clip.curves[i].curve.Evaluate(time), weight);
    const float period = clip.isLooping ? clip.length : 0;
    for (std::size_t i = 0; i < clip.rotations.size(); i++)
        nodes[played.targets->nodes[i]].rotation.Sample(clip.rotations[i].poses.Evaluate(time, period), weight);
}

void Animator::WritePose() {
    for (MovedNode& target : nodes)
        if (const Quaternion* const rotation = target.rotation.Take(); rotation && target.node)
            target.node->localRotation = *rotation;
    for (std::size_t i = 0; i < fields.size(); i++) { // by index: what is switched on may play another state
        MovedField& target = fields[i];
        const float* const value = target.value.Take();
        if (!value)
            continue;
        if (target.field && target.component)
            *target.field = *value;
        else if (GameObject* const object = target.object.Get())
            object->SetActive(*value > 0.5f);
    }
}
