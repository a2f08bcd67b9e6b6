#pragma once

#include "engine/ui/Image.hpp"

/// Nothing while there is no such picture: an image without a sprite would be a white field.
inline void ShowPicture(Image& image, const std::string& sprite) {
    image.sprite = sprite;
    image.SetEnabled(!sprite.empty());
}
