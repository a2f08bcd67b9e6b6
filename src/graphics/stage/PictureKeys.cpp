#include "battle/BattleManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/effects/WindEffector.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/GeneralStage.hpp"

#include <cmath>
#include <numbers>

// What the keys of its actions ask of a character's picture.

struct ActionPicture::Call {
    ActionPicture& self;
    const Orvel::TimelineKey& key;
    float frame;
    std::uint32_t flags;

    bool IsPassed() const { return (flags & KeyHandlingFlag::Passed) != 0; }
    bool IsTerminated() const { return (flags & KeyHandlingFlag::OnTerminate) != 0; }
    /// What a slow frame has passed over is over, too.
    bool IsOn() const { return !(flags & (KeyHandlingFlag::OnTerminate | KeyHandlingFlag::OnSkip)); }
    float Length() const { return float(key.frameRange.end - key.frameRange.start); }
    float FramesSinceStart() const { return frame - float(key.frameRange.start); }
    float Part() const { return Length() > 0 ? FramesSinceStart() / Length() : 0; }
    /// By which what it shows is ahead where the key begins in its midst. What a step reaches begins anew.
    float FramesAhead() const {
        return flags & (KeyHandlingFlag::OnHead | KeyHandlingFlag::OnSkip) ? 0 : FramesSinceStart();
    }
    static float Seconds(float frames) { return frames / Orvel::FRAMES_PER_SECOND; }
    OrvelCamera& Camera() const { return *self.picture->orvelCamera; }

    void operator()(const auto&) const {}

    void operator()(const Orvel::Camera& camera) const {
        if (IsTerminated())
            return Camera().SetCameraActive(false, self.GetGameObject(), nullptr);
        const bool isBack = std::exchange(self.isShotOver, false) && // another key's, within this one
                            (self.LeadsCamera() || !Camera().isMotionCameraEnabled());
        if ((IsPassed() || isBack) && !self.IsOtherFalling()) {
            const std::string clip = self.ClipOf(camera, IsPassed());
            if (!Camera().HasClip(clip))
                return Log("action", "no camera clip " + clip);
            const GeneralStage& stage = *self.picture->stage; // which doesn't turn when its background is mirrored
            Camera().SetCameraActive(true, self.GetGameObject(),
                                     self.isTargetBackground && stage.cloneBg() ? &stage.GetGameObject()
                                                                                : &self.GetGameObject());
            const bool hasEnd = camera.endFrame != 0, isHurried = self.IsHurried(); // which shows where it ends
            const float pace = isHurried                ? 0
                               : hasEnd && Length() > 0 ? (camera.endFrame - camera.startFrame) / Length()
                                                        : 1;
            constexpr float CLIP_END = 60; // seconds: no clip lasts as long
            const float start = !isHurried ? Seconds(camera.startFrame + FramesAhead() * pace)
                                : hasEnd   ? Seconds(camera.endFrame)
                                           : CLIP_END;
            Camera().ChangeAnimatorPose(clip, Seconds(camera.mergeFrame), start, pace);
        }
        if (!self.LeadsCamera())
            return;
        Camera().offsetPosition = {camera.offsetX.Evaluate(Part()), camera.offsetY.Evaluate(Part()),
                                   camera.offsetZ.Evaluate(Part())};
        const auto rateOf = [&](const AnimationCurve& curve) { // it gives the camera back over its last frames
            const float left = Length() - FramesSinceStart();
            return camera.blendFrame > 0 ? std::clamp(curve.Evaluate(1 - left / camera.blendFrame), 0.0f, 1.0f) : 1;
        };
        Camera().positionBlendRate = rateOf(camera.positionBlendCurve);
        Camera().rotationBlendRate = rateOf(camera.rotationBlendCurve);
        Camera().scaleBlendRate = rateOf(camera.scaleBlendCurve);
    }

