#pragma once

#include "battle/action/TimelineKeyHandler.hpp"
#include "engine/core/Component.hpp"
#include "engine/core/Event.hpp"
#include "orvel/DocumentHolder.hpp"

#include <deque>
#include <functional>
#include <set>

class CharacterBase;

/// Plays the actions of a character at 60 frames a second: each is a line of keys, which act while its head crosses
/// them, and of labels, which loop, halt or skip a part of it. An action that ends is followed by those that wait in
/// line, then by the one with the id 0. In a battle the clock of the character's side counts.
class OrvelEngine : public Component, Orvel::KeyListener {
public:
    static constexpr const char* IDLE = "Idle"; // what a character does between its actions

    std::vector<Asset<Orvel::DocumentHolder>> orvelDocuments; // later ones are laid over the first
    FIELDS(orvelDocuments)

    void Awake() override;
    void Update() override;
    void OnDisable() override;

    /// Unpacks the documents on another thread, and begins with the idle action; those of films have none. One that is
    /// damaged or missing is logged and left out.
    Routine LoadDocuments();
    bool HasDocuments() const; // that could be read

    // Names that aren't in the documents are logged, and change nothing.
    /// In place of the current action, and of all that was to follow it.
    void Play(const std::string& actionName, int startFrame = 0);
    void SetAction(const std::string& actionName, float frame);
    void SetAction(std::int32_t actionId, float frame);
    void SetAction(const std::string& actionName, const std::string& labelName);
    /// Plays once the current action has ended, after those that were added before.
    void AddBranchAction(const std::string& actionName);
    void ClearAddBranchAction() { addedActions.clear(); }

    // Labels of the current action
    /// The action goes on through the label in which it is.
    void BreakCurrentLabel();
    void SetLabelMethod(const std::string& labelName, Orvel::TimelineLabel::Method method);
    bool IsExistLabelStop(const std::string& actionName) const;

    const std::string& GetActionName() const; // empty without one
    bool IsActionInProgress() const;          // and not the idle one
    bool HasHalted() const;                   // at the end of a label that holds it until somebody breaks it
    float CurrentFrame() const { return currentFrame; }
    /// The last action is over, but not yet for those who wait for it.
    bool IsOverFrame() const { return currentOverFrame > 0; }

    /// What the character hasn't struck by now misses.
    void DropHits();
    /// Stands still for so long: a hit was heavy.
    void SetHitStopTime(float seconds) { hitStopTimer = seconds; }

    /// From now on the keys of this form are played.
    void TakeForm(std::size_t index) {
        if (index < forms.size())
            customConditionFlag = 1U << (std::uint32_t(forms[index]) & 31);
    }

    /// Seconds of its own time in this frame.
    float DeltaTime() const;
    std::function<float()> getDeltaTime; // outside of battles; the engine's when empty

    // What keys can ask for
    /// Something happened to the character: "Guard". Known until another action begins. "WasAway" comes by itself, with
    /// the action in which it takes the field.
    void AddEvaluatorEvent(const std::string& eventName) { evaluatorEvent.insert(eventName); }
    void ResetEvaluatorEvent() { evaluatorEvent.clear(); }
    /// A hitbox of the current action has struck.
    void AddHitboxId(std::int32_t id) { hitboxIds.insert(id); }

    using DelegateEvaluator = std::function<bool(const OrvelEngine&, const Orvel::Evaluator&)>;
    DelegateEvaluator onEvaluateDelegate; // may be empty

    bool fixedTimeMode = false;              // outside of battles: a frame for each that is drawn, however long it took
    std::uint32_t customConditionFlag = 1;   // a bit for the form of the character
    std::vector<std::int32_t> forms;         // the condition of each that it can take
    EventOf<std::string> onTransitionAction; // with the action's name; also when it only jumps

private:
    using Action = Orvel::Action;
    using Label = Orvel::TimelineLabel;

    struct LabelHandler {
        const Label* label;
        Label::Method method;
        bool isBroken = false;

        Label::Method CurrentMethod() const { return isBroken ? Label::Method::None : method; }
        bool Contains(float frame) const {
            return float(label->frameRange.start) <= frame && frame < float(label->frameRange.end);
        }
    };
    /// An action that follows in this step.
    struct Follower {
        const Action* action;
        float frame;
    };

    /// Logs when there is none.
    const Action* FindAction(const std::string& name) const;

    void TransitionAction(const Action& action, float frame);
    /// The head goes there, and the keys that it leaves end. False when it was there already.
    bool MoveHead(const Action& action, float frame);
    void BuildHandlers();
    void JumpTo(float frame);

    /// With everything that begins at once because of it.
    void Step(float frames);
    std::optional<Follower> StepOnce(float frames);
    float FollowLabels(float frames);
    LabelHandler* CurrentLabel();
    void UpdateKeys(float to);
    std::optional<Follower> TakeReservedBranch();
    Follower FindFollower(float overrun);

    // KeyHandling.cpp
    void HandleKey(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag,
                   std::int32_t& temporaryValue) override;
    bool HandleEvaluation(const Orvel::TimelineKey& key) const override;
    bool IsMet(const Orvel::Evaluator& evaluator) const;

    /// A call of a key's handler. What the kinds of keys do stands there.
    struct KeyCall;

    std::shared_ptr<const Orvel::DocumentRoot> documentRoot;
    const Action *currentAction = nullptr, *prevAction = nullptr;
    float currentFrame = 0, prevActionFrame = 0;
    float currentOverFrame = 0; // by which the last action ran over its end
    std::deque<const Action*> addedActions;
    std::vector<Orvel::TimelineKeyHandler> keyHandlers;
    std::vector<LabelHandler> labelHandlers;
    const Orvel::TimelineKey* lastHitKey = nullptr; // which decides what the action does to its target

    std::vector<Orvel::Branch> reservedBranches; // by the keys of this step: the first is taken
    bool isHandlingKeys = false, isStepping = false, mustStepAgain = false;
    bool isAway = false; // it was switched off, and hasn't played since

    std::set<std::int32_t> evaluatorIds;
    std::set<std::int32_t> hitboxIds;
    std::set<std::string> evaluatorEvent;

    Ref<CharacterBase> chara; // absent outside of battles
    float hitStopTimer = 0;
};
