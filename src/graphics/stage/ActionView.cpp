#include "graphics/stage/ActionView.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/filters/Filters.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

void ActionView::Start() {
    orvelCamera = camera->GetGameObject().Get<OrvelCamera>();
    FitCapture();
    if (isFramed)
        camera->depth = -1; // before those that draw its picture
    else if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetFinalCamera()->SetUp(*camera);
}

void ActionView::Update() {
    waited++;
    FitCapture();
}

/// As large as the player's draw quality asks for.
void ActionView::FitCapture() {
    using enum Saved::ScreenQuality;
    const Vector2 screen = Application::Current().GetRenderer().resolution;
    Saved::ScreenQuality drawn = quality.value_or(Highest);
    if (!quality && UserDataRoot::IsExist())
        drawn = UserDataRoot::Instance()->localSaveData->common.GetScreen().drawQuarity_;
    if (auto* const diffusion = camera->GetGameObject().Get<DiffusionFilter>())
        diffusion->SetEnabled(drawn == Highest && IsTurnOf(1));
    if (auto* const bloom = camera->GetGameObject().Get<BloomFilter>()) {
        bloom->SetEnabled(drawn == Highest && IsTurnOf(2));
        stage->ApplyBloomFilterParam(*bloom);
    }
    constexpr float WAITING_HEIGHT = 64;
    const float height = isWaiting         ? WAITING_HEIGHT
                         : drawn == Low    ? 640
                         : drawn == Middle ? std::min(screen.y, 960.0f)
                                           : screen.y;
    // A pause needs a picture that stays; otherwise one as large as the screen is drawn there at once.
    const auto* const pause = camera->GetGameObject().Get<FinalGauss>();
    const bool isHeld = isFramed || !camera->Enabled() || (pause && pause->Enabled());
    shown->SetEnabled(!isWaiting && (isHeld || height != screen.y));
    if (!isWaiting && !shown->Enabled()) {
        camera->target = capture = nullptr;
        return;
    }
    if (capture && !camera->Enabled()) // nothing would fill a new one
        return;
    const int width = int(screen.x * std::min(height / screen.y, 1.0f));
    if (capture && capture->Width() == width && capture->Height() == int(height))
        return;
    capture = std::make_shared<RenderTarget>(width, int(height)); // whose alpha says what glows
    camera->target = capture;
    shown->texture = capture->Picture();
    Material copy{.shader = Application::Current().GetRenderer().GetShader("Filters/Copy")}; // nothing lies behind it
    if (height < screen.y)
        copy.keywords = {"SCALED"};
    shown->material = std::make_shared<Material>(std::move(copy));
}
