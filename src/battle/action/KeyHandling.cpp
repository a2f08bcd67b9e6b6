// What the keys of an action do.

#include "battle/BattleManager.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/action/KeyPicture.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/animation/FixedTime.hpp"

#include <algorithm>

using Orvel::TimelineKey;

namespace {

/// The curve over the whole length of a key.
float Evaluate(const AnimationCurve& curve, float part, float length) {
    return curve.Evaluate(length > 0 ? part / length : 0);
}

/// How much of the clip is seen: it comes in over its first frames, and goes over its last ones.
float BlendRate(const Orvel::Motion& motion, float frame, float length) {
    const float tailStart = length - motion.tailBlendFrame;
    const float head = motion.headBlendFrame > 0 ? motion.headBlendCurve.Evaluate(frame / motion.headBlendFrame) : 1;
    const float tail =
        motion.tailBlendFrame > 0 ? motion.tailBlendCurve.Evaluate((frame - tailStart) / motion.tailBlendFrame) : 1;
    return std::max(frame > tailStart ? 0 : head, frame > motion.headBlendFrame ? tail : 0);
}

/// On the chest of who is struck, when no node is named.
Orvel::Effect MakeHitEffect(const ResourceName& prefab, const NodeName& node = {}) {
    Orvel::Effect effect;
    effect.prefab = prefab;
    effect.launcherNode.name = node.name == NodeName().name ? "b_C_Chest" : node.name;
    effect.forOpponent = true;
    return effect;
}

/// Nothing where no body is shown: the rules don't ask where anybody stands.
const Transform* GetNode(const CharacterBase& chara, const NodeName& node) {
    const auto* const picture = chara.GetGameObject().Get<KeyPicture>();
    return node.name == NodeName().name ? &chara.GetTransform() : picture ? picture->FindNode(node) : nullptr;
}

/// Moves a character so that its node lies at the other's, and turns it like the other.
void Attach(CharacterBase& chara, const Transform* node, const CharacterBase& base, const Transform* baseNode,
            Vector3 position, Vector3 rotation) {
    if (!node || !baseNode)
        return;
    Transform& transform = chara.GetTransform();
    const Matrix target = baseNode->LocalToWorld();
    transform.SetPosition(target.Point(position) - (node->Position() - transform.Position()));
    transform.localRotation = base.GetTransform().localRotation * Quaternion::Euler(rotation);
}

}

struct OrvelEngine::KeyCall {
    OrvelEngine& engine;
    const TimelineKey& key;
    float frame;
    std::uint32_t flags;
    std::int32_t& temporaryValue;

    bool IsPassed() const { return flags & KeyHandlingFlag::Passed; }
    bool IsTerminated() const { return flags & KeyHandlingFlag::OnTerminate; }
    float Length() const { return float(key.frameRange.end - key.frameRange.start); }
    float FramesSinceStart() const { return frame - float(key.frameRange.start); }

    /// Of a hitbox or a shot.
    HitContext MakeHit(const auto& source) const {
        return {.owner = engine.chara,
                .target = &engine.chara->GetTargetChara(),
                .seCueId = source.damageSeCueId,
                .hitCount = source.hitCount,
                .hitDeltaTime = source.hitDeltaTime,
                .isLastInAction = &key == engine.lastHitKey,
                .hitboxId = source.hitboxId,
                .hitResult = engine.chara->hitResult};
    }

    /// The others only move cameras, effects and models.
    void operator()(const auto&) const { ShowPicture(); }

    void ShowPicture() const {
        if (auto* const picture = engine.GetGameObject().Get<KeyPicture>())
            picture->HandleKey(key, frame, flags);
    }

    /// On a layer of its own, over what the character does otherwise. Afterwards that one stands idle.
    void operator()(const Orvel::Motion& motion) const {
        constexpr int LAYER = 1;
        Animator* const animator = engine.GetGameObject().Get<Animator>();
        if (!animator || motion.animationClip.name.empty() || (flags & KeyHandlingFlag::OnSkip))
            return;
        const float rate = BlendRate(motion, FramesSinceStart(), Length());
        animator->SetLayerWeight(LAYER, IsTerminated() ? 0 : rate);
        const float part = Length() > 0 ? FramesSinceStart() / Length() : 0;
        const float clipFrame = motion.startFrame + (motion.endFrame - motion.startFrame) * part;
        if (!IsTerminated())
            CrossFadeInFixedTime(*animator, motion.animationClip.name, 0, LAYER, clipFrame / Orvel::FRAMES_PER_SECOND);
        else if (rate == 1)
            animator->Play("idle");
    }

