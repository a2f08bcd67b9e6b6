#pragma once

#include "engine/ui/Graphic.hpp"

#include <string>

class Text : public Graphic {
public:
    std::string text;
    FIELDS_OF(Graphic, text)

    void MadeUp();
};
