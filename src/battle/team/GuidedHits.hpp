#pragma once

#include "engine/core/Component.hpp"

/// How the attacks of a side turn out where nothing is left to chance. In a guided battle each side has it beside its
/// TeamManager, in all others nobody.
class GuidedHits : public Component {
public:
    enum class Outcome { Plain, Critical, Dodged };

    Outcome outcome = Outcome::Plain;
    FIELDS(outcome)
};
