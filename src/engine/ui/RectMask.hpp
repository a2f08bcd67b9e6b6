#pragma once

#include "engine/core/ToolkitComponent.hpp"

/// What lies below is seen and touched only inside the object's rectangle.
class RectMask : public ToolkitComponent {};
