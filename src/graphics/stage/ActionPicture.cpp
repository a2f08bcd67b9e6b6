#include "graphics/stage/ActionPicture.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/ProductionData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/CharacterDefinitions.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "figures/Look.hpp"
#include "figures/model/Motions.hpp"
#include "figures/model/Rig.hpp"
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/camera/PlayerCamera.hpp"
#include "graphics/character/CharacterModel.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Looks.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/effects/WindEffector.hpp"
#include "graphics/stage/ActionScripts.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/GeneralStage.hpp"

#include <cmath>
#include <numbers>

namespace {

constexpr int OVER_THE_BODY = 1; // the animator's layer

/// What the weather of an element shines like.
Color LightOf(std::int32_t attribute) {
    switch (CharacterAttribute::GetCharacterAttributeGroup(attribute)) {
    case CharacterAttribute::Red:
        return {1, 0.36f, 0.24f, 1};
    case CharacterAttribute::Green:
        return {0.42f, 1, 0.52f, 1};
    case CharacterAttribute::Blue:
        return {0.34f, 0.64f, 1, 1};
    case CharacterAttribute::White:
        return {1, 0.92f, 0.66f, 1};
    case CharacterAttribute::Black:
        return {0.72f, 0.48f, 1, 1};
    default:
        return {1, 1, 1, 1};
    }
}

}

void ActionPicture::Show(ActionView& view) {
    character = GetGameObject().Get<CharacterBase>();
    light = LightOf(character->charaMaster().character_attribute_id());
    const std::string& asset = character->charaMaster().character_asset_name();
    const auto written = Application::Current()
                             .GetAssets()
                             ->Load<DataAsset>(BattleCharacterData::NameOf(asset))
                             .As<BattleCharacterData>();
    Show(view, *written.Get(), character->charaMaster().isStray());
    animator->Play("idle"); // which makes its motions now, rather than as it comes onto the field
    if (character->orvelEngine)
        character->orvelEngine->onTransitionAction.Add(Bound(this, [this](const std::string& action) {
            if (action == OrvelEngine::IDLE)
                SetDefaultMaterial();
        }));
}

void ActionPicture::Show(ActionView& view, const ProductionCharacter& actor) {
    BattleCharacterData written;
    written.modelOrder = actor.model;
    written.initializers = actor.initializers;
    Show(view, written);
    if (pelvis) // most have left their weapons at home, and none moves as if he carried one
        animator->controllerName = COMMON_MOTIONS;
}

void ActionPicture::Show(ActionView& view, const BattleCharacterData& written, bool isStray) {
    picture = &view;
    GameObject& object = GetGameObject();
    model = &CharacterModel::Build(object, written, [this] { return ownTime; }); // both go with the object
    animator = object.Get<Animator>();
    pelvis = CharacterRig::FindNode(object, CharacterNode::b_C_Pelvis);
    if (!pelvis) // things that act have none
        return;
    if (isStray)
        GoAstray().OnInvoke(object);
    if (const std::vector<ParticleSystem*> mists = object.GetInChildren<ParticleSystem>(true); !mists.empty())
        mist = mists.front();
    AddTrail(Look::Read(*Looks(), written.modelOrder->Name()).weapon);
}

void ActionPicture::SetVisible(bool isVisible) {
    model->SetVisible(isVisible);
}

/// What an action has done to its colours, its hair and its clothes is over.
void ActionPicture::SetDefaultMaterial() {
    model->SetMaterialShaderAmbientColor({}, false);
    model->SetSwayAnimation(true, CharacterModelManager::Body);
}

/// Along the part of the weapon that strikes.
void ActionPicture::AddTrail(const std::string& weapon) {
    struct Blade {
        const char* weapon;
        float from, to;
    };
    constexpr Blade BLADES[] = {{"sword", 0.5f, 0.76f},   {"spear", 0.6f, 1.04f}, {"staff", 0.3f, 0.68f},
                                {"hammer", 0.36f, 0.64f}, {"fan", 0.08f, 0.27f},  {"claws", 0.02f, 0.22f}};
    GameObject* const hand = CharacterRig::FindNode(GetGameObject(), CharacterNode::g_R_Weapon);
    const auto* const blade = std::ranges::find(BLADES, weapon, &Blade::weapon);
    if (!hand || blade == std::end(BLADES))
        return;
    const Vector3 along = Vector3{0.18f, 0.42f, 0.9f}.Normalized() * MODEL_SCALE;
    GameObject& object = hand->AddChild("trail");
    object.Add<MeshRenderer>().materials = {"light"};
    trail = &object.Add<TrailRenderer>();
    trail->from = along * blade->from;
    trail->to = along * blade->to;
    trail->color = Mix(light, Color{1, 1, 1, 1}, 0.3f);
    trail->color.a = 0.6f;
}

