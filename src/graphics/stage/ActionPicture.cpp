#include "graphics/stage/ActionPicture.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/ProductionData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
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
#include "graphics/camera/OrvelCamera.hpp"
#include "graphics/camera/PlayerCamera.hpp"
#include "graphics/character/CharacterModel.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/Looks.hpp"
#include "graphics/effects/ParticleSystem.hpp"
#include "graphics/effects/ParticleSystemGenerator.hpp"
#include "graphics/stage/ActionScripts.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/Expression.hpp"

namespace {

constexpr std::array<std::string_view, 4> FROM_NEAR{"rush", "slash", "back slash", "smash"}; // how these motions begin
constexpr std::array<std::string_view, 5> HARMLESS{"return", "hurt", "fall", "dodge", "leave"}; // motions, however fast

constexpr const char* HELP = "effects/strengthens"; // which gives way to what fits better
constexpr const char* CURSE = "effects/curses";     // in the colour of who casts it
constexpr std::pair<const char*, const char*> HELPS[] = {{"fn_heal", "effects/heals"},
                                                         {"fn_regeneration", "effects/heals"},
                                                         {"fn_cleanse", "effects/heals"},
                                                         {"fn_defence_up", "effects/guards"},
                                                         {"fn_hold_on", "effects/guards"}};

constexpr std::pair<CharacterAttribute::Id, ElementLook> ELEMENTS[] = {
    {CharacterAttribute::Red, {{1, 0.36f, 0.24f, 1}, "effects/embers"}},
    {CharacterAttribute::Green, {{0.42f, 1, 0.52f, 1}, "effects/leaves"}},
    {CharacterAttribute::Blue, {{0.34f, 0.64f, 1, 1}, "effects/drops"}},
    {CharacterAttribute::White, {{1, 0.79f, 0.36f, 1}, "effects/flakes"}},
    {CharacterAttribute::Black, {{0.72f, 0.48f, 1, 1}, "effects/wisps"}}};

/// What is seen on whoever is helped by the skill that was just used, by his own side or by the other.
std::string HelpOf(const TeamManager& helped) {
    const TeamManager& other = *helped.OpponentTeam;
    const TeamManager& user = other.status->currentConditionFlag.Has(ConditionFlag::AttackHit) ? other : helped;
    const SkillStatus& skill = user.status->GetAttackChargeSkillStatus(user.activeCharaIndex);
    const auto ability = ability_master::GetData(skill.abilityId);
    const auto effect = ability ? ability_effect_master::GetData(ability->ability_effect1_id) : nullptr;
    for (const auto& [function, help] : HELPS)
        if (effect && effect->function_asset_name == function)
            return help;
    return HELP;
}

}

