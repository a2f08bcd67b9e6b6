#include "shell/chrome/CanvasLayerSetting.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"

#include <algorithm>
#include <array>

namespace {

int LayerOf(const std::string& layerTag) {
    constexpr int FIRST_UI_LAYER = 24;
    constexpr std::array<std::string_view, 4> NAMES{CanvasLayerSetting::UI_BACKGROUND_NAME,
                                                    CanvasLayerSetting::UI_3D_NAME, CanvasLayerSetting::UI_FRONT_NAME,
                                                    CanvasLayerSetting::UI_3DEFFECT_NAME};
    const auto name = std::ranges::find(NAMES, layerTag);
    return name == NAMES.end() ? 0 : FIRST_UI_LAYER + static_cast<int>(name - NAMES.begin());
}

}

void CanvasLayerSetting::UpdateCanvas(float z, int order, const std::string& cameraTag) {
    canvas = GetGameObject().Get<Canvas>();
    layerTag = cameraTag;
    if (!canvas)
        return;
    GetGameObject().layer = LayerOf(layerTag);
    canvas->planeDistance = z;
    canvas->order = order + orderOffset;
    UpdateLayerCamera(canvas, layerTag);
}

void CanvasLayerSetting::UpdateLayerCamera(const Ref<Canvas>& canvas, const std::string& cameraTag) {
    if (!canvas)
        return;
    if (cameraTag == UI_FRONT_NAME)
        canvas->camera = nullptr;
    else
        GeneralRoot::Instance()->Picture()->SetAdditiveLayer(*canvas);
}

void CanvasLayerSetting::ObjectLayerSetting(const std::string& layerTag, const GameObject& self) {
    for (const auto& child : self.Children())
        if (child->Active()) {
            child->layer = LayerOf(layerTag);
            ObjectLayerSetting(layerTag, *child);
        }
}
