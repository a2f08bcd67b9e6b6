#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "engine/ui/PointerHandlers.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The closing card. Who keeps a finger on it holds the bar, for as long as it still grows.
class StoryDemoToBeContinued : public AdvGraphicObject,
                               public PointerDownHandler,
                               public PointerUpHandler,
                               public PointerExitHandler {
public:
    Ref<Image> objectHeadImage, objectTailImage;
    Ref<TextExpansion> continuedText;
    FIELDS(objectHeadImage, objectTailImage, continuedText)

    Routine Play(std::string text, float baseTime);
    bool IsPlaying() const { return isPlaying; }

    void OnPointerDown(const PointerEvent&) override { isHold = true; }
    void OnPointerUp(const PointerEvent&) override { isHold = false; }
    void OnPointerExit(const PointerEvent&) override { isHold = false; }

private:
    Routine GrowProc(float baseTime);

    bool isHold = false, isPlaying = false;
};