/// Over the pose in which it stands. Who does something himself goes on with that.
void ActionPicture::Flinch() {
    if (!animator || !character || character->IsActing())
        return;
    flinching = 1;
    animator->Play("hurt", OVER_THE_BODY);
    Orvel::Effect spark;
    spark.prefab.name = "effects/hit";
    spark.launcherNode.name = "b_C_Chest";
    ShowEffect(spark);
}

float ActionPicture::OwnTime() {
    if (!character) {
        const auto* const actor = GetGameObject().Get<OrvelEngine>();
        return actor ? actor->DeltaTime() : 0;
    }
    const OrvelEngine* const engine = character->orvelEngine.Get();
    const BattleManager& battle = *BattleManager::Instance();
    const float frame = engine ? engine->CurrentFrame() : -1;
    if (std::exchange(lastFrame, frame) == frame && engine && !engine->detectedStopLabel)
        return 0;
    return character->teamManager->isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime();
}

void ActionPicture::LateUpdate() {
    if (!animator || (character && !BattleManager::IsExist())) // nobody has drawn some of them
        return;
    const bool hasFallen = character && character->IsDeadCause() && !character->isActionInProgress();
    if (hasFallen && model->isVisible())
        ShowPuff();
    if (hasFallen)
        model->SetVisible(false); // it doesn't rise again
    const bool hasBegun = character && BattleManager::Instance()->currentFlowRole() >= FlowRole::Fight;
    if (std::exchange(hasJustCome, false) && hasBegun && IsAlone())
        ShowPuff();
    ownTime = OwnTime();
    const float frameTime = Clock().DeltaTime(), speed = frameTime > 0 ? ownTime / frameTime : 0;
    animator->speed = speed;
    if (LeadsCamera())
        picture->orvelCamera->SetSpeed(speed * cameraPace);
    if (flinching > 0) {
        constexpr float SECONDS = 0.4f, SOFTER = 2; // it holds the pose for half of the time
        flinching = character->IsActing() ? 0 : std::max(flinching - ownTime / SECONDS, 0.0f);
        animator->SetLayerWeight(OVER_THE_BODY, std::min(flinching * SOFTER, 1.0f));
    }

    // Blades and armour shine only while an action leads the camera.
    const bool shines = picture && picture->orvelCamera && picture->orvelCamera->isMotionCameraEnabled();
    if (!model->IsEnableNormalCameraGlare() && std::exchange(isShining, shines) != shines)
        model->SetMaterialShaderGlare_Cloth(shines);

    if (mist) {
        const Vector3 body = pelvis->GetTransform().Position();
        mist->GetTransform().SetPosition({body.x, 0.12f, body.z});
        mist->simulationSpeed = speed;
        mist->GetGameObject().SetActive(model->isVisible());
    }
    if (trail) {
        const Vector3 body = pelvis->GetTransform().Position();
        constexpr float FAST = 22;      // what moves slower than that is no strike, but a run or a leap
        constexpr float UPWARDS = 0.4f; // and what rises more steeply only draws back
        const Vector3 tip = trail->GetTransform().LocalToWorld().Point(trail->to) - body;
        const Vector3 way = tip - std::exchange(lastTip, tip);
        trail->emitting = ownTime > 0 && way.Length() / ownTime > FAST && way.y < way.Length() * UPWARDS;
        constexpr float FADING = 0.5f; // also while a hit holds the weapon: behind its trace is who was struck
        trail->simulationSpeed = std::max(speed, FADING);
    }
}

