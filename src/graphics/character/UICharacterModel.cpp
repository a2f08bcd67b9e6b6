/*
 * Fetches a character's model data through the shared asset holder, then builds a child object
 * from it with a model, an animator and a shadow. Create needs the data that Load's callback
 * brings; without it the child stays bare. Play, PositionReset and Dispose work on that one child
 * and do nothing when there is none.
 */
#include "graphics/character/UICharacterModel.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animator.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/character/CharacterCircleShadow.hpp"
#include "graphics/character/CharacterModelManager.hpp"

namespace {

constexpr Quaternion TO_CAMERA{0, 1, 0, 0}; // half a turn about the y axis

}

void UICharacterModel::Load(std::int32_t charaId, Callback onFinish) {
    // Forgets the former model at once, so that until the new one arrives Look gives an empty name
    // and Create doesn't show the wrong character.
    modelData = nullptr;
    const Ref<CharacterDetailedHolder> models = AssetHolderRoot::Instance()->characterDetailedHolder;
    models->AddModelAsset(charaId, Bound(this, [this, models, charaId, onFinish] {
                              modelData = models->GetModelAsset(charaId);
                              onFinish();
                          }));
}

std::string UICharacterModel::Look() const {
    return modelData ? modelData->Name() : "";
}

void UICharacterModel::Create(GameObject& modelParent) {
    GameObject& object = modelParent.AddChild("character");
    // Kept before the check for data, so that a child without a model is still placed and can be
    // disposed of.
    loadingCharacter = &object;
    PositionReset();
    if (!modelData)
        return;
    auto& model = object.Add<CharacterModelManager>();
    model.Initialize(*modelData);
    characterSize = model.GetRoughBodySize();
    object.Add<Animator>().controllerName = modelData->animatorController;
    CharacterCircleShadow::Create(object);
    Play();
}

void UICharacterModel::Play() {
    // A child made without model data has no animator, so both are checked.
    if (auto* const animator = loadingCharacter ? loadingCharacter->Get<Animator>() : nullptr)
        animator->Play("idle");
}

void UICharacterModel::PositionReset() {
    if (!loadingCharacter)
        return;
    loadingCharacter->GetTransform().SetLocalPosition({});
    loadingCharacter->GetTransform().SetRotation(TO_CAMERA);
}

void UICharacterModel::Dispose() {
    if (loadingCharacter)
        Application::Current().GetObjects().Destroy(*loadingCharacter);
    loadingCharacter = {};
}
