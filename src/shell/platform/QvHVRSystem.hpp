#pragma once

#include "engine/math/Fields.hpp"

#include <string>

/// The pages on which players ask for help.
struct QvHVRSystem {
    /// How such pages recognise the app.
    struct Support {
        std::string appKey, salt, link;
        FIELDS(appKey, salt, link)
    };

    /// The page's address with the player's id in it, which only the support can read.
    static std::string GetFaqURL(const std::string& url, const std::string& userId, const Support& support);
};
