#include "graphics/stage/ActionView.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/drawing/SmoothEdges.hpp"
#include "engine/filters/Filters.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>
#include <cmath>

void ActionView::Start() {
    orvelCamera = camera->GetGameObject().Get<OrvelCamera>();
    FitCapture();
    if (isFramed)
        camera->depth = -1; // before those that draw its picture
    else if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetFinalCamera()->SetUp(*camera);
}

void ActionView::Update() {
    constexpr int OWN_TURNS = 3; // of the stage, its edges and its bloom
    if (isWaiting)
        TryFilter(waited - OWN_TURNS);
    waited++;
    FitCapture();
}

void ActionView::Reveal() {
    isWaiting = false;
    TryFilter(-1);
}

/// One of those that actions switch on, and no other. The first special skill would wait for their shaders.
void ActionView::TryFilter(int which) {
    if (!orvelCamera)
        return;
    OrvelCamera::FilterEntry& entry = orvelCamera->CurrentEntry();
    for (bool* const isOn : {&entry.radialParam.isEnable, &entry.gradientParam.isEnable, &entry.auraParam.isEnable,
                             &entry.colorParam.isEnable, &entry.motionBlurParam.isEnable})
        *isOn = which-- == 0;
}

Vector2 ActionView::PictureSize(Saved::ScreenQuality quality) {
    using enum Saved::ScreenQuality;
    const Vector2 screen = Application::Current().GetRenderer().resolution;
    const float height = quality == Low ? 640 : quality == Middle ? std::min(screen.y, 960.0f) : screen.y;
    return {std::floor(screen.x * std::min(height / screen.y, 1.0f)), height};
}

void ActionView::ShowPicture(const RenderTarget& picture, RawImage& image) {
    Renderer& renderer = Application::Current().GetRenderer();
    Material copy{.shader = renderer.GetShader("Filters/Copy")};
    if (float(picture.Height()) < renderer.resolution.y)
        copy.keywords = {"SCALED"};
    image.texture = picture.Picture();
    image.material = std::make_shared<Material>(std::move(copy));
}

void ActionView::FitCamera(Camera& camera, const GeneralStage& stage, Saved::ScreenQuality quality) {
    camera.daylight = stage.daylight();
    if (auto* const edges = camera.GetGameObject().Get<SmoothEdges>()) {
        edges->SetEnabled(quality <= Saved::ScreenQuality::High); // four times the picture's memory
        edges->needsChip = quality != Saved::ScreenQuality::Highest;
    }
    if (auto* const diffusion = camera.GetGameObject().Get<DiffusionFilter>())
        diffusion->SetEnabled(quality == Saved::ScreenQuality::Highest);
}

/// As large as the player's draw quality asks for.
void ActionView::FitCapture() {
    using enum Saved::ScreenQuality;
    const Vector2 screen = Application::Current().GetRenderer().resolution;
    Saved::ScreenQuality drawn = quality.value_or(Highest);
    if (!quality && UserDataRoot::IsExist())
        drawn = Saves().common.GetScreen().drawQuarity_;
    FitCamera(*camera, *stage, IsTurnOf(1) ? drawn : Low);
    if (auto* const bloom = camera->GetGameObject().Get<BloomFilter>()) {
        bloom->SetEnabled(drawn == Highest && IsTurnOf(2));
        stage->ApplyBloomFilterParam(*bloom);
    }
    constexpr float WAITING_HEIGHT = 64;
    const Vector2 size = isWaiting ? Vector2{screen.x * WAITING_HEIGHT / screen.y, WAITING_HEIGHT} : PictureSize(drawn);
    // A pause needs a picture that stays; otherwise one as large as the screen is drawn there at once.
    const auto* const pause = camera->GetGameObject().Get<FinalGauss>();
    const bool isHeld = isFramed || !camera->Enabled() || (pause && pause->Enabled());
    shown->SetEnabled(!isWaiting && (isHeld || size.y != screen.y));
    if (!isWaiting && !shown->Enabled()) {
        camera->target = capture = nullptr;
        return;
    }
    if (capture && !camera->Enabled()) // nothing would fill a new one
        return;
    if (capture && capture->Width() == int(size.x) && capture->Height() == int(size.y))
        return;
    capture = std::make_shared<RenderTarget>(int(size.x), int(size.y)); // whose alpha says what glows
    camera->target = capture;
    ShowPicture(*capture, *shown);
}