    void operator()(const Orvel::Effect& effect) const {
        const auto id = std::int32_t(reinterpret_cast<std::intptr_t>(&key)); // never one of the small ones
        ParticleSystemGenerator& generator = *self.picture->particleGenerator;
        if (IsTerminated())
            return generator.TerminateByCustomId(id, self.GetGameObject());
        const bool isLasting = Length() > 1; // then there is nothing left to see where a slow frame passed over it
        if (IsPassed() && (IsOn() || !isLasting))
            self.ShowEffect(effect, id, FramesAhead());
    }

    /// It blows from the side that the angle says, seen by the character.
    void operator()(const Orvel::Wind& wind) const {
        const float radians = float(std::clamp(wind.degree, 0, 360)) * std::numbers::pi_v<float> / 180;
        const Vector3 from = self.GetTransform().Rotation().Rotate({std::sin(radians), 0, std::cos(radians)});
        auto& effector = *self.GetGameObject().Get<WindEffector>();
        if (IsOn())
            effector.Set({.power = wind.power.Evaluate(Part()), .direction = from * -1, .position = {}});
        else
            effector.Reset();
    }

    void operator()(const Orvel::Material& material) const {
        if (material.materialType == Orvel::Material::Stage)
            return self.picture->stage->ApplyHDRParam(IsOn(), material.status);
        if (material.materialType == Orvel::Material::Cloth || material.materialType == Orvel::Material::Toon)
            self.model->SetMaterialShaderParams(material, IsOn());
        if (!IsOn())
            self.model->SetMaterialShaderAuraMask({0, 0, 0, 1}, true);
    }

    void operator()(const Orvel::Opponent& opponent) const {
        using enum Orvel::Opponent::Method;
        ActionPicture* const other = self.Opponent();
        if (!other || !(IsPassed() || IsTerminated()))
            return;
        if (opponent.method == Pause) { // who holds the other is seen, even if that one's action hides it
            if (other->hidesOpponent)
                self.model->SetVisible(!IsTerminated());
        } else if (opponent.method != SetAction && !(IsTerminated() && opponent.booleanValue)) {
            self.hidesOpponent = opponent.method == Hide && !IsTerminated();
            other->model->SetVisible(!self.hidesOpponent);
        }
    }

    void operator()(const Orvel::Filter& filter) const {
        using enum Orvel::Filter::FilterType;
        const bool isOn = IsOn() || filter.keepingFilter;
        OrvelCamera::FilterEntry& entry = isOn ? Camera().CurrentEntry() : Camera().ShownEntry();
        const float part = Part(), value = filter.value.Evaluate(part);
        const float centerX = filter.centerX.Evaluate(part), centerY = filter.centerY.Evaluate(part);
        switch (filter.filterType.value) {
        case Radial:
            entry.radialParam = {isOn, value, centerX, centerY};
            break;
        case Gradation:
            entry.gradientParam = {isOn,
                                   filter.gradientColor,
                                   ::BlendMode(BLENDS[std::size_t(filter.blendMode.value)]),
                                   ColorFadeGradationFilter::CalcMode(filter.calcMode.value),
                                   filter.start.Evaluate(part),
                                   filter.end.Evaluate(part),
                                   centerX,
                                   centerY,
                                   filter.fade.Evaluate(part),
                                   filter.rotation.Evaluate(part)};
            break;
        case Blackout:
            self.picture->stage->SetBlackout(GeneralStage::Darkening::Action, filter.color, isOn ? value : 0);
            break;
        case Shake: {
            constexpr float RADIANS = std::numbers::pi_v<float> / 180;
            const Vector2 range = filter.rangeDegree * (RADIANS * (IsOn() ? value : 0) * self.blow.value_or(1));
            if (flags & KeyHandlingFlag::OnEnter)
                Camera().StartShaking(Seconds(Length()), range, filter.frequency, filter.frequencyDeflection);
            Camera().SetShakingRange(range);
            break;
        }
        case Glare:
            entry.glareParam = {isOn, filter.intensity, filter.radius, filter.threshold_f};
            break;
        case Aura:
            entry.auraParam = {isOn,         filter.radius, filter.luminance, filter.intensity,
                               filter.scale, filter.offset, filter.blur,      filter.timeScale};
            break;
        case Color:
            entry.colorParam = {isOn, filter.contrast, filter.gradient, filter.brightness, filter.saturation};
            break;
        case MotionBlur:
            entry.motionBlurParam = {isOn, filter.blur, std::int32_t(filter.intensity)};
            break;
        }
    }

