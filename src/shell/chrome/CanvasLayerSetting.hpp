#pragma once

#include "engine/ui/Canvas.hpp"

#include <string>

/// Puts a canvas on the layer that its scene names, and before the camera that draws it.
class CanvasLayerSetting : public Component {
public:
    static constexpr const char* UI_BACKGROUND_NAME = "UIBackground";
    static constexpr const char* UI_3D_NAME = "UI3D";
    static constexpr const char* UI_FRONT_NAME = "UIFront";
    static constexpr const char* UI_3DEFFECT_NAME = "UIEffect3D";
    static constexpr Vector2 FULLHD_CANVAS_SIZE{1080, 1920}, HD_CANVAS_SIZE{720, 1280};

    enum class ScreenType { FullHD, HD };
    enum class CanvasLayer {
        None,
        Background,
        Background2D,
        Main3D,
        Main2D,
        Header,
        Footer,
        Fade,
        Dialog,
        Effect3d,
        System
    };

    ScreenType screenType = ScreenType::FullHD;
    CanvasLayer canvasLayer = CanvasLayer::None;
    Maybe<Canvas> canvas;
    int orderOffset = 0;
    std::string layerTag;
    FIELDS(screenType, canvasLayer, canvas, orderOffset, layerTag)

    void Start() override { UpdateLayerCamera(canvas, layerTag); }

    void UpdateCanvas(float z, int order, const std::string& cameraTag);
    /// The front layer lies over all that cameras see; every other one is drawn by the camera of added scenes.
    static void UpdateLayerCamera(const Ref<Canvas>& canvas, const std::string& cameraTag);
    /// All that is active below the object, but not the object itself.
    static void ObjectLayerSetting(const std::string& layerTag, const GameObject& self);
};
