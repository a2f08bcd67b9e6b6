#pragma once

#include "devtools/DeveloperScreen.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// What fine drawing is good for: the same pictures in each resolution of the screen, and at full, half and a quarter
/// of their own size.
class ResolutionTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "ResolutionTest";

    Ref<TextExpansion> text1, text2; // the resolution, and how often pictures are halved
    int resolutionIndex = 0;         // holds once the next one has been asked for
    FIELDS_OF(DeveloperScreen, text1, text2, resolutionIndex)
    OPERATIONS(ResChange, QuarityChange)

    void SetUpScene() override;
    void Dispose() override;

    void ResChange();
    void QuarityChange();

private:
    void ShowChoice() const;

    GraphicResolution resolutionBefore{};
};
