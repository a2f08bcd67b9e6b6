#pragma once

#include "engine/core/Component.hpp"

class Canvas : public Component {
public:
    int order = 0;
    FIELDS(order)
};
