#include "battle/action/OrvelEngine.hpp"

#include "assets/OnWorker.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/core/FrameClock.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr std::int32_t IDLE_ID = 0;

/// The last moment that still lies within a range.
float Before(std::int32_t end) {
    return std::nextafter(float(end), 0.0f);
}

void LogFault(const std::string& text) {
    Log("OrvelEngine", text);
}

std::shared_ptr<const Orvel::DocumentRoot> Merge(std::shared_ptr<const Orvel::DocumentRoot> base,
                                                 std::shared_ptr<const Orvel::DocumentRoot> later) {
    if (!base)
        return later;
    auto merged = std::make_shared<Orvel::DocumentRoot>(*base);
    merged->OverrideActions(*later);
    return merged;
}

}

void OrvelEngine::Awake() {
    chara = GetGameObject().Get<CharacterBase>();
}

/// Who leaves the field does nothing more: what its keys began ends now.
void OrvelEngine::OnDisable() {
    currentOverFrame = hitStopTimer = 0;
    isAway = true;
    if (documentRoot && documentRoot->Find(IDLE))
        Play(IDLE);
}

Routine OrvelEngine::LoadDocuments() {
    auto unpacked = std::make_shared<std::shared_ptr<const Orvel::DocumentRoot>>();
    co_yield OnWorker(GetGameObject().Name(), [unpacked, documents = orvelDocuments] {
        for (const Asset<Orvel::DocumentHolder>& document : documents)
            if (const std::shared_ptr<const Orvel::DocumentHolder> holder = document.Get())
                Guard("actions " + document.Name(), [&] { *unpacked = Merge(*unpacked, holder->Unpack()); });
    });
    std::shared_ptr<const Orvel::DocumentRoot> merged = *unpacked;
    if (!merged || !merged->Find(IDLE_ID)) {
        LogFault("there is no idle action for " + GetGameObject().Name());
        auto repaired =
            merged ? std::make_shared<Orvel::DocumentRoot>(*merged) : std::make_shared<Orvel::DocumentRoot>();
        repaired->actions.push_back({.id = IDLE_ID, .name = IDLE, .loop = true});
        merged = repaired;
    }
    documentRoot = merged;
    if (const Action* const idle = documentRoot->Find(IDLE))
        TransitionAction(*idle, 0);
}

/// Without a single key there is nothing to do.
bool OrvelEngine::HasDocuments() const {
    return documentRoot && std::ranges::any_of(documentRoot->actions, [](const Action& action) {
               return std::ranges::any_of(action.keys, [](const auto& key) { return key.payload != nullptr; });
           });
}

void OrvelEngine::Update() {
    isAway = false;
    const float seconds = DeltaTime();
    if (hitStopTimer > 0)
        hitStopTimer -= seconds;
    else
        Step(seconds * Orvel::FRAMES_PER_SECOND);
}

float OrvelEngine::DeltaTime() const {
    if (!chara || !chara->teamManager)
        return fixedTimeMode ? 1 / Orvel::FRAMES_PER_SECOND : getDeltaTime ? getDeltaTime() : Clock().DeltaTime();
    return chara->teamManager->DeltaTime();
}

// Beginning an action

const Orvel::Action* OrvelEngine::FindAction(const std::string& name) const {
    const Action* const found = documentRoot ? documentRoot->Find(name) : nullptr;
    if (!found)
        LogFault(documentRoot ? "Action " + name + " is not found." : "Document is not loaded.");
    return found;
}

void OrvelEngine::Play(const std::string& actionName, int startFrame) {
    addedActions.clear();
    SetAction(actionName, float(startFrame));
}

const std::string& OrvelEngine::GetActionName() const {
    static const std::string NONE;
    return currentAction ? currentAction->name : NONE;
}

void OrvelEngine::SetAction(const std::string& actionName, float frame) {
    if (const Action* const action = FindAction(actionName))
        TransitionAction(*action, frame);
}

void OrvelEngine::SetAction(std::int32_t actionId, float frame) {
    if (const Action* const action = documentRoot ? documentRoot->Find(actionId) : nullptr)
        TransitionAction(*action, frame);
    else
        LogFault("Action " + std::to_string(actionId) + " is not found.");
}

