#include "graphics/character/CharacterModel.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "battle/action/OrvelEngine.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/core/Log.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/effects/WindEffector.hpp"

CharacterModelManager& CharacterModel::Build(GameObject& object, const BattleCharacterData& data,
                                             std::function<float()> getDeltaTime) {
    auto& model = object.Add<CharacterModelManager>();
    model.SetDeltaTimeDelegate(std::move(getDeltaTime));
    const std::shared_ptr<const ModelOrderData> order = data.modelOrder.Get(); // without one there is no body
    if (order)
        model.Initialize(*order);
    object.Add<Animator>().controllerName = order ? order->animatorController : "";
    for (const Asset<CharacterInitializer>& initializer : data.initializers)
        if (initializer)
            initializer->OnInvoke(object);
    model.SetMaterialShaderAuraMask({0, 0, 0, 1}, true); // until an action lights it
    object.Add<WindEffector>().AddListener(model);
    CharacterCircleShadow::Create(object);
    return model;
}

Routine CharacterModel::Load(std::int32_t characterId) {
    Answer loaded;
    AssetHolderRoot::Instance()->battleHolder->AddAssetBattleCharacter(characterId, loaded.Hand());
    co_yield loaded;
}

Routine CharacterModel::Create(std::int32_t characterId) {
    if (const auto data = AssetHolderRoot::Instance()->battleHolder->GetBattleCharacter(characterId))
        co_yield Create(*data);
    else
        Log("CharacterModel", "there is no data of character " + std::to_string(characterId));
}

Routine CharacterModel::Create(BattleCharacterData data) {
    modelManager = &Build(GetGameObject(), data);
    orvelEngine = &GetGameObject().Add<OrvelEngine>();
    orvelEngine->customConditionFlag = 1U << (std::uint32_t(data.form) & 31);
    if (data.modelOrder)
        orvelEngine->forms = data.modelOrder->Forms();
    orvelEngine->orvelDocuments = {Asset<Orvel::DocumentHolder>::Load("action/common")};
    orvelEngine->orvelDocuments.insert(orvelEngine->orvelDocuments.end(), data.orvelDocuments.begin(),
                                       data.orvelDocuments.end());
    co_yield orvelEngine->LoadDocuments();
    initialized = true;
}

bool CharacterModel::visible() const {
    return modelManager && modelManager->isVisible();
}

void CharacterModel::SetVisible(bool value) {
    if (modelManager)
        modelManager->SetVisible(value);
    SetVisibleShadow(value);
}

float CharacterModel::characterSize() const {
    return modelManager ? modelManager->GetRoughBodySize() : 0;
}

void CharacterModel::PlayAction(const std::string& actionName, int startFrame, bool isForce) {
    if (orvelEngine && !actionName.empty() && (isForce || !isActionInProgress()))
        orvelEngine->Play(actionName, startFrame);
}

void CharacterModel::PlayAction(const std::string& actionName, const std::string& labelName, bool isForce) {
    if (!orvelEngine || (isActionInProgress() && !isForce))
        return;
    if (labelName.empty())
        return PlayAction(actionName, 0, isForce);
    orvelEngine->SetAction(actionName.empty() ? GetActionName() : actionName, labelName);
}

void CharacterModel::PlayDefaultAction() {
    if (!modelManager)
        return;
    modelManager->SetDefaultMaterial();
    if (!orvelEngine)
        return;
    constexpr std::int32_t DEFAULT = 0; // whatever it is called
    orvelEngine->ClearAddBranchAction();
    orvelEngine->SetAction(DEFAULT, 0);
}

bool CharacterModel::isActionInProgress() const {
    return orvelEngine && orvelEngine->IsActionInProgress();
}

std::string CharacterModel::GetActionName() const {
    return orvelEngine ? orvelEngine->GetActionName() : "";
}

bool CharacterModel::IsActionDetectedStopLabel() const {
    return orvelEngine && orvelEngine->HasHalted();
}

bool CharacterModel::IsExistActionStopLabel(const std::string& actionName) const {
    const std::string asked = actionName.empty() ? GetActionName() : actionName;
    return !asked.empty() && orvelEngine->IsExistLabelStop(asked);
}

void CharacterModel::SetAuraMaskColor(bool enable) {
    if (modelManager)
        modelManager->SetMaterialShaderAuraMask({0, 0, 0, 1}, !enable);
}

void CharacterModel::SetClothGlare(bool enable) {
    if (modelManager && !modelManager->IsEnableNormalCameraGlare())
        modelManager->SetMaterialShaderGlare_Cloth(enable);
}

void CharacterModel::SetVisibleShadow(bool value) {
    CharacterCircleShadow::SetVisible(GetGameObject(), value);
}

void CharacterModel::PositionReset() {
    GetTransform().SetLocalPosition({});
    GetTransform().localRotation = {};
}
