#include "graphics/stage/ActionScripts.hpp"

#include "battle/BattleManager.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "figures/Look.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/NodePoseSetter.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/DemoProductionManager.hpp"
#include "graphics/stage/Expression.hpp"

#include <algorithm>

namespace {

ActionView* PictureOf(const OrvelEngine& engine) {
    const auto* const shown = engine.GetGameObject().Get<ActionPicture>();
    return shown ? shown->Picture() : nullptr;
}

}

void ModelScript::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    auto* const models = engine.GetGameObject().Get<CharacterModelManager>();
    if (!models)
        return;
    if (handlingFlag & (BeginsWhenSkipped() ? KeyHandlingFlag::Passed : KeyHandlingFlag::OnEnter))
        Begin(engine, *models);
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        End(engine, *models);
}

/// The battle goes on alike where nobody is shown.
void SwitchModelForm::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (!(handlingFlag & KeyHandlingFlag::Passed))
        return;
    engine.TakeForm(std::size_t(formIndex));
    if (auto* const models = engine.GetGameObject().Get<CharacterModelManager>())
        models->SwitchForm(formIndex);
}

void ShowFace::Begin(OrvelEngine& engine, CharacterModelManager&) const {
    Expression::Of(engine.GetGameObject()).Show(face);
}

void ShowFace::End(OrvelEngine& engine, CharacterModelManager&) const {
    Expression::Of(engine.GetGameObject()).TakeBack(face);
}

void HideWeapon::SetVisible(CharacterModelManager& models, bool isVisible) {
    for (MeshRenderer* const renderer : models.GetGameObject().GetInChildren<MeshRenderer>())
        if (renderer->mesh.ends_with("weapon"))
            renderer->SetEnabled(isVisible);
    for (TrailRenderer* const trail : models.GetGameObject().GetInChildren<TrailRenderer>(true))
        trail->GetGameObject().SetActive(isVisible);
}

void HideCharacter::SetVisible(const OrvelEngine& engine, CharacterModelManager& models, bool isVisible) const {
    const auto* const character = engine.GetGameObject().Get<CharacterBase>();
    auto* const ofOpponent =
        isOpponent && character ? character->GetTargetChara().GetGameObject().Get<CharacterModelManager>() : nullptr;
    (ofOpponent ? *ofOpponent : models).SetVisible(isVisible);
}

namespace {

GameObject* FindNode(GameObject& character, const std::string& name) {
    const int id = CharacterNode::GetNodeIdFromPath(name);
    return id == CharacterNode::Null ? nullptr : CharacterRig::FindNode(character, id);
}

}

void GoAstray::OnInvoke(GameObject& character) const {
    for (MeshRenderer* const renderer : character.GetInChildren<MeshRenderer>(true))
        if (renderer->mesh.starts_with("chr_"))
            renderer->mesh = Look::StrayOf(renderer->mesh);
    Instantiate(Template<GameObject>{"effects/mist"}, character);
}

void SetNodeInitialPose::OnInvoke(GameObject& character) const {
    if (GameObject* const node = FindNode(character, targetNode)) {
        node->GetTransform().SetLocalPosition(localPosition);
        node->GetTransform().localRotation = Quaternion::Euler(localRotation);
        node->GetTransform().localScale = localScale;
    }
}

void SetNodePose::Begin(OrvelEngine& engine, CharacterModelManager&) const {
    GameObject* const node = FindNode(engine.GetGameObject(), targetNode);
    if (!node)
        return;
    auto* const known = node->Get<NodePoseSetter>();
    NodePoseSetter& setter = known ? *known : node->Add<NodePoseSetter>();
    setter.Initialize({localPosition, Quaternion::Euler(localRotation), localScale});
    setter.SetEnabled(true);
}

void SetNodePose::End(OrvelEngine& engine, CharacterModelManager&) const {
    GameObject* const node = FindNode(engine.GetGameObject(), targetNode);
    if (auto* const setter = node ? node->Get<NodePoseSetter>() : nullptr; setter && setter->Enabled()) {
        setter->Terminate();
        setter->SetEnabled(false);
    }
}

namespace {

ActionPicture* OpponentOf(const OrvelEngine& engine) {
    const auto* const picture = engine.GetGameObject().Get<ActionPicture>();
    return picture ? picture->Opponent() : nullptr;
}

}

void LiftOpponent::Begin(OrvelEngine& engine, CharacterModelManager&) const {
    const auto* const character = engine.GetGameObject().Get<CharacterBase>();
    ActionPicture* const other = OpponentOf(engine);
    if (other && character->hitResult == HitResult::Hit &&
        !character->GetTargetChara().teamManager->status->currentConditionFlag.Has(ConditionFlag::Dodge))
        other->Lift(motion);
}

void LiftOpponent::End(OrvelEngine& engine, CharacterModelManager&) const {
    if (ActionPicture* const other = OpponentOf(engine))
        other->LetGo();
}

void AbsoluteCoordinates::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (!(handlingFlag & KeyHandlingFlag::OnEnter))
        return;
    const auto* const character = engine.GetGameObject().Get<CharacterBase>();
    Transform& moved =
        (isOpponent && character ? character->GetTargetChara().GetGameObject() : engine.GetGameObject()).GetTransform();
    moved.SetPosition(position);
    moved.SetRotation(Quaternion::Euler(rotation));
}