void OrvelEngine::SetAction(const std::string& actionName, const std::string& labelName) {
    const Action* const action = FindAction(actionName);
    if (!action)
        return;
    const auto label = std::ranges::find(action->labels, labelName, &Label::name);
    if (label == action->labels.end())
        LogFault("Action " + actionName + " Label " + labelName + " is not found.");
    else
        TransitionAction(*action, float(label->frameRange.start));
}

void OrvelEngine::AddBranchAction(const std::string& actionName) {
    if (const Action* const action = FindAction(actionName))
        addedActions.push_back(action);
}

void OrvelEngine::TransitionAction(const Action& action, float frame) {
    if (isHandlingKeys)
        reservedBranches.push_back({.action = action.name, .actionFrame = std::int32_t(frame)});
    else if (MoveHead(action, frame))
        Step(0);
}

bool OrvelEngine::MoveHead(const Action& action, float frame) {
    const bool actionChanged = &action != currentAction;
    if (!actionChanged && frame == currentFrame)
        return false;
    const bool isBackwards = frame < currentFrame;
    if (actionChanged) {
        prevAction = currentAction;
        prevActionFrame = currentFrame;
        reservedBranches.clear();
    }
    currentAction = &action;
    currentFrame = frame;
    isHandlingKeys = true;
    for (Orvel::TimelineKeyHandler& key : keyHandlers)
        key.Terminate(actionChanged, isBackwards, frame);
    isHandlingKeys = false;
    if (actionChanged) {
        hitboxIds.clear();
        evaluatorEvent.clear();
        if (isAway)
            evaluatorEvent.insert("WasAway");
        if (auto* const sounds = GetGameObject().Get<CharacterSoundPlayer>())
            sounds->StopSoundByCustomId(std::uint32_t(Orvel::Sound::StopTrigger::ChangeAction), false);
        BuildHandlers();
    } else if (isBackwards) {
        for (Orvel::TimelineKeyHandler& key : keyHandlers)
            key.Reset();
        for (LabelHandler& label : labelHandlers)
            label.isBroken = false;
    }
    onTransitionAction(action.name);
    return true;
}

void OrvelEngine::BuildHandlers() {
    std::vector<const Orvel::TimelineKey*> keys;
    const bool isPlayer = !chara || !chara->teamManager || chara->teamManager->isLocalTeam;
    const auto addKeys = [&](const Action& action) {
        using enum Orvel::TimelineKey::OperatableSide;
        for (const Orvel::TimelineKey& key : action.keys)
            if (key.payload && key.operatableSide != (isPlayer ? OpponentOnly : PlayerOnly))
                keys.push_back(&key);
    };
    std::vector<const Action*> parts; // each begins with the next one's keys
    for (const Action* part = currentAction; part && std::ranges::count(parts, part) == 0;
         part = part->importActionName.empty() ? nullptr : documentRoot->Find(part->importActionName))
        parts.push_back(part);
    std::for_each(parts.rbegin(), parts.rend(), [&](const Action* part) { addKeys(*part); });
    std::ranges::stable_sort(keys, {},
                             [](const Orvel::TimelineKey* key) { return std::pair(key->frameRange.start, key->slot); });

    keyHandlers.clear();
    lastHitKey = nullptr;
    for (const Orvel::TimelineKey* const key : keys) {
        keyHandlers.push_back(Orvel::TimelineKeyHandler(*key, *this));
        if (key->IsHit())
            lastHitKey = key->IsLastHitCandidate() ? key : nullptr;
    }
    labelHandlers.clear();
    for (const Label& label : currentAction->labels)
        labelHandlers.push_back({&label, label.method});
    std::ranges::stable_sort(labelHandlers, {},
                             [](const LabelHandler& handler) { return handler.label->frameRange.start; });
}

// Playing it

void OrvelEngine::Step(float frames) {
    mustStepAgain = true;
    if (isStepping || !currentAction)
        return;
    constexpr int MOST = 100;
    int steps = 0;
    isStepping = true;
    for (; mustStepAgain && steps < MOST; steps++) {
        mustStepAgain = false;
        if (const std::optional<Follower> follower = StepOnce(frames))
            TransitionAction(*follower->action, follower->frame);
        frames = 0;
    }
    isStepping = false;
    if (mustStepAgain)
        LogFault("Action " + currentAction->name + " leads back to itself in no time.");
}

