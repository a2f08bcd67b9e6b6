#include "graphics/stage/SpareActionScripts.hpp"

#include "battle/BattleManager.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/team/CharacterBase.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/DemoProductionManager.hpp"

#include <algorithm>

namespace {

ActionView* PictureOf(const OrvelEngine& engine) {
    const auto* const shown = engine.GetGameObject().Get<ActionPicture>();
    return shown ? shown->Picture() : nullptr;
}

}

/// The battle goes on alike where nobody is shown.
void SwitchModelForm::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (!(handlingFlag & KeyHandlingFlag::Passed))
        return;
    engine.TakeForm(std::size_t(formIndex));
    if (auto* const models = engine.GetGameObject().Get<CharacterModelManager>())
        models->SwitchForm(formIndex);
}

void SetNodeInitialPose::OnInvoke(GameObject& character) const {
    if (GameObject* const node = CharacterRig::FindNode(character, targetNode)) {
        node->GetTransform().SetLocalPosition(localPosition);
        node->GetTransform().localRotation = localRotation;
        node->GetTransform().localScale = localScale;
    }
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
    const auto isNamed = [this](const auto& part) { return part->Name() == fromPrefabName; };
    if (!stage || fromPrefabName.empty() || std::ranges::all_of(stage->Children(), isNamed))
        return;
    for (const auto& child : stage->Children())
        child->SetActive(isNamed(child) == isPassed);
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

void AddSpareActionScripts(TypeTable& types) {
    types.AddData<AbsoluteCoordinates, BlockTransitionPhase, BreakCurrentActionLabel, ChangePlaybackSpeed,
                  ClearParticleEffect, ConsumeEnergyGauge, DisableAdjustDistance, GenerateStageAirEffect,
                  HideSecondaryModelByTag, HomingCharacter, HomingCut, SetNodeInitialPose, SetPlayerCameraOffsetSide,
                  StopSwayModel, SwitchAccesoryModelByIndex, SwitchBackground, SwitchModelForm, SwitchSecondaryModel,
                  SwitchSecondaryModelByIndex>();
}
