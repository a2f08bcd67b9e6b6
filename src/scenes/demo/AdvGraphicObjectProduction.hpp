#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"

/// A picture in which a film is shown.
class AdvGraphicObjectProduction : public AdvGraphicObject {
public:
    static constexpr const char* FILE_TYPE = "3DProduction";

    Ref<GameObject> frame; // opens until it is as large as at first
    Ref<GameObject> mask;  // in it; cuts the film
    FIELDS(frame, mask)
};