std::optional<OrvelEngine::Follower> OrvelEngine::StepOnce(float frames) {
    currentOverFrame = std::max(currentOverFrame - frames, 0.0f);
    const float to = FollowLabels(frames);
    UpdateKeys(to);
    currentFrame = to;
    if (const std::optional<Follower> branch = TakeReservedBranch())
        return branch;
    const float overrun = to - float(currentAction->frameCount);
    return overrun < 0 ? std::nullopt : std::optional(FindFollower(overrun));
}

/// Where the step leads. However long it is, it passes over no label that holds the action.
float OrvelEngine::FollowLabels(float frames) {
    using enum Label::Method;
    const auto endOf = [](const LabelHandler& handler) { return handler.label->frameRange.end; };
    for (const LabelHandler& handler : labelHandlers)
        if (handler.CurrentMethod() == Skip && handler.Contains(currentFrame))
            JumpTo(float(endOf(handler)));
    const float to = currentFrame + frames;
    for (const LabelHandler& handler : labelHandlers) {
        const Label::Method method = handler.CurrentMethod();
        const auto end = float(endOf(handler)), start = float(handler.label->frameRange.start);
        if ((method != Stop && method != Loop) || currentFrame >= end || to < end)
            continue;
        if (method == Loop && currentFrame >= start) {
            JumpTo(start);
            return std::min(start + frames, Before(endOf(handler)));
        }
        return Before(endOf(handler));
    }
    return to;
}

void OrvelEngine::JumpTo(float frame) {
    if (MoveHead(*currentAction, frame))
        UpdateKeys(frame);
}

void OrvelEngine::UpdateKeys(float to) {
    isHandlingKeys = true;
    for (Orvel::TimelineKeyHandler& key : keyHandlers)
        key.TerminateOnTail(currentFrame, to);
    for (Orvel::TimelineKeyHandler& key : keyHandlers)
        key.Update(currentFrame, to);
    isHandlingKeys = false;
}

std::optional<OrvelEngine::Follower> OrvelEngine::TakeReservedBranch() {
    if (reservedBranches.empty())
        return {};
    const Orvel::Branch branch = reservedBranches.front();
    reservedBranches.clear();
    const Action* const action = branch.toPrevAction ? prevAction : documentRoot->Find(branch.action);
    if (!action)
        return {};
    if (branch.toPrevAction && branch.toPrevActionFrame)
        return Follower{action, prevActionFrame};
    const auto label = std::ranges::find(action->labels, branch.label, &Label::name);
    const bool isByLabel = branch.frameFactor == Orvel::Branch::FrameFactor::Label && label != action->labels.end();
    return Follower{action, float(isByLabel ? label->frameRange.start : branch.actionFrame)};
}

OrvelEngine::Follower OrvelEngine::FindFollower(float overrun) {
    if (currentAction->loop)
        return {currentAction, 0};
    if (!addedActions.empty()) {
        const Action* const next = addedActions.front();
        addedActions.pop_front();
        return {next, 0};
    }
    currentOverFrame = overrun;
    return {documentRoot->Find(IDLE_ID), overrun};
}

// Labels

OrvelEngine::LabelHandler* OrvelEngine::CurrentLabel() {
    LabelHandler* current = nullptr;
    for (LabelHandler& handler : labelHandlers)
        if (handler.Contains(currentFrame))
            current = &handler;
    return current;
}

void OrvelEngine::BreakCurrentLabel() {
    if (LabelHandler* const current = CurrentLabel())
        current->isBroken = true;
}

void OrvelEngine::SetLabelMethod(const std::string& labelName, Label::Method method) {
    for (LabelHandler& handler : labelHandlers)
        if (handler.label->name == labelName)
            handler = {handler.label, method};
}

bool OrvelEngine::IsActionInProgress() const {
    return currentAction && currentAction->id != IDLE_ID;
}

bool OrvelEngine::HasHalted() const {
    return std::ranges::any_of(labelHandlers, [this](const LabelHandler& handler) {
        return handler.CurrentMethod() == Label::Method::Stop && currentFrame == Before(handler.label->frameRange.end);
    });
}

bool OrvelEngine::IsExistLabelStop(const std::string& actionName) const {
    const Action* const action = FindAction(actionName);
    return action &&
           std::ranges::any_of(action->labels, [](const Label& label) { return label.method == Label::Method::Stop; });
}
