#include "scenes/characters/CharacterModelViewer.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "graphics/camera/ActorCamera.hpp"
#include "graphics/stage/ActionView.hpp"
#include "graphics/stage/PrepareModels.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"

#include <algorithm>
#include <cmath>

Routine CharacterModelViewer::Load() {
    FitCamera();
    if (backSceneTag.empty())
        SetBack(); // to the scene under it
    co_yield ShowCharacter(characterId);
}

/// A window may get another shape at any time.
void CharacterModelViewer::FitCamera() {
    const Saved::ScreenQuality quality = Saves().common.GetScreen().drawQuarity_;
    ActionView::FitCamera(*motionCamera, *stage, quality);
    const Vector2 size = ActionView::PictureSize(quality);
    const std::shared_ptr<RenderTarget>& target = motionCamera->target;
    if (target && target->Width() == int(size.x) && target->Height() == int(size.y))
        return;
    motionCamera->target = std::make_shared<RenderTarget>(int(size.x), int(size.y));
    ActionView::ShowPicture(*target, *targetImage);
}

Routine CharacterModelViewer::ShowCharacter(std::int32_t id) {
    context->SetLocalPosition({});
    uiCharacter->Dispose();
    scaleBtns[0]->GetGameObject().SetActive(true);
    scaleBtns[1]->GetGameObject().SetActive(false);
    Answer loaded;
    uiCharacter->Load(id, loaded.Hand());
    co_yield loaded;
    co_yield PrepareModels(PartsOf(uiCharacter->Look()));
    co_yield PrepareModelsOf({}, "st_meadow");
    Answer built; // at once, where a stage is already there
    stage->CreateBgByDemo3D("st_meadow", false, built.Hand());
    co_yield built;
    uiCharacter->Create(*team);
    sizeRate = ActorCamera::SizeRate(uiCharacter->characterSize);
    Show(ViewOf(false));
}

CharacterModelViewer::View CharacterModelViewer::ViewOf(bool isClose) const {
    const auto between = [this](float smallest, float largest) { return smallest + (largest - smallest) * sizeRate; };
    const float distance = between(minCameraSize, maxCameraSize);
    return isClose ? View{distance + between(1.75f, 2.75f), between(yOffsetMin, yOffsetMax)} : View{distance, 0};
}

/// The stage and the model stand in the world, wherever the scene's interface lies.
void CharacterModelViewer::Show(View view) {
    constexpr float MIDDLE = 1; // of a body, above the ground
    team->GetTransform().SetPosition({});
    motionCamera->GetTransform().SetPosition({0, MIDDLE + view.height, view.distance});
}

/// So far a finger goes for one whole turn.
void CharacterModelViewer::SceneUpdate() {
    FitCamera();
    constexpr float WAY = 480;
    const float rate = -std::fmod(context->LocalPosition().x, WAY) / WAY;
    if (std::exchange(oldRate, rate) != rate && uiCharacter->LoadingCharacter())
        uiCharacter->LoadingCharacter()->GetTransform().SetRotation(Quaternion::Euler({0, 180 + 360 * rate, 0}));
}

void CharacterModelViewer::Zoom(bool isClose) {
    scaleBtns[0]->GetGameObject().SetActive(!isClose);
    scaleBtns[1]->GetGameObject().SetActive(isClose);
    StartCoroutine(ZoomProc(ViewOf(!isClose), ViewOf(isClose)));
}

Routine CharacterModelViewer::ZoomProc(View from, View to) {
    constexpr float DURATION = 0.2f;
    const InputHold hold;
    for (float time = 0; time < DURATION; time += Clock().DeltaTime()) {
        const float part = time / DURATION, eased = (2 - part) * part;
        Show({from.distance + (to.distance - from.distance) * eased, from.height + (to.height - from.height) * eased});
        co_yield NextFrame;
    }
    Show(to);
}

void CharacterModelViewer::Dispose() {
    uiCharacter->Dispose();
    stage->Dispose();
    AssetHolderRoot::Instance()->characterDetailedHolder->DisposeAll(true);
    SceneBase::Dispose();
}