void CameraAttachBackground::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (auto* const shown = engine.GetGameObject().Get<ActionPicture>())
        shown->isTargetBackground = (shown->isTargetBackground || (handlingFlag & KeyHandlingFlag::Passed)) &&
                                    !(handlingFlag & KeyHandlingFlag::OnTerminate);
}

void ChangePlaybackSpeed::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    constexpr float SLOWEST = 0.05f; // the action itself would never end
    constexpr std::uint32_t LASTS = KeyHandlingFlag::OnEnter | KeyHandlingFlag::OnBody;
    const bool isOver = handlingFlag & KeyHandlingFlag::OnTerminate;
    if (!BattleManager::IsExist() || (!isOver && !(handlingFlag & LASTS)))
        return;
    BattleManager& battle = *BattleManager::Instance();
    battle.playerDeltaTimeMultiplier = battle.opponentDeltaTimeMultiplier =
        isOver ? 1 : std::max(speedMultiplier, SLOWEST);
}

void ClearParticleEffect::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const bool isDue = type == Handling::OnEnter
                           ? (handlingFlag & KeyHandlingFlag::Passed) != 0
                           : type == Handling::OnTerminate && (handlingFlag & KeyHandlingFlag::OnTerminate) != 0;
    if (ActionView* const picture = isDue ? PictureOf(engine) : nullptr)
        picture->particleGenerator->SetVisibilityByAll(false);
}

void SwitchBackground::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const Ref<BattleManager> battle = BattleManager::Instance();
    if (battle && battle->battleSetting.spec.mode == BattleSetting::Mode::Preview &&
        (handlingFlag & (KeyHandlingFlag::Passed | KeyHandlingFlag::OnTerminate)))
        battle->isPlayingPreview = !(handlingFlag & KeyHandlingFlag::OnTerminate);
    const ActionView* const picture = PictureOf(engine);
    const bool isPassed = handlingFlag & KeyHandlingFlag::Passed;
    if (!picture || (!isPassed && !(handlingFlag & KeyHandlingFlag::OnTerminate)))
        return;
    CharacterCircleShadow::SetVisible(engine.GetGameObject(), !isPassed);
    if (DemoProductionManager::IsExist())
        DemoProductionManager::Instance()->SetVisibleShadow(!isPassed);
    if (const auto* const character = engine.GetGameObject().Get<CharacterBase>())
        CharacterCircleShadow::SetVisible(character->GetTargetChara().GetGameObject(), !isPassed);
    const Ref<GameObject> stage = picture->stage->cloneBg();
    if (!stage || fromPrefabName.empty() || stage->Children().size() < 2)
        return;
    for (const auto& child : stage->Children())
        child->SetActive((child->Name() == fromPrefabName) == isPassed);
}

void DemoRequestEnd::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    if ((handlingFlag & KeyHandlingFlag::Passed) && DemoProductionManager::IsExist())
        DemoProductionManager::Instance()->EndProduction(false);
}

/// A key that is passed over pauses nothing, and so has nothing to end.
void DisableAdjustDistance::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t& temporaryValue) const {
    constexpr std::int32_t PAUSED = 1;
    if (!DistanceManager::IsExist())
        return;
    if (handlingFlag & KeyHandlingFlag::OnEnter) {
        DistanceManager::Instance()->PauseAdjustDistance(true);
        temporaryValue = PAUSED;
    } else if ((handlingFlag & KeyHandlingFlag::OnTerminate) && std::exchange(temporaryValue, 0) == PAUSED)
        DistanceManager::Instance()->PauseAdjustDistance(false);
}

void HomingCut::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    const auto* const character = engine.GetGameObject().Get<CharacterBase>();
    if (character && (handlingFlag & KeyHandlingFlag::OnEnter))
        if (auto* const aim = character->GetTargetChara().GetGameObject().Get<TargetPoint>())
            aim->DisableHoming(cutDuration);
}

void GenerateStageAirEffect::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    constexpr std::int32_t ID = -2; // no key's own
    ActionView* const picture = PictureOf(engine);
    if (!picture)
        return;
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        picture->particleGenerator->TerminateByCustomId(ID, engine.GetGameObject());
    else if (const std::string effect = picture->stage->airEffect();
             !effect.empty() && (handlingFlag & KeyHandlingFlag::OnEnter)) {
        const Transform& camera = picture->camera->GetTransform(); // with which it moves
        engine.GetGameObject().Get<ActionPicture>()->Generate({.model = effect,
                                                               .position = camera.Position(),
                                                               .rotation = camera.Rotation(),
                                                               .parent = &picture->camera->GetGameObject(),
                                                               .customId = ID});
    }
}

void AddActionScripts(TypeTable& types) {
    types.AddData<
        AbsoluteCoordinates, CameraAttachBackground, DemoRequestEnd, ChangePlaybackSpeed, SetMaterialAmbientColor,
        SetNodeInitialPose, SetNodePose, SwitchSecondaryModelByIndex, SwitchSecondaryModel, SwitchAccesoryModelByIndex,
        HideSecondaryModelByTag, StopSwayModel, SwitchModelForm, HideCharacter, LiftOpponent, HideWeapon, ShowFace,
        ClearParticleEffect, SwitchBackground, DisableAdjustDistance, BreakCurrentActionLabel, GoAstray, HomingCut,
        GenerateStageAirEffect, BlockTransitionPhase, ConsumeEnergyGauge, HomingCharacter, SetPlayerCameraOffsetSide>();
}
