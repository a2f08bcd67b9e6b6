#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct TutorialGroup;

/// A name that new players are offered.
struct user_first_name : MasterRow<TutorialGroup, user_first_name> {
    std::int32_t id = 0;
    std::string localize_id;
    FIELDS(id, localize_id)
};

/// What the tutorial offers.
struct TutorialGroup : MasterGroup<16, user_first_name> {};
