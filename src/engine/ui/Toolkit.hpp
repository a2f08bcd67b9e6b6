#pragma once

// What the fields of a screen refer to.

#include "engine/animation/Animator.hpp"
#include "engine/core/Event.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/core/Instantiate.hpp"
#include "engine/ui/AspectRatioFitter.hpp"
#include "engine/ui/Canvas.hpp"
#include "engine/ui/CanvasGroup.hpp"
#include "engine/ui/ContentSizeFitter.hpp"
#include "engine/ui/Control.hpp"
#include "engine/ui/Dropdown.hpp"
#include "engine/ui/GridLayoutGroup.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/InputField.hpp"
#include "engine/ui/LayoutElement.hpp"
#include "engine/ui/LineLayoutGroup.hpp"
#include "engine/ui/ScrollRect.hpp"
#include "engine/ui/Scrollbar.hpp"
#include "engine/ui/Slider.hpp"
#include "engine/ui/Text.hpp"
#include "engine/ui/Toggle.hpp"
