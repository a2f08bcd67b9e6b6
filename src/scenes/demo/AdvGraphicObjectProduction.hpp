#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"

/// A picture in which a film is shown. It opens as far as it is large.
class AdvGraphicObjectProduction : public AdvGraphicObject {
public:
    static constexpr const char* FILE_TYPE = "3DProduction";

    Ref<GameObject> frame; // cuts the film
    FIELDS(frame)
};
