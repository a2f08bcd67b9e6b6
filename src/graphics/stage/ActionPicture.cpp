#include "graphics/stage/ActionPicture.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/ProductionData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/CharacterDefinitions.hpp"
#include "data/master/AbilityGroup.hpp"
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
#include "graphics/stage/ActionScripts.hpp"
#include "graphics/stage/ActionView.hpp"

#include <numbers>

namespace {

constexpr int OVER_THE_BODY = 1; // the animator's layer
constexpr std::array<std::string_view, 2> BLOWS{"effects/hit", "effects/strong-hit"};
constexpr std::array<std::string_view, 4> FROM_NEAR{"rush", "slash", "back slash", "smash"}; // how these motions begin
constexpr std::array<std::string_view, 5> HARMLESS{"return", "hurt", "fall", "dodge", "leave"}; // motions, however fast

/// What a face shows in the actions whose names begin so. The last that applies counts.
struct Feeling {
    const char* action;
    float since; // frame
    const char* face;
};
constexpr Feeling FEELINGS[] = {{"SSASkill", 0, "determined"}, {"BattleStartSSA", 0, "determined"},
                                {"DmgStand", 0, "hurt"},       {"DmgFallDown", 0, "hurt"},
                                {"Clench", 0, "hurt"},         {"Clench", 40, "determined"},
                                {"CleanchSupport", 0, "hurt"}, {"CleanchSupport", 40, "determined"},
                                {"DownDemo", 0, "hurt"},       {"DownDemo", 26, "sad"},
                                {"DmgSSAEnd", 0, "hurt"},      {"DmgSSAEnd", 36, "sad"},
                                {"DownPose", 0, "sad"},        {"Buff", 0, "laughing"},
                                {"Buff", 16, "delighted"},     {"DeBuff", 0, "hurt"},
                                {"DeBuff", 30, "sad"},         {"MarrowfallReady", 0, "stern"},
                                {"MarrowfallLose", 0, "sad"}};

/// What flies on where the weather of an element has struck from afar.
const char* BitsOf(std::int32_t attribute) {
    switch (CharacterAttribute::GetCharacterAttributeGroup(attribute)) {
    case CharacterAttribute::Red:
        return "effects/embers";
    case CharacterAttribute::Green:
        return "effects/leaves";
    case CharacterAttribute::Blue:
        return "effects/drops";
    case CharacterAttribute::White:
        return "effects/flakes";
    default:
        return "effects/wisps";
    }
}

constexpr const char* HELP = "effects/strengthens"; // which gives way to what fits better
constexpr const char* CURSE = "effects/curses";     // in the colour of who casts it
constexpr std::pair<const char*, const char*> HELPS[] = {{"fn_heal", "effects/heals"},
                                                         {"fn_regeneration", "effects/heals"},
                                                         {"fn_cleanse", "effects/heals"},
                                                         {"fn_defence_up", "effects/guards"},
                                                         {"fn_hold_on", "effects/guards"}};

/// What is seen on whoever is helped by the skill with which this character strikes nobody.
std::string HelpOf(const CharacterBase& character) {
    for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C}) {
        const SkillStatus& skill = character.variableStatus().GetChageSkillStatus(type);
        const auto ability = IsDamageSkill(skill.attackType) ? nullptr : ability_master::GetData(skill.abilityId);
        const auto effect = ability ? ability_effect_master::GetData(ability->ability_effect1_id) : nullptr;
        for (const auto& [function, help] : HELPS)
            if (effect && effect->function_asset_name == function)
                return help;
    }
    return HELP;
}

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
        return {1, 0.79f, 0.36f, 1};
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
    if (GetGameObject().ActiveInHierarchy())
        ShowFace::PrepareForBlows(*model);
    if (character->orvelEngine)
        character->orvelEngine->onTransitionAction.Add(Bound(this, [this](const std::string& action) {
            if (action != OrvelEngine::IDLE)
                return;
            SetDefaultMaterial();
            weight = 1;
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
    neck = CharacterRig::FindNode(object, CharacterNode::b_C_Neck1);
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
void ActionPicture::AddTrail(const std::string& carried) {
    struct Blade {
        const char* weapon;
        float from, to;
    };
    constexpr Blade BLADES[] = {{"sword", 0.5f, 0.76f},   {"spear", 0.6f, 1.04f}, {"staff", 0.3f, 0.68f},
                                {"hammer", 0.36f, 0.64f}, {"fan", 0.08f, 0.27f},  {"claws", 0.02f, 0.22f}};
    GameObject* const hand = CharacterRig::FindNode(GetGameObject(), CharacterNode::g_R_Weapon);
    const auto* const blade = std::ranges::find(BLADES, carried, &Blade::weapon);
    if (!hand || blade == std::end(BLADES))
        return;
    weapon = carried;
    const Vector3 along = Vector3{0.18f, 0.42f, 0.9f}.Normalized() * MODEL_SCALE;
    GameObject& object = hand->AddChild("trail");
    object.Add<MeshRenderer>().materials = {"magic"};
    trail = &object.Add<TrailRenderer>();
    trail->from = along * blade->from;
    trail->to = along * blade->to;
    trail->time = 0.11f;
    trail->color = Mix(light, Color{1, 1, 1, 1}, 0.3f);
    trail->color.a = 0.75f;
}

/// Over the pose in which it stands, until the next blow lands. Who does something himself goes on with that.
void ActionPicture::Flinch() {
    if (!animator || !character || character->IsActing())
        return;
    flinching = 1;
    if (lifted <= 0)
        animator->Play("flinch", OVER_THE_BODY);
    Orvel::Effect spark;
    spark.prefab.name = BLOWS.front();
    spark.launcherNode.name = "b_C_Chest";
    ShowEffect(spark);
}

void ActionPicture::Lift(const std::string& motion) {
    if (!animator || !character || character->IsActing())
        return;
    isLifted = true;
    animator->Play(motion, OVER_THE_BODY);
}

void ActionPicture::ShowFeeling() {
    const OrvelEngine* const engine = character ? character->orvelEngine.Get() : nullptr;
    if (!engine)
        return;
    const char* felt = flinching > 0 ? "hurt" : "";
    for (const Feeling& feeling : FEELINGS)
        if (engine->GetActionName().starts_with(feeling.action) && engine->CurrentFrame() >= feeling.since)
            felt = feeling.face;
    const std::string motion = animator->CurrentState();
    if (*felt == 0 && std::ranges::any_of(FROM_NEAR, [&](auto blow) { return motion.starts_with(blow); }))
        felt = "shouting";
    if (std::exchange(face, felt) != felt)
        ShowFace::SetFace(*model, face.empty() ? "" : " " + face);
}

/// Whoever strikes is seen from behind. He turns his head as far as it takes to show his face from the side, but not
/// while the camera looks over his shoulder.
void ActionPicture::TurnFace() {
    constexpr float DEGREES = 180 / std::numbers::pi_v<float>;
    constexpr float SIDE = 46, BEHIND = 160, FADE = 25; // between the way that he looks and that to the camera
    constexpr float MOST = 88, FARTHEST = 78;           // of the neck, and seen from the chest
    if (!neck)
        return;
    float turn = 0;
    if (LeadsCamera() && character && character->IsActing()) {
        const auto angleOf = [](Vector3 way) { return std::atan2(way.x, way.z) * DEGREES; };
        const auto between = [](float from, float to) { return std::remainder(to - from, 360.0f); };
        const Quaternion chest = neck->GetTransform().Parent()->Rotation();
        const Transform& head = neck->Children().front()->GetTransform();
        const float looks = angleOf((chest * head.localRotation).Rotate({0, 0, 1}));
        const float ahead = angleOf(chest.Rotate({0, 0, 1}));
        const float seen = between(looks, angleOf(picture->camera->GetTransform().Position() - head.Position()));
        const float side = seen < 0 ? -1.0f : 1.0f, away = std::abs(seen);
        const float free = std::max(FARTHEST - side * between(ahead, looks), 0.0f);
        turn =
            side * std::min({std::max(away - SIDE, 0.0f), MOST, free}) * std::clamp((BEHIND - away) / FADE, 0.0f, 1.0f);
        const Quaternion aside = Quaternion::Euler({0, turn, 0});
        neck->GetTransform().localRotation = chest.Inverse() * aside * chest;
    } else
        neck->GetTransform().localRotation = {};
}

float ActionPicture::OwnTime() {
    if (!character) {
        const auto* const actor = GetGameObject().Get<OrvelEngine>();
        return actor ? actor->DeltaTime() : 0;
    }
    const OrvelEngine* const engine = character->orvelEngine.Get();
    const float frame = engine ? engine->CurrentFrame() : -1;
    if (std::exchange(lastFrame, frame) == frame && engine && !engine->detectedStopLabel)
        return 0;
    return SideTime();
}

float ActionPicture::SideTime() const {
    if (!character || !BattleManager::IsExist())
        return ownTime;
    const BattleManager& battle = *BattleManager::Instance();
    return character->teamManager->isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime();
}

/// As fast in a battle that goes fast.
float ActionPicture::SparkTime() const {
    return SideTime() / (BattleManager::IsExist() ? BattleManager::Instance()->fastForwardTimeMultiplier : 1);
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
    ShowHealing();
    if (framesToLead > 0 && --framesToLead == 0 && LeadsCamera())
        picture->orvelCamera->SetCameraActive(false, GetGameObject(), nullptr);
    ownTime = OwnTime();
    const float frameTime = Clock().DeltaTime(), speed = frameTime > 0 ? ownTime / frameTime : 0;
    animator->speed = speed;
    if (LeadsCamera()) {
        constexpr float CREEP = 0.15f; // while a blow holds both, the picture doesn't stand still
        const float least = frameTime > 0 ? CREEP * SideTime() / frameTime : 0;
        picture->orvelCamera->SetSpeed(std::max(speed, least) * cameraPace);
    }
    if (flinching > 0) {
        constexpr float SECONDS = 0.8f, SOFTER = 5; // it holds the pose for most of the time
        flinching = character->IsActing() ? 0 : std::max(flinching - ownTime / SECONDS, 0.0f);
        animator->SetLayerWeight(OVER_THE_BODY, std::min(flinching * SOFTER, 1.0f));
    }
    if (isLifted || lifted > 0) {
        constexpr float RISE = 0.14f, FALL = 0.3f; // seconds
        lifted = std::clamp(lifted + (isLifted ? ownTime / RISE : -ownTime / FALL), 0.0f, 1.0f);
        animator->SetLayerWeight(OVER_THE_BODY, 1 - (1 - lifted) * (1 - lifted)); // faster and faster downwards
    }
    ShowFeeling();
    const std::string action = character && character->orvelEngine ? character->orvelEngine->GetActionName() : "";
    model->isStriving = action.starts_with("Skill") || action.starts_with("SSASkill");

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
        constexpr float FAST = 22; // what moves slower than that is no strike, but a run or a leap
        constexpr float UPWARDS = 0.4f, BACKWARDS = 0.3f; // what rises, or goes back, more steeply only draws back
        const Vector3 tip = trail->GetTransform().LocalToWorld().Point(trail->to) - body;
        const Vector3 way = tip - std::exchange(lastTip, tip);
        const float length = way.Length(), onwards = Dot(way, GetTransform().Rotation().Rotate({0, 0, 1}));
        trail->emitting = ownTime > 0 && length / ownTime > FAST && way.y < length * UPWARDS &&
                          onwards > -length * BACKWARDS && flinching <= 0 && lifted <= 0 &&
                          std::ranges::count(HARMLESS, animator->CurrentState()) == 0;
        if (trail->emitting)
            strike = way.Normalized();
        // It goes out also while a hit holds the weapon: behind its trace is who was struck.
        trail->simulationSpeed = frameTime > 0 ? std::max(ownTime, SideTime()) / frameTime : 0;
    }
    TurnFace();
}

/// Who comes onto the field is seen, whatever hid it when it left, and stands, however it left.
void ActionPicture::OnEnable() {
    if (!model)
        return;
    model->SetVisible(true);
    ShowFace::PrepareForBlows(*model);
    if (animator)
        animator->Play("idle");
    hasJustCome = true;
    health = -1;
}

/// Whoever stood here before has left already, from one frame to the next.
bool ActionPicture::IsAlone() const {
    return character && std::ranges::none_of(character->teamManager->charaList, [&](const auto& other) {
               return other != character && other->GetGameObject().ActiveInHierarchy();
           });
}

/// Once it has done what it did: a helper's blows heal too. Only in the calm view, so around the feet.
void ActionPicture::ShowHealing() {
    const auto isFilmed = [this] {
        return picture && picture->orvelCamera && picture->orvelCamera->isMotionCameraEnabled();
    };
    if (!character || character->IsActing() || !picture->camera || isFilmed())
        return;
    const std::int32_t before = std::exchange(health, character->variableStatus().Health());
    if (before < 0 || health <= before)
        return;
    const Vector3 place = GetTransform().Position(), way = picture->camera->GetTransform().Position() - place;
    constexpr float ALL = 10; // seconds: as the camera cuts, it is over
    Generate({.model = "effects/healed",
              .position = place,
              .rotation = Quaternion::Look({way.x, 0, way.z}),
              .getDeltaTime = [self = Ref<ActionPicture>(this), isFilmed] {
                  return !self || isFilmed() ? ALL : self->SparkTime();
              }});
}

/// Where somebody goes, or has gone, in no time.
void ActionPicture::ShowPuff() {
    constexpr float MIDDLE = 0.9f; // of a body
    Generate({.model = "effects/puff", .position = GetTransform().Position() + Vector3{0, MIDDLE, 0}});
}

void ActionPicture::OnDisable() {
    if (animator && std::exchange(lifted, 0.0f) > 0)
        animator->SetLayerWeight(OVER_THE_BODY, 0);
    isLifted = false;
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

ActionPicture* ActionPicture::Opponent() const {
    return character ? character->GetTargetChara().GetGameObject().Get<ActionPicture>() : nullptr;
}

GameObject* ActionPicture::Generate(ParticleSystemGenerator::Order order, const ActionPicture* caster) {
    order.owner = &GetGameObject();
    if (!order.getDeltaTime)
        order.getDeltaTime = [owner = Ref<ActionPicture>(this)] { return owner ? owner->ownTime : 0; };
    order.tint = (caster ? caster : this)->light;
    return picture && picture->particleGenerator ? picture->particleGenerator->GenerateParticleSystem(std::move(order))
                                                 : nullptr;
}

void ActionPicture::End(GameObject& effect) {
    if (picture && picture->particleGenerator)
        picture->particleGenerator->Terminate(effect);
}

void ActionPicture::ShowEffect(const Orvel::Effect& effect, std::int32_t customId) {
    ActionPicture* const bearer = effect.forOpponent ? Opponent() : this;
    if (!bearer || !picture || !picture->orvelCamera)
        return;
    if (effect.attachToCamera && IsHurried()) // which stands still then
        return;
    if (character && std::ranges::count(BLOWS, effect.prefab.name) > 0)
        return bearer->ShowBlow(effect.prefab.name, bearer->Node(effect.launcherNode).GetTransform().Position());
    const auto isNamed = [](const NodeName& node) { return node.name != NodeName().name; };
    GameObject& camera = picture->orvelCamera->GetGameObject();
    const Transform& from = (effect.attachToCamera ? camera : bearer->Node(effect.launcherNode)).GetTransform();
    const bool turnsWithNode = isNamed(effect.rotationParentNode) && !effect.attachToCamera && !effect.worldRotation;
    const Quaternion turned = effect.attachToCamera  ? camera.GetTransform().Rotation()
                              : effect.worldRotation ? Quaternion()
                                                     : bearer->GetTransform().Rotation();
    Generate({.model = character && effect.prefab.name == HELP ? HelpOf(*character) : effect.prefab.name,
              .position = from.LocalToWorld().Point(effect.offsetPosition),
              .rotation = turned,
              .parent = effect.attachToCamera                ? &camera
                        : isNamed(effect.positionParentNode) ? &bearer->Node(effect.positionParentNode)
                                                             : nullptr,
              .offsetRotation = Quaternion::Euler(effect.offsetRotation),
              .rotationParent = turnsWithNode ? &bearer->Node(effect.rotationParentNode) : nullptr,
              .startingTime = effect.startingFrame / Orvel::FRAMES_PER_SECOND,
              .stopImmediately = effect.stopImmediately,
              .customId = customId},
             effect.prefab.name == CURSE ? Opponent() : this);
}

/// Its sparks fly from where the weapon meets the body, along the blow and in the colour of who strikes. They fly on
/// while the hit holds both, and no faster in a battle that goes fast: nobody would see them.
void ActionPicture::ShowBlow(const std::string& effect, Vector3 struck) {
    const Ref<ActionPicture> striker = Opponent();
    if (!striker)
        return;
    const OrvelEngine* const action = striker->character->orvelEngine.Get();
    const bool isSpecial = action && action->GetActionName().starts_with("SSASkill"), isStrong = effect == BLOWS.back();
    constexpr float BODY = 0.32f, REACH = 2.5f, HIGHEST = -0.05f, LOWEST = -0.25f; // from the middle of the chest
    constexpr float ASIDE = 0.75f, STEEP = 0.3f, LEAST = 0.14f; // none may fly into the face, nor all to the feet
    constexpr float HIGHER = 0.16f;                             // where no greater picture needs the room
    const Vector3 from = striker->GetTransform().Position() - GetTransform().Position();
    const Vector3 ahead = Vector3{from.x, 0, from.z}.Normalized();
    Vector3 contact = ahead * BODY, way = ahead * -1; // of what comes from afar
    way.y = -LEAST;
    bool isNear = false;
    if (striker->trail) {
        const Matrix weapon = striker->trail->GetTransform().LocalToWorld();
        const Vector3 near = weapon.Point(striker->trail->from), blade = weapon.Point(striker->trail->to) - near;
        const float part = std::clamp(Dot(struck - near, blade) / std::max(Dot(blade, blade), 0.001f), 0.0f, 1.0f);
        if (const Vector3 there = near + blade * part - struck; there.Length() < REACH) {
            isNear = true;
            contact = (contact + there.Normalized() * BODY) * 0.5f;
            contact.y = there.y;
            // Rather aside than onwards, where the camera looks: there they would fly before the face.
            const Vector3 along{striker->strike.x, 0, striker->strike.z}, towards = ahead * Dot(along, ahead);
            way = (along - towards * ASIDE).Normalized();
            way.y = std::clamp(striker->strike.y, -STEEP, -LEAST);
        }
    }
    contact.y = std::clamp(contact.y, LOWEST, HIGHEST) + (isSpecial ? 0 : HIGHER);
    striker->Generate({.model = !isSpecial ? effect
                                : isStrong ? "effects/great-hit"
                                           : "effects/quick-hit",
                       .position = struck + contact,
                       .rotation = Quaternion::Look(way) * Quaternion::Euler({90, 0, 0}), // upwards is along the blow
                       .getDeltaTime = [striker] { return striker ? striker->SparkTime() : 0; }});
    const bool isPlain = isNear && !isSpecial, isHeavy = isPlain && striker->weapon == "hammer";
    const bool isShot = !isNear && !isSpecial && striker->trail;
    constexpr float HEAVY = 2;
    weight = isHeavy ? HEAVY : 1;
    const float lower = isShot ? 0.12f : 0.06f; // than the sparks, for it is taller
    // The second blow finds him where the first has driven him, but drives him no further than that.
    const Vector3 driven = isPlain ? ahead * Dot(GetTransform().Position() - struck, ahead) : Vector3{};
    if (isPlain || isShot)
        striker->ShowMark(struck + driven + Vector3{0, std::min(contact.y, 0.0f) - lower, 0}, isShot);
    if (isShot)
        striker->Generate({.model = BitsOf(striker->character->charaMaster().character_attribute_id()),
                           .position = struck + contact,
                           .rotation = Quaternion::Look(way) * Quaternion::Euler({90, 0, 0}),
                           .getDeltaTime = [striker] { return striker ? striker->SparkTime() : 0; }});
    constexpr float SECOND = 50; // frame: the blow that ends this skill
    if (isHeavy || (isPlain && action && action->GetActionName() == "SkillB" && action->CurrentFrame() >= SECOND))
        SlideBack();
}

/// What its weapon leaves in the air with a plain blow, small beside what special skills leave. It faces the camera and
/// lies along the swing on whoever is struck, lower than his face and behind the weapon.
void ActionPicture::ShowMark(Vector3 place, bool isShot) {
    constexpr float LEAST = 0.2f, MOST = 0.7f;  // how far it leans
    const float onwards = isShot ? 0.5f : 0.6f; // to where the blow drives the body
    const float nearer = isShot ? 0.4f : 0;     // before the body, where no weapon is
    const float higher = isShot ? 0 : 0.2f;     // the more it leans, the lower lies what is behind its back
    const Vector3 towards = (picture->camera->GetTransform().Position() - place).Normalized();
    const Vector3 ahead = GetTransform().Rotation().Rotate({0, 0, 1});
    const Vector3 across = (ahead - towards * Dot(ahead, towards)).Normalized();
    const Vector3 side = Cross(across, towards), up = side * (side.y < 0 ? -1.0f : 1.0f);
    const float lean = std::clamp(Dot(strike, across) / std::max(-Dot(strike, up), 0.01f), LEAST, MOST);
    Generate({.model = "effects/" + weapon + "-blow",
              .position = place + across * (Dot(ahead, across) * onwards) + towards * nearer + up * (lean * higher),
              .rotation = Quaternion::Look(across + up * lean, up - across * lean),
              .getDeltaTime = [striker = Ref<ActionPicture>(this)] { return striker ? striker->SparkTime() : 0; }});
}

/// Under a heavy blow, or the last of several, with its feet on the ground.
void ActionPicture::SlideBack() {
    if (!animator || animator->CurrentState() != "hurt")
        return;
    animator->Play("driven back");
    Generate({.model = "effects/hammer-step",
              .position = GetTransform().Position(),
              .getDeltaTime = [self = Ref<ActionPicture>(this)] { return self ? self->SparkTime() : 0; }});
}

float ActionPicture::CameraOffsetRate() const {
    const auto* const camera = picture ? picture->camera->GetGameObject().Get<PlayerCamera>() : nullptr;
    return camera ? camera->cameraOffsetXRate : 0;
}