    void operator()(const Orvel::State& state) const {
        Animator* const animator = engine.GetGameObject().Get<Animator>();
        if (!IsPassed() || !animator)
            return;
        const float mergeTime = engine.isAway ? 0 : state.mergeTime; // the pose in which it left is long past
        const std::string theirs = state.stateName + ", theirs";     // seen from the other side
        const bool isTheirs = engine.chara && !engine.chara->teamManager->isLocalTeam && animator->HasState(theirs);
        CrossFadeInFixedTime(*animator, isTheirs ? theirs : state.stateName, mergeTime, state.layerId,
                             state.startingNormalizedTime);
    }

    void operator()(const Orvel::Sound& sound) const {
        auto* const player = engine.GetGameObject().Get<CharacterSoundPlayer>();
        if (IsPassed() && player)
            player->PlayCue(sound.cueSheetType, sound.cueId, std::uint32_t(sound.stopTrigger.value));
    }

    void operator()(const Orvel::Hitbox& hitbox) const {
        if (!IsPassed() || !engine.chara || !HitboxManager::IsExist())
            return;
        HitContext hit = MakeHit(hitbox);
        const std::string& ofTheDead =
            hitbox.deadBranchAction.empty() ? hitbox.damageStateName : hitbox.deadBranchAction;
        hit.reaction = {.action = hitbox.damageStateName,
                        .attackHitStop = hitbox.damageAttackHitStop,
                        .damageHitStop = hitbox.damageHitStop,
                        .deadBranchAction = hitbox.ignoreDeadBranch ? ofTheDead : ""};
        hit.effect = MakeHitEffect(hitbox.damageEffect, hitbox.launcherNode);
        hit.effect.offsetPosition = hitbox.offsetPosition;
        hit.effect.offsetRotation = hitbox.offsetRotation;
        hit.effect.worldRotation = hitbox.worldRotation;
        if (hitbox.isHitSelf) { // as whoever has thrown him strikes
            std::swap(hit.owner, hit.target);
            hit.hitResult = hit.owner->hitResult;
        }
        HitboxManager::Instance()->AddHitContext(std::move(hit));
    }

    void operator()(const Orvel::Projectile& shot) const {
        if (!engine.chara || !HitboxManager::IsExist())
            return;
        HitboxManager& hits = *HitboxManager::Instance();
        if (IsTerminated() && !shot.useHitbox)
            hits.EndShots(*engine.chara, shot);
        if (!IsPassed())
            return;
        HitContext hit = MakeHit(shot);
        if (!shot.useHitbox)
            hit.hitResult = HitResult::Miss;
        hit.reaction = shot.overrideLastDamage ? DamageReaction{.action = shot.lastDamageStateName,
                                                                .attackHitStop = shot.lastDamageAttackHitStop,
                                                                .damageHitStop = shot.lastDamageHitStop}
                                               : DamageReaction{.action = shot.damageStateName,
                                                                .attackHitStop = shot.damageAttackHitStop,
                                                                .damageHitStop = shot.damageHitStop};
        hit.effect = MakeHitEffect(shot.overrideLastDamage ? shot.lastDamageEffect : shot.damageEffect);
        if (shot.overrideLastDamage)
            hit.seCueId = shot.lastDamageSeCueId;
        const float frames = std::max(float(key.frameRange.end) - frame, 1.0f); // a key that was skipped is over
        hits.Launch(std::move(hit), {key.payload, &shot}, frames / Orvel::FRAMES_PER_SECOND);
    }

    void operator()(const Orvel::Position& position) const {
        CharacterBase* const moved = position.forOpponet && engine.chara ? &engine.chara->GetTargetChara() : nullptr;
        // The step that leaves the key goes the rest of the way; an action that is cut off leaves it.
        const bool isCutOff = IsTerminated() && (engine.currentFrame == frame || frame < float(key.frameRange.end));
        if (isCutOff || (position.forOpponet && !moved))
            return;
        Transform& transform = moved ? moved->GetTransform() : engine.GetTransform();
        if (IsPassed() && position.initPosEnable)
            transform.SetPosition(position.initPos);
        if (IsPassed() && position.initRotEnable)
            transform.localRotation = Quaternion::Euler(position.initRot);
        const float before = IsPassed() ? 0 : engine.currentFrame - float(key.frameRange.start);
        const auto placeAt = [&](float part) { return position.EvaluatePosition(Length() > 0 ? part / Length() : 0); };
        const Vector3 moves = placeAt(FramesSinceStart()) - placeAt(before);
        transform.SetPosition(transform.LocalToWorld().Point(moves));
    }

    void operator()(const Orvel::Evaluator& evaluator) const {
        if (IsTerminated())
            engine.evaluatorIds.erase(evaluator.id);
        else if (engine.IsMet(evaluator))
            engine.evaluatorIds.insert(evaluator.id);
    }

    void operator()(const Orvel::Branch& branch) const {
        if (!IsTerminated())
            engine.reservedBranches.push_back(branch);
    }

