#pragma once

#include "engine/ui/Graphic.hpp"

#include <string>

class Image : public Graphic {
public:
    std::string sprite;   // a plain colour when empty
    float fillAmount = 1; // how much of it is shown, from the left
    FIELDS_OF(Graphic, sprite, fillAmount)
};