    /// Documents know no reversed subtraction.
    static constexpr std::array BLENDS{0, 1, 2, 3, 5, 6};
};

/// Clips count from who acts. Where the two would change places in the picture, the other side has a clip of its own.
std::string ActionPicture::ClipOf(const Orvel::Camera& camera, bool isNext) {
    const std::string& clip = TakeClip(camera, isNext);
    const std::string theirs = clip + ", theirs";
    const bool isTheirs = character && !character->teamManager->isLocalTeam;
    return isTheirs && picture->orvelCamera->HasClip(theirs) ? theirs : clip;
}

/// Some keys take turns between clips.
const std::string& ActionPicture::TakeClip(const Orvel::Camera& camera, bool isNext) {
    if (!camera.isRandomAnim)
        return camera.animationClip.name;
    const std::array candidates{&camera.randomAnimCandidate0, &camera.randomAnimCandidate1,
                                &camera.randomAnimCandidate2, &camera.randomAnimCandidate3,
                                &camera.randomAnimCandidate4};
    const std::int32_t count = std::min(camera.randomAnimSize, std::int32_t(candidates.size()));
    std::int32_t& taken = takenClips.try_emplace(&camera, camera.randomAnimIndex).first->second;
    if (isNext && count > 1)
        taken = (taken + 1) % count;
    const bool isThere = std::size_t(taken) < candidates.size() && !candidates[std::size_t(taken)]->name.empty();
    return (isThere ? *candidates[std::size_t(taken)] : camera.animationClip).name;
}

/// Whoever has struck somebody down leaves the camera to him.
bool ActionPicture::IsOtherFalling() const {
    const CharacterBase* const other = character ? &character->GetTargetChara() : nullptr;
    const ActionPicture* const shown =
        other && other->IsDeadCause() ? other->GetGameObject().Get<ActionPicture>() : nullptr;
    return shown && shown->LeadsCamera();
}

/// In a fast battle the picture would swing to and fro with each strike. There only special skills move the camera;
/// others are seen from where it would come to rest.
bool ActionPicture::IsHurried() const {
    return character && BattleManager::Instance()->fastForwardTimeMultiplier > 1 &&
           !character->teamManager->status->currentConditionFlag.Has(ConditionFlag::ChargeSkillSSA);
}

/// Of several that would lead the camera at once, the one that has begun last does. True for that one.
bool ActionPicture::LetLead(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag) {
    if (handlingFlag & KeyHandlingFlag::OnEnter && frame < float(key.frameRange.end)) // at its end it won't end again
        cameraKeys.push_back(&key);
    const bool isLast = cameraKeys.empty() || cameraKeys.back() == &key;
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        std::erase(cameraKeys, &key);
    return isLast;
}

void ActionPicture::HandleKey(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag) {
    if (!picture || !picture->orvelCamera || !picture->IsActiveAndEnabled())
        return;
    // What a skill does to somebody is shown from the next frame on: nobody sees the battle from behind in between.
    constexpr int UNTIL_THEN = 3;
    const bool isCamera = key.Type() == Orvel::KeyType::Camera, isOver = handlingFlag & KeyHandlingFlag::OnTerminate;
    if (isCamera && !LetLead(key, frame, handlingFlag))
        return;
    const bool isFollowed = isCamera && isOver && LeadsCamera() && character &&
                            BattleManager::Instance()->sequenceManager->IsEffectComing();
    if (isCamera)
        framesToLead = isFollowed ? UNTIL_THEN : 0;
    isShotOver = isShotOver || (isCamera && isOver);
    if (!isFollowed)
        std::visit(Call{*this, key, frame, handlingFlag}, *key.payload);
}