/// Who comes onto the field is seen, whatever hid it when it left, and stands, however it left.
void ActionPicture::OnEnable() {
    if (!model)
        return;
    model->SetVisible(true);
    if (animator)
        animator->Play("idle");
    hasJustCome = true;
}

/// Whoever stood here before has left already, from one frame to the next.
bool ActionPicture::IsAlone() const {
    return character && std::ranges::none_of(character->teamManager->charaList, [&](const auto& other) {
               return other != character && other->GetGameObject().ActiveInHierarchy();
           });
}

/// Where somebody goes, or has gone, in no time.
void ActionPicture::ShowPuff() {
    constexpr float MIDDLE = 0.9f; // of a body
    Generate({.model = "effects/puff", .position = GetTransform().Position() + Vector3{0, MIDDLE, 0}});
}

void ActionPicture::OnDisable() {
    if (LeadsCamera())
        picture->orvelCamera->SetCameraActive(false, GetGameObject(), nullptr);
}

bool ActionPicture::LeadsCamera() const {
    return picture && picture->orvelCamera && picture->orvelCamera->IsLedBy(GetGameObject());
}

const Transform* ActionPicture::FindNode(const NodeName& node) const {
    GameObject* const found = CharacterRig::FindNode(GetGameObject(), CharacterNode::GetNodeIdFromPath(node.name));
    return found ? &found->GetTransform() : nullptr;
}

GameObject& ActionPicture::Node(const NodeName& node) const {
    const Transform* const found = FindNode(node);
    return found ? found->GetGameObject() : GetGameObject();
}

GameObject* ActionPicture::Generate(ParticleSystemGenerator::Order order) {
    order.owner = &GetGameObject();
    order.getDeltaTime = [owner = Ref<ActionPicture>(this)] { return owner ? owner->ownTime : 0; };
    order.tint = light;
    return picture && picture->particleGenerator ? picture->particleGenerator->GenerateParticleSystem(std::move(order))
                                                 : nullptr;
}

void ActionPicture::End(GameObject& effect) {
    if (picture && picture->particleGenerator)
        picture->particleGenerator->Terminate(effect);
}

void ActionPicture::ShowEffect(const Orvel::Effect& effect, std::int32_t customId) {
    if (effect.forOpponent && !character)
        return;
    const Ref<ActionPicture> bearer =
        effect.forOpponent ? character->GetTargetChara().GetGameObject().Get<ActionPicture>() : this;
    if (!bearer || !picture || !picture->orvelCamera)
        return;
    const auto isNamed = [](const NodeName& node) { return node.name != NodeName().name; };
    GameObject& camera = picture->orvelCamera->GetGameObject();
    const Transform& from = (effect.attachToCamera ? camera : bearer->Node(effect.launcherNode)).GetTransform();
    const bool turnsWithNode = isNamed(effect.rotationParentNode) && !effect.attachToCamera && !effect.worldRotation;
    const Quaternion turned = effect.attachToCamera  ? camera.GetTransform().Rotation()
                              : effect.worldRotation ? Quaternion()
                                                     : bearer->GetTransform().Rotation();
    Generate({.model = effect.prefab.name,
              .position = from.LocalToWorld().Point(effect.offsetPosition),
              .rotation = turned,
              .parent = effect.attachToCamera                ? &camera
                        : isNamed(effect.positionParentNode) ? &bearer->Node(effect.positionParentNode)
                                                             : nullptr,
              .offsetRotation = Quaternion::Euler(effect.offsetRotation),
              .rotationParent = turnsWithNode ? &bearer->Node(effect.rotationParentNode) : nullptr,
              .startingTime = effect.startingFrame / Orvel::FRAMES_PER_SECOND,
              .stopImmediately = effect.stopImmediately,
              .customId = customId});
}

