#pragma once

#include "engine/core/Component.hpp"

#include <string>

/// How far an image is faded in. The rule picture gives the order: what is clear in it comes first, what is opaque
/// last.
class RuleTransition : public Component {
public:
    std::string ruleTexture; // the file in "pictures/"
    float strength = 0;      // 0: nothing of the image is seen, 1: all of it
    FIELDS(ruleTexture, strength)
};
