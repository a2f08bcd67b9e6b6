#pragma once

#include "engine/core/ToolkitComponent.hpp"

#include <string>

/// What a movie is shown with.
class MoviePlayer : public ToolkitComponent {
public:
    FIELDS(moviePath)

    std::string moviePath;
};
