#pragma once

#include "engine/core/ToolkitComponent.hpp"

/// Holds for all graphics below. A hidden group that still blocks touches takes them.
class CanvasGroup : public ToolkitComponent {
public:
    float alpha = 1;
    bool interactable = true;
    bool blocksRaycasts = true;
    bool ignoreParentGroups = false;
    FIELDS(alpha, interactable, blocksRaycasts, ignoreParentGroups)
};
