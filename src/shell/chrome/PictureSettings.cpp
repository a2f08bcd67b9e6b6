#include "shell/chrome/PictureSettings.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Canvas.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>
#include <array>

void PictureSettings::MadeUp() {
    UIRightCamera->GetGameObject().SetActive(false);
    UILeftCamera->GetGameObject().SetActive(false);
    UIFrontCamera->depth = 1; // over those of the scenes
    UIAdditubeCamera->depth = 2;
    UIAdditubeCamera->clearMode = ClearMode::Nothing;
}

void PictureSettings::Start() {
    SetPowerSaving(powerSaving, true);
    SetGraphicMode(graphicResolution, true);
}

void PictureSettings::Update() {
    if (baseScreenSize != Application::Current().GetDevice().screen.size)
        SetGraphicMode(graphicResolution, true);
}

void PictureSettings::SetGraphicMode(GraphicResolution mode, bool isWidthSet) {
    constexpr std::array RESOLUTION_HEIGHT{1334, 1334, 1334, 1280, 1280, 640};
    baseScreenSize = Application::Current().GetDevice().screen.size;
    graphicResolution = mode;
    const auto chosen = static_cast<std::size_t>(mode);
    SetGraphicRate(mode == GraphicResolution::Native ? static_cast<int>(baseScreenSize.y)
                                                     : RESOLUTION_HEIGHT[chosen - 1],
                   isWidthSet);
}

/// Never larger than the screen.
void PictureSettings::SetGraphicRate(int height, bool isWidthSet) {
    const float rate = std::min(static_cast<float>(height) / baseScreenSize.y, 1.0f);
    constexpr float RATE4_3 = 0.75f;
    const Vector2 resolution{std::trunc(rate * baseScreenSize.x), std::trunc(rate * baseScreenSize.y)};
    Application::Current().GetRenderer().resolution = resolution;
    const bool isWide = isWidthSet && baseScreenSize.x / baseScreenSize.y > RATE4_3;
    ShowMargins(isWide ? (resolution.x - RATE4_3 * resolution.y) * 0.5f / resolution.x : 0);
}

void PictureSettings::ShowMargins(float margin) {
    UILeftCamera->viewport = {{0, 0}, {margin, 1}};
    UIRightCamera->viewport = {{1 - margin, 0}, {margin, 1}};
    UILeftCamera->GetGameObject().SetActive(margin > 0);
    UIRightCamera->GetGameObject().SetActive(margin > 0);
}

bool PictureSettings::IsIphoneX() const {
    constexpr float NARROW = 0.5525f;
    return baseScreenSize.x / baseScreenSize.y < NARROW;
}

void PictureSettings::SetPowerSaving(PowerSaving saving, bool isForce) {
    if (!isForce && (isForcePowerSetting || saving == powerSaving))
        return;
    powerSaving = saving;
    Application::Current().GetDevice().targetFrameRate = saving == PowerSaving::Save ? 30 : 60;
}

void PictureSettings::ResetPowerSavingAsUserSetting() {
    SetPowerSaving(Saves().common.GetScreen().powerSaving_, false);
}

void PictureSettings::UICameraSetting(bool isUse3D) {
    UIFrontCamera->clearMode = isUse3D ? ClearMode::Nothing : ClearMode::Color;
}

void PictureSettings::SetAdditiveLayer(Canvas& canvas) {
    constexpr int ADDITIVE_UI_LAYER = 23;
    Utility::SetLayer(&canvas.GetGameObject(), ADDITIVE_UI_LAYER, true);
    canvas.camera = UIAdditubeCamera;
}