// The keys of its actions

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
    static float Seconds(float frames) { return frames / Orvel::FRAMES_PER_SECOND; }
    OrvelCamera& Camera() const { return *self.picture->orvelCamera; }

    void operator()(const auto&) const {}

    void operator()(const Orvel::Camera& camera) const {
        if (IsTerminated())
            return Camera().SetCameraActive(false, self.GetGameObject(), nullptr);
        if (IsPassed()) {
            const std::string clip = self.ClipOf(camera);
            if (!Camera().HasClip(clip))
                return Log("action", "no camera clip " + clip);
            const GeneralStage& stage = *self.picture->stage; // which doesn't turn when its background is mirrored
            Camera().SetCameraActive(true, self.GetGameObject(),
                                     self.isTargetBackground && stage.cloneBg() ? &stage.GetGameObject()
                                                                                : &self.GetGameObject());
            self.cameraPace = camera.endFrame > camera.startFrame && Length() > 0
                                  ? (camera.endFrame - camera.startFrame) / Length()
                                  : 1;
            constexpr float AT_REST = 60; // seconds: no clip lasts as long
            const float start = self.IsHurried() ? AT_REST : Seconds(camera.startFrame);
            Camera().ChangeAnimatorPose(clip, Seconds(camera.mergeFrame), start, self.cameraPace);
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
            self.ShowEffect(effect, id);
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
        constexpr std::int32_t CLOTH = 0, TOON = 1, STAGE = 2;
        if (material.materialType == STAGE)
            return self.picture->stage->ApplyHDRParam(IsOn(), material.status);
        if (material.materialType == CLOTH || material.materialType == TOON)
            self.model->SetMaterialShaderParams({.isCloth = material.materialType == CLOTH,
                                                 .lightVector = material.lightVector,
                                                 .specularCoeff = material.specularCoeff,
                                                 .reflectionCoeff = material.reflectionCoeff,
                                                 .auraMaskColor = material.auraMask},
                                                IsOn());
        if (!IsOn())
            self.model->SetMaterialShaderAuraMask({0, 0, 0, 1}, true);
    }

    void operator()(const Orvel::Opponent& opponent) const {
        using enum Orvel::Opponent::Method;
        if (!self.character)
            return;
        auto* const other = self.character->GetTargetChara().GetGameObject().Get<ActionPicture>();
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
            self.picture->stage->SetBlackout(filter.color, isOn ? value : 0);
            break;
        case Shake: {
            constexpr float RADIANS = std::numbers::pi_v<float> / 180;
            const Vector2 range = filter.rangeDegree * (RADIANS * (IsOn() ? value : 0));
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
std::string ActionPicture::ClipOf(const Orvel::Camera& camera) {
    const std::string& clip = TakeClip(camera);
    const std::string theirs = clip + ", theirs";
    const bool isTheirs = character && !character->teamManager->isLocalTeam;
    return isTheirs && picture->orvelCamera->HasClip(theirs) ? theirs : clip;
}

/// Some keys take turns between clips.
const std::string& ActionPicture::TakeClip(const Orvel::Camera& camera) {
    const std::array candidates{&camera.randomAnimCandidate0, &camera.randomAnimCandidate1,
                                &camera.randomAnimCandidate2, &camera.randomAnimCandidate3,
                                &camera.randomAnimCandidate4};
    const std::int32_t count = std::min(camera.randomAnimSize, std::int32_t(candidates.size()));
    if (!camera.isRandomAnim || count < 2)
        return camera.animationClip.name;
    std::int32_t& taken = takenClips.try_emplace(&camera, camera.randomAnimIndex).first->second;
    taken = (taken + 1) % count;
    const std::string& name = candidates[std::size_t(taken)]->name;
    return name.empty() ? camera.animationClip.name : name;
}

/// In a fast battle the picture would swing to and fro with each strike. There only special skills move the camera;
/// others are seen from where it would come to rest.
bool ActionPicture::IsHurried() const {
    return character && BattleManager::Instance()->fastForwardTimeMultiplier > 1 &&
           !character->teamManager->status->currentConditionFlag.Has(ConditionFlag::ChargeSkillSSA);
}

float ActionPicture::CameraOffsetRate() const {
    const auto* const camera = picture ? picture->camera->GetGameObject().Get<PlayerCamera>() : nullptr;
    return camera ? camera->cameraOffsetXRate : 0;
}

void ActionPicture::HandleKey(const Orvel::TimelineKey& key, float frame, std::uint32_t handlingFlag) {
    if (picture && picture->orvelCamera && picture->IsActiveAndEnabled())
        std::visit(Call{*this, key, frame, handlingFlag}, *key.payload);
}
