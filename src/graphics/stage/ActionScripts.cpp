#include "graphics/stage/ActionScripts.hpp"

#include "battle/team/TeamManager.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "figures/Look.hpp"
#include "graphics/character/CharacterRig.hpp"
#include "graphics/character/NodePoseSetter.hpp"
#include "graphics/effects/TrailRenderer.hpp"
#include "graphics/stage/ActionPicture.hpp"
#include "graphics/stage/DemoProductionManager.hpp"
#include "graphics/stage/Expression.hpp"

void ModelScript::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    auto* const models = engine.GetGameObject().Get<CharacterModelManager>();
    if (!models)
        return;
    if (handlingFlag & (BeginsWhenSkipped() ? KeyHandlingFlag::Passed : KeyHandlingFlag::OnEnter))
        Begin(engine, *models);
    if (handlingFlag & KeyHandlingFlag::OnTerminate)
        End(engine, *models);
}

void ShowFace::Begin(OrvelEngine& engine, CharacterModelManager&) const {
    Expression::Of(engine.GetGameObject()).Show(face);
}

void ShowFace::End(OrvelEngine& engine, CharacterModelManager&) const {
    Expression::Of(engine.GetGameObject()).TakeBack(face);
}

void HideWeapon::SetVisible(CharacterModelManager& models, bool isVisible) {
    for (MeshRenderer* const renderer : models.GetGameObject().GetInChildren<MeshRenderer>(true))
        if (renderer->mesh.ends_with("weapon"))
            renderer->GetGameObject().SetActive(isVisible); // who comes back meanwhile still has none
    for (TrailRenderer* const trail : models.GetGameObject().GetInChildren<TrailRenderer>(true))
        trail->GetGameObject().SetActive(isVisible);
}

void HideCharacter::SetVisible(const OrvelEngine& engine, CharacterModelManager& models, bool isVisible) const {
    const auto* const character = engine.GetGameObject().Get<CharacterBase>();
    auto* const ofOpponent =
        isOpponent && character ? character->GetTargetChara().GetGameObject().Get<CharacterModelManager>() : nullptr;
    (ofOpponent ? *ofOpponent : models).SetVisible(isVisible);
}

void GoAstray::OnInvoke(GameObject& character) const {
    for (MeshRenderer* const renderer : character.GetInChildren<MeshRenderer>(true))
        if (renderer->mesh.starts_with("chr_"))
            renderer->mesh = Look::StrayOf(renderer->mesh);
    Instantiate(Template<GameObject>{"effects/mist"}, character);
}

void SetNodePose::Begin(OrvelEngine& engine, CharacterModelManager&) const {
    GameObject* const node = CharacterRig::FindNode(engine.GetGameObject(), targetNode);
    if (!node)
        return;
    auto* const known = node->Get<NodePoseSetter>();
    NodePoseSetter& setter = known ? *known : node->Add<NodePoseSetter>();
    setter.Initialize({localPosition, localRotation, localScale});
    setter.SetEnabled(true);
}

void SetNodePose::End(OrvelEngine& engine, CharacterModelManager&) const {
    GameObject* const node = CharacterRig::FindNode(engine.GetGameObject(), targetNode);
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

void CameraAttachBackground::OnInvoke(OrvelEngine& engine, std::uint32_t handlingFlag, std::int32_t&) const {
    if (auto* const shown = engine.GetGameObject().Get<ActionPicture>())
        shown->isTargetBackground = (shown->isTargetBackground || (handlingFlag & KeyHandlingFlag::Passed)) &&
                                    !(handlingFlag & KeyHandlingFlag::OnTerminate);
}

void DemoRequestEnd::OnInvoke(OrvelEngine&, std::uint32_t handlingFlag, std::int32_t&) const {
    const Ref<DemoProductionManager> film = DemoProductionManager::Instance();
    if ((handlingFlag & KeyHandlingFlag::Passed) && film && !film->isTimed)
        film->EndProduction(false);
}

void AddActionScripts(TypeTable& types) {
    types.AddData<CameraAttachBackground, DemoRequestEnd, GoAstray, HideCharacter, HideWeapon, LiftOpponent,
                  SetMaterialAmbientColor, SetNodePose, ShowFace>();
}
