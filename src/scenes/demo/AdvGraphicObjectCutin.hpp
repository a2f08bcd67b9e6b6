#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "scenes/demo/StoryDemoCutinBase.hpp"

/// A panel with pictures. It is empty at first.
class AdvGraphicObjectCutin : public AdvGraphicObject {
public:
    Ref<StoryDemoCutinBase> cutinBase;
    FIELDS(cutinBase)

    void OnEffectColorsChange(Color color) override { cutinBase->ChangeColor(color); }
};