void ActionPicture::Show(ActionView& view) {
    character = GetGameObject().Get<CharacterBase>();
    const auto own = CharacterAttribute::GetCharacterAttributeGroup(character->charaMaster().character_attribute_id());
    for (const auto& [group, look] : ELEMENTS)
        if (group == own)
            element = look;
    const std::string& asset = character->charaMaster().character_asset_name();
    const auto written = Application::Current()
                             .GetAssets()
                             ->Load<DataAsset>(BattleCharacterData::NameOf(asset))
                             .As<BattleCharacterData>();
    Show(view, *written.Get(), character->charaMaster().isStray());
    animator->Play("idle"); // which makes its motions now, rather than as it comes onto the field
    if (GetGameObject().ActiveInHierarchy())
        expression->PrepareForBlows();
    if (character->orvelEngine)
        character->orvelEngine->onTransitionAction.Add(Bound(this, [this](const std::string& action) {
            blow.reset();
            if (action == OrvelEngine::IDLE)
                model->SetDefaultMaterial();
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
    expression = &Expression::Of(object);
    const auto findPelvis = [this] { pelvis = CharacterRig::FindNode(GetGameObject(), CharacterNode::b_C_Pelvis); };
    findPelvis();
    if (!pelvis) // things that act have none
        return;
    model->onNewBody.Add(Bound(this, [this, findPelvis] {
        findPelvis();
        blows.ChangeHands();
    }));
    if (isStray)
        GoAstray().OnInvoke(object);
    if (const GameObject* const atFeet = object.Find("mist(Clone)")) // where GoAstray has put it
        mist = atFeet->Get<ParticleSystem>();
    blows.Begin(*this, Look::Read(*Looks(), written.modelOrder->Name()).weapon, element);
}

void ActionPicture::SetVisible(bool isVisible) {
    model->SetVisible(isVisible);
}

/// Until the next blow lands. Who does something himself goes on with that.
void ActionPicture::Flinch() {
    if (!animator || !character || character->IsActing())
        return;
    hold.Flinch(*animator);
    Orvel::Effect spark;
    spark.prefab.name = "effects/hit";
    spark.launcherNode.name = "b_C_Chest";
    ShowEffect(spark);
}

void ActionPicture::Lift(const std::string& motion) {
    if (animator && character && !character->IsActing())
        hold.Lift(*animator, motion);
}

/// In its face, where no key of its action says anything.
const char* ActionPicture::Feeling() const {
    const std::string motion = animator->CurrentState();
    const auto begins = [&](std::string_view blow) { return motion.starts_with(blow); };
    return hold.IsFlinching()                                    ? "hurt"
           : character && std::ranges::any_of(FROM_NEAR, begins) ? "shouting"
           : IsInDanger()                                        ? "alarmed"
                                                                 : "";
}

/// Somebody strikes, and has come near.
bool ActionPicture::IsInDanger() const {
    constexpr float NEAR = 4;
    const ActionPicture* const other = pelvis && character && !character->IsActing() ? Opponent() : nullptr;
    return other && other->pelvis && other->model->isStriving &&
           (other->pelvis->GetTransform().Position() - pelvis->GetTransform().Position()).Length() < NEAR;
}

/// Whoever strikes is seen from behind, so he shows his face.
void ActionPicture::TurnFace() {
    if (LeadsCamera() && character && (character->IsActing() || character->HasHalted()))
        expression->TurnTo(picture->camera->GetTransform().Position());
    else
        expression->LookAhead();
}

float ActionPicture::OwnTime() {
    if (!character) {
        const auto* const actor = GetGameObject().Get<OrvelEngine>();
        return actor ? actor->DeltaTime() : 0;
    }
    const OrvelEngine* const engine = character->orvelEngine.Get();
    const float frame = engine ? engine->CurrentFrame() : -1;
    if (std::exchange(lastFrame, frame) == frame && engine && !engine->HasHalted())
        return 0;
    return SideTime();
}

float ActionPicture::SideTime() const {
    return character && BattleManager::IsExist() ? character->teamManager->DeltaTime() : ownTime;
}

float ActionPicture::SparkTime() const {
    return SideTime() / (BattleManager::IsExist() ? BattleManager::Instance()->fastForwardTimeMultiplier : 1);
}

std::function<float()> ActionPicture::SparkClock() const {
    return [self = Ref<const ActionPicture>(this)] { return self ? self->SparkTime() : 0; };
}

void ActionPicture::LateUpdate() {
    if (!animator || (character && !BattleManager::IsExist())) // nobody has drawn some of them
        return;
    const bool hasFallen = character && character->IsDeadCause() && !character->isActionInProgress() &&
                           !character->HasHalted(); // so that he stays lying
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
        picture->orvelCamera->SetSpeed(std::max(speed, least));
    }
    hold.Follow(*animator, ownTime, character && character->IsActing());
    expression->felt = Feeling();
    const std::string action = character && character->orvelEngine ? character->orvelEngine->GetActionName() : "";
    model->isStriving = action.starts_with(ActionNames::SKILL) || action.starts_with(ActionNames::SSA);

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
    if (pelvis) {
        const bool mayStrike = !hold.IsOn() && std::ranges::count(HARMLESS, animator->CurrentState()) == 0;
        blows.Follow(pelvis->GetTransform().Position(), ownTime, SideTime(), mayStrike);
    }
    TurnFace();
}

/// Who comes onto the field is seen, whatever hid it when it left, and stands, however it left.
void ActionPicture::OnEnable() {
    if (!model)
        return;
    model->SetVisible(true);
    expression->PrepareForBlows();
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
    if (animator)
        hold.End(*animator);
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
    const bool isMet = character && !character->teamManager->OpponentTeam->charaList.empty(); // sides come one by one
    return isMet ? character->GetTargetChara().GetGameObject().Get<ActionPicture>() : nullptr;
}

GameObject* ActionPicture::Generate(ParticleSystemGenerator::Order order, const ActionPicture* caster) {
    if (!order.owner)
        order.owner = &GetGameObject();
    if (!order.getDeltaTime)
        order.getDeltaTime = [owner = Ref<ActionPicture>(this)] { return owner ? owner->ownTime : 0; };
    order.tint = (caster ? caster : this)->element.light;
    return picture && picture->particleGenerator ? picture->particleGenerator->GenerateParticleSystem(std::move(order))
                                                 : nullptr;
}

void ActionPicture::End(GameObject& effect) {
    if (picture && picture->particleGenerator)
        picture->particleGenerator->Terminate(effect);
}

void ActionPicture::ShowEffect(const Orvel::Effect& effect, std::int32_t customId, float framesAhead) {
    ActionPicture* const bearer = effect.forOpponent ? Opponent() : this;
    if (!bearer || !picture || !picture->orvelCamera)
        return;
    if (effect.attachToCamera && IsHurried()) // which stands still then
        return;
    const auto isNamed = [&effect](const NodeName& node) {
        return !effect.attachToCamera && node.name != NodeName().name;
    };
    GameObject& camera = picture->orvelCamera->GetGameObject();
    const Transform& from = (effect.attachToCamera ? camera : bearer->Node(effect.launcherNode)).GetTransform();
    const bool isCarried = isNamed(effect.positionParentNode);
    GameObject* turner = nullptr;
    if (effect.worldRotation && isCarried)
        turner = &picture->particleGenerator->GetGameObject(); // which never turns
    else if (!effect.worldRotation && (isCarried || isNamed(effect.rotationParentNode)))
        turner = &bearer->Node(effect.rotationParentNode); // himself without one
    const Quaternion turned = effect.attachToCamera  ? camera.GetTransform().Rotation()
                              : effect.worldRotation ? Quaternion()
                                                     : bearer->GetTransform().Rotation();
    ParticleSystemGenerator::Order order{
        .model = character && effect.prefab.name == HELP ? HelpOf(*character->teamManager) : effect.prefab.name,
        .owner = &GetGameObject(), // whose key ends it
        .position = from.LocalToWorld().Point(effect.offsetPosition),
        .rotation = turned,
        .parent = effect.attachToCamera                ? &camera
                  : isNamed(effect.positionParentNode) ? &bearer->Node(effect.positionParentNode)
                                                       : nullptr,
        .offsetRotation = Quaternion::Euler(effect.offsetRotation),
        .rotationParent = turner,
        .getDeltaTime = blow ? SparkClock() : nullptr, // a hit holds the body, not what it raises
        .startingTime = (effect.startingFrame + framesAhead) / Orvel::FRAMES_PER_SECOND,
        .stopImmediately = effect.stopImmediately,
        .customId = customId};
    const ActionPicture* const striker = BlowPicture::IsBlow(effect.prefab.name) ? bearer->Opponent() : nullptr;
    if (striker && striker->pelvis)
        bearer->blow = striker->blows.Land(*bearer, std::move(order), from.Position());
    else
        Generate(std::move(order), effect.prefab.name == CURSE ? Opponent() : this);
}

float ActionPicture::CameraOffsetRate() const {
    const auto* const camera = picture ? picture->camera->GetGameObject().Get<PlayerCamera>() : nullptr;
    return camera ? camera->cameraOffsetXRate : 0;
}
