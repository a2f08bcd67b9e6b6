#pragma once

#include "data/records/PowerSaving.hpp"
#include "engine/core/Component.hpp"
#include "engine/math/Vector.hpp"

#include <array>

class Camera;
class Canvas;

enum class GraphicResolution { Native, P1080, P720, P540, P360 };
constexpr std::array GRAPHIC_RESOLUTION_NAMES{"Native", "P1080", "P720", "P540", "P360"};

/// How the game is drawn on this device: resolution, frame rate, and the cameras that all scenes share.
class PictureSettings : public Component {
public:
    GraphicResolution graphicResolution = GraphicResolution::P360;
    PowerSaving powerSaving = PowerSaving::Performance;
    Ref<Camera> UIAdditubeCamera, UIRightCamera, UILeftCamera, UIFrontCamera;
    FIELDS(graphicResolution, powerSaving, UIAdditubeCamera, UIRightCamera, UILeftCamera, UIFrontCamera)

    void MadeUp();
    void Start() override;
    void Update() override; // a window may get another shape

    /// With `isWidthSet` the margins of screens wider than 3:4 have cameras of their own.
    void SetGraphicMode(GraphicResolution mode, bool isWidthSet);
    bool IsIphoneX() const;
    Vector2 BaseScreenSize() const { return baseScreenSize; }

    /// Without force it waits until the lock is off.
    void SetPowerSaving(PowerSaving saving, bool isForce);
    void SetForcePowerSetting(bool value) { isForcePowerSetting = value; }
    void ResetPowerSavingAsUserSetting();
    int loadHolds = 0; // of LoadHold alone

    /// What the cameras of a 3D scene have drawn stays under the interface.
    void UICameraSetting(bool isUse3D);
    void SetAdditiveLayer(Canvas& canvas);

private:
    void SetGraphicRate(int height, bool isWidthSet);
    void ShowMargins(float margin);

    Vector2 baseScreenSize;
    bool isForcePowerSetting = false;
};
