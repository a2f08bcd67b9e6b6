#pragma once

#include "engine/drawing/Camera.hpp"
#include "engine/ui/RawImage.hpp"
#include "graphics/character/UICharacterModel.hpp"
#include "graphics/stage/GeneralStage.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

#include <array>

/// Shows one character in space. The player turns it with a finger and takes a closer look.
class CharacterModelViewer : public SceneBase {
public:
    static constexpr const char* TAG = "CharacterModelViewer";

    Ref<GameObject> team;   // where the model stands
    Ref<Transform> context; // what the finger drags
    Ref<Camera> motionCamera;
    Ref<RawImage> targetImage;
    Ref<GeneralStage> stage;
    Ref<UICharacterModel> uiCharacter;
    std::array<Ref<ButtonExpansion>, 2> scaleBtns;      // closer, and back again
    float minCameraSize = -3.6f, maxCameraSize = -6.2f; // where the camera stands for the smallest and the largest
    float yOffsetMin = 0.25f, yOffsetMax = 0.5f;        // how high it is for a close look
    std::int32_t characterId = 1;
    FIELDS_OF(SceneBase, team, context, motionCamera, targetImage, stage, uiCharacter, scaleBtns, minCameraSize,
              maxCameraSize, yOffsetMin, yOffsetMax, characterId)
    OPERATIONS(ScaleUp, ScaleDown)

    /// In the opener's onLoad.
    void Setting(std::int32_t id) { characterId = id; }

    Routine Load() override;
    void SceneUpdate() override;
    void Dispose() override;

    void ScaleUp() { Zoom(true); }
    void ScaleDown() { Zoom(false); }

protected:
    /// In place of whoever is there. Who has no model leaves the stage empty.
    Routine ShowCharacter(std::int32_t id);

private:
    void FitCamera();
    struct View {
        float distance, height;
    };
    /// By the size of the body, so that small and large ones fill the picture alike.
    View ViewOf(bool isClose) const;
    void Show(View view);
    void Zoom(bool isClose);
    Routine ZoomProc(View from, View to);

    float sizeRate = 0, oldRate = -1;
};