    void operator()(const Orvel::Opponent& opponent) const {
        using enum Orvel::Opponent::Trigger;
        if (!engine.chara)
            return;
        const bool isTriggered = opponent.trigger == Enter ? IsPassed() : IsTerminated();
        if (opponent.method == Orvel::Opponent::Method::SetAction && isTriggered)
            engine.chara->GetTargetChara().PlayAction(opponent.stringValue, opponent.intValue, true);
        if (opponent.method == Orvel::Opponent::Method::Pause)
            PauseOpponent();
        ShowPicture(); // which hides it or shows it
    }

    /// Its clock stands still, and the turn's too. Asked for anew in each frame, since a menu that closes lets all go
    /// on. Who stands still himself stops nobody: both would wait for each other.
    void PauseOpponent() const {
        const bool isLocal = engine.chara->teamManager->isLocalTeam;
        const std::uint32_t own = isLocal ? PausePlayer : ::PauseOpponent;
        const std::uint32_t other = isLocal ? ::PauseOpponent : PausePlayer;
        BattleManager& battle = *BattleManager::Instance();
        if (IsTerminated())
            battle.SetPause(false, other | PauseLogic);
        else if (flags & (KeyHandlingFlag::OnEnter | KeyHandlingFlag::OnBody) && !battle.IsPaused(own))
            battle.SetPause(true, other | PauseLogic);
    }

    /// The target that was caught stays the same one, even if another takes the field.
    void operator()(const Orvel::Lock& lock) const {
        if (!engine.chara || !DistanceManager::IsExist())
            return;
        if (IsPassed()) {
            DistanceManager::Instance()->PauseAdjustDistance(true);
            temporaryValue = engine.chara->GetTargetChara().charaIndex;
        }
        CharacterBase& caught = engine.chara->teamManager->OpponentTeam->GetCharacter(temporaryValue);
        CharacterBase& moved = lock.forOpponent ? caught : *engine.chara;
        CharacterBase& base = lock.forOpponent ? *engine.chara : caught;
        if (flags & KeyHandlingFlag::OnBody)
            Attach(moved, GetNode(moved, lock.targetNodeId), base, GetNode(base, lock.baseNodeId), lock.offsetPos,
                   lock.offsetRot);
        if (IsTerminated()) {
            Attach(moved, &moved.GetTransform(), base, &base.GetTransform(), lock.releasePos, lock.releaseRot);
            DistanceManager::Instance()->PauseAdjustDistance(false);
        }
    }

    void operator()(const Orvel::Script& script) const {
        if (script.scriptObject)
            script.scriptObject->OnInvoke(engine, flags, temporaryValue);
    }

    void operator()(const Orvel::Speed& speed) const {
        if (!engine.chara)
            return;
        constexpr float SLOWEST = 0.05f; // else a freeze would last for minutes
        const float factor =
            IsTerminated() ? 1 : std::max(Evaluate(speed.easing, FramesSinceStart(), Length()), SLOWEST);
        BattleManager& battle = *BattleManager::Instance();
        battle.playerDeltaTimeMultiplier = battle.opponentDeltaTimeMultiplier = battle.logicDeltaTimeMultiplier =
            factor;
    }
};

void OrvelEngine::HandleKey(const TimelineKey& key, float frame, std::uint32_t handlingFlag,
                            std::int32_t& temporaryValue) {
    if (chara && !BattleManager::IsExist())
        return; // the battle is being taken down
    Guard(GetActionName(), [&] { std::visit(KeyCall{*this, key, frame, handlingFlag, temporaryValue}, *key.payload); });
}

bool OrvelEngine::HandleEvaluation(const TimelineKey& key) const {
    using enum TimelineKey::EvaluationMethod;
    if (key.customConditionFlag != 0 && (std::uint32_t(key.customConditionFlag) & customConditionFlag) == 0)
        return false;
    return key.evaluationMethod == None || evaluatorIds.contains(key.evaluatorId) == (key.evaluationMethod == Include);
}

bool OrvelEngine::IsMet(const Orvel::Evaluator& evaluator) const {
    using enum Orvel::Evaluator::EvaluatorMethod;
    switch (evaluator.method) {
    case Always:
        return true;
    case Hit:
        return hitboxIds.contains(evaluator.hitboxId);
    case Local:
        return chara && chara->teamManager->isLocalTeam == evaluator.isLocal;
    case Dead:
        return chara && chara->IsDeadCause() == evaluator.isActive;
    case ActiveChara:
        return chara && &chara->teamManager->activeChara() == chara.Get();
    case CameraSide: { // 0: it leans to the left
        const auto* const picture = GetGameObject().Get<KeyPicture>();
        return picture && (evaluator.intValue == 0) == (picture->CameraOffsetRate() < 0);
    }
    case Delegate:
        return onEvaluateDelegate && onEvaluateDelegate(*this, evaluator);
    case Event:
        return evaluatorEvent.contains(evaluator.stringValue);
    default:
        return false;
    }
}

void OrvelEngine::DropHits() {
    if (HitboxManager::IsExist() && chara)
        HitboxManager::Instance()->DropHits(*chara);
}
