#pragma once

#include "engine/ui/Graphic.hpp"

/// Takes touches and shows nothing.
class ImageCast : public Graphic {};
